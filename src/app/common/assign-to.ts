/** What a target may be given: its own names, and nothing besides. */
type KnownFields<Target, Given> = {
  [Name in keyof Given]: Name extends keyof Target ? Target[Name] : never;
};

/**
 * `Object.assign`, but the compiler refuses what the target doesn't have: a field that gets another name is found at each place
 * that writes it. `as object` passes what has names that only a running app knows.
 */
export function assignTo<Target extends object, Given extends readonly unknown[]>(
  target: Target,
  ...parts: { [At in keyof Given]: Given[At] & KnownFields<Target, Given[At]> }
): Target {
  return Object.assign(target, ...parts) as Target;
}
