/** The fields of `Given`, which the compiler accepts only if `Target` has them, too. */
type KnownFields<Target, Given> = {
  [Name in keyof Given]: Name extends keyof Target ? Target[Name] : never;
};

/**
 * Like `Object.assign`, but a field that the target lacks doesn't compile. So after a field is renamed, the compiler
 * finds each place that still writes the old one. Pass a part `as object` if its field names are only known at run
 * time.
 */
export function assignTo<Target extends object, Given extends readonly unknown[]>(
  target: Target,
  ...parts: { [At in keyof Given]: Given[At] & KnownFields<Target, Given[At]> }
): Target {
  return Object.assign(target, ...parts) as Target;
}
