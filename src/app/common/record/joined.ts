import { lettersIn } from './proofs.service';

type Group = Readonly<Record<string, unknown>>;

/** What tells people apart, illnesses and recorded answers, under the names that back ends have for it. */
const WHO = /relationshipWithProposer$|^nameOfIllness$|^questionNumber$/i;
const BORN = /^dateOfBirth$/i;
const NAME = /^firstName$/i;
/** Nobody else can take their place. */
const ONE_EACH = /^(self|spouse|(father|mother)(inlaw)?)$/;
const UNSURE = '\0';
const YES = /^(yes|on|true)$/i;
const NOTHING = /^(|0|no|off|false|null|undefined)$/i;

/**
 * The saved quote, and over it what was changed here since this browser knew it last. When both have changed the
 * same, what is here stands.
 */
export function joined<T>(known: T, here: T, saved: T): T {
  return structuredClone(join(known, here, saved) as T);
}

/**
 * What a back end has after a step that it may or may not have kept. Where it would make a difference, whatever is
 * here counts as changed.
 */
export function eitherOf<T>(known: T, sent: T): T {
  return either(known, sent) as T;
}

/**
 * However it is written. A preset "No" says as much as nothing at all: it must not win over somebody's answer.
 */
export function isSame(one: unknown, other: unknown): boolean {
  if (isGroup(one) || isGroup(other)) {
    const [a, b] = [one, other].map((group) => (isGroup(group) ? group : {}));
    return Object.keys({ ...a, ...b }).every((name) => isSame(a[name], b[name]));
  }
  if (Array.isArray(one) || Array.isArray(other)) {
    const [a, b] = [one, other].map((list) => (Array.isArray(list) ? (list as unknown[]) : []));
    return a.length === b.length && a.every((entry, at) => isSame(entry, b[at]));
  }
  return plain(one) === plain(other);
}

function isNothing(value: unknown): boolean {
  return plain(value) === '';
}

function plain(value: unknown): string {
  const text = String(value);
  if (NOTHING.test(text)) return '';
  if (YES.test(text)) return 'yes';
  return /^\d{1,12}\.\d+$/.test(text) ? String(Number(text)) : text;
}

/**
 * Whether a record says something else than `before`. Only words count: back ends write numbers and dates in many ways,
 * and add what they work out. On its first level, a record tells how far the quote has come.
 */
export function saysOther(before: object, now: object): boolean {
  const parts = (record: object) =>
    Object.entries(record).filter(([, value]) => isGroup(value) || isList(value));
  return hasOtherWords(Object.fromEntries(parts(before)), Object.fromEntries(parts(now)));
}

function hasOtherWords(before: unknown, now: unknown): boolean {
  if (isGroup(before) && isGroup(now)) {
    return Object.keys(before).some((name) => hasOtherWords(before[name], now[name]));
  }
  if (isList(before) && isList(now)) {
    const isOther = before.length !== now.length && areNamed(before, now);
    return isOther || before.some((one, at) => hasOtherWords(one, now[at]));
  }
  if (typeof before !== 'string' || typeof now !== 'string') return false;
  const [known, told] = [before, now].map(lettersIn);
  return known !== told && /[a-z]/.test(told) && (!known || /[a-z]/.test(known));
}

function join(known: unknown, here: unknown, saved: unknown): unknown {
  if (isGroup(here) && isGroup(saved)) {
    const before = isGroup(known) ? known : {};
    const all = Object.keys({ ...saved, ...here })
      .map((name) => [name, join(before[name], here[name], toldIn(saved, name))] as const)
      .filter(([, value]) => value !== undefined);
    return Object.fromEntries(all);
  }
  if (isList(here) && isList(saved) && areNamed(here, saved)) {
    return joinLists(isList(known) ? known : [], here, saved);
  }
  const isUntold = saved === undefined || (saved === '' && known !== here && isNothing(here));
  // An answer that is open again says no more than the "No" before it, and still has to stay open.
  const isChanged = !isSame(known, here) || (known !== here && isSame(here, saved));
  return isUntold || isChanged ? here : saved;
}

/** Whoever has moved may have fewer lines of an address, and a reply leaves out those that are empty. */
function toldIn(saved: Group, name: string): unknown {
  const first = name.replace(/(address(?:Line)?)(?:([2-4])|Two|Three|Four)$/i, (_, line, digit) =>
    digit ? `${line}1` : `${line}One`,
  );
  return saved[name] ?? (first !== name && saved[first] ? '' : undefined);
}

/** In a list of people or illnesses, each is joined by itself: on either side, some may have come or gone. */
function joinLists(known: readonly Group[], here: readonly Group[], saved: readonly Group[]) {
  const now = matches(known, here);
  const before = here.map((one) => known.find((_, at) => now[at] === one));
  const after = matches(known, saved, now);
  const come = saved.filter((one) => !after.includes(one) && !isBlank(one));
  const alsoCome = matches(
    here.map((one, at) => (before[at] ? undefined : one)),
    come,
  );
  const all = here.map((one, at) => {
    const was = before[at];
    return { one, was, is: was ? after[known.indexOf(was)] : alsoCome[at] };
  });
  const result = saved.flatMap((is) => {
    const same = all.find((one) => one.is === is);
    if (same) return [join(same.was, same.one, is)];
    return come.includes(is) ? [is] : [];
  });
  all.forEach(({ one, was, is }, at) => {
    const isTold = isBlank(one) && come.length > 0; // by somebody else
    const isLeftOut = is || isTold || (was && isSame(was, one));
    if (!isLeftOut) result.splice(at, 0, one);
  });
  return result;
}

function either(known: unknown, sent: unknown): unknown {
  if (isGroup(known) && isGroup(sent)) {
    const all = Object.keys({ ...known, ...sent });
    return Object.fromEntries(all.map((name) => [name, either(known[name], sent[name])]));
  }
  if (isList(known) && isList(sent) && areNamed(known, sent)) {
    const unsure = (one: Group) => ({ ...one, [UNSURE]: UNSURE });
    const same = matches(known, sent);
    const others = sent.filter((one) => !same.includes(one));
    const all = known.map((one, at) => (same[at] ? either(one, same[at]) : unsure(one)));
    return [...all, ...others.map(unsure)];
  }
  if (!isSame(known, sent)) return UNSURE;
  return known === sent || !isNothing(sent) ? known : null;
}

/**
 * Of each one, the same among the `others`. Of two sons, a birth date tells who is who, unless it was corrected, and of
 * twins the name. `now`: what is known of each since, such as the birth date.
 */
function matches(
  list: readonly (Group | undefined)[],
  others: readonly Group[],
  now: readonly (Group | undefined)[] = [],
) {
  const left = [...others];
  const take = (isSameOne: (one: Group, other: Group) => boolean, one?: Group) => {
    const at = left.findIndex((other) => one && isAlike(one, other, WHO) && isSameOne(one, other));
    return at < 0 ? undefined : left.splice(at, 1)[0];
  };
  const isBornThen = (one: Group, other: Group) => isAlike(one, other, BORN);
  const isTwin = (one: Group, other: Group) => isBornThen(one, other) && isAlike(one, other, NAME);
  const attempts = [
    (at: number) => take(isTwin, list[at]),
    (at: number) => take(isBornThen, list[at]),
    (at: number) => take(isBornThen, now[at]),
    (at: number) => take((one, other) => !isReplaced(one, other), list[at]),
  ];
  return attempts.reduce<(Group | undefined)[]>(
    (found, attempt) => list.map((_, at) => found[at] ?? attempt(at)),
    [],
  );
}

/** Whoever had a name, and has neither that nor the birth date now, is another son: the answers aren't his. */
function isReplaced(before: Group, now: Group): boolean {
  const isNamed = !!lettersIn(told(before, NAME)) && !ONE_EACH.test(lettersIn(told(before, WHO)));
  return isNamed && !isAlike(before, now, NAME) && !isAlike(before, now, BORN);
}

function isAlike(one: Group, other: Group, name: RegExp): boolean {
  return lettersIn(told(one, name)) === lettersIn(told(other, name));
}

/** Some back ends keep it within a part of the entry. */
function told(entry: Group, wanted: RegExp): string | undefined {
  const parts = [entry, ...Object.values(entry).filter(isGroup)];
  const part = parts.find((one) => Object.keys(one).some((name) => WHO.test(name))) ?? entry;
  const name = Object.keys(part).find((one) => wanted.test(one));
  return name && String((part[name] as string | undefined) ?? '');
}

/** The row of an illness that nobody has told yet. */
function isBlank(entry: Group): boolean {
  return told(entry, WHO) === '' && isSame(entry, {});
}

function areNamed(...lists: readonly (readonly Group[])[]): boolean {
  return lists.flat().some((entry) => told(entry, WHO) !== undefined);
}

function isList(value: unknown): value is readonly Group[] {
  return Array.isArray(value) && value.every(isGroup);
}

function isGroup(value: unknown): value is Group {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
