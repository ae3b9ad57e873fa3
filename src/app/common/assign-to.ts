/** The fields of `Given` with their types in `Target`. The compiler refuses fields that `Target` lacks. */
type KnownFields<Target, Given> = {
  [Name in keyof Given]: Name extends keyof Target ? Target[Name] : never;
};

/**
 * Like `Object.assign`, but the compiler refuses fields that the target lacks, for example because they were renamed.
 * If the field names are known only at run time, pass the object `as object` to avoid this check.
 */
export function assignKnownFields<Target extends object, Sources extends readonly unknown[]>(
  target: Target,
  ...sources: { [At in keyof Sources]: Sources[At] & KnownFields<Target, Sources[At]> }
): Target {
  return Object.assign(target, ...sources) as Target;
}
