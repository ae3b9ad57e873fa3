import { lettersIn } from './describe';
import { forget, formersOf, renamedIn } from './formers';
import { Product } from './product';
import { Follow, Nominee, Told } from './product-nominees';
import { Person } from './product-people';
import { isSelf, nameOf, whoIs } from './who';

/** What most back ends call a nominee's fields. */
const NAMES: Readonly<Nominee> = {
  firstName: 'nomineeFirstName',
  lastName: 'nomineeLastName',
  dateOfBirth: 'nomineeDateOfBirth',
  gender: 'nomineeGender',
  occupation: 'nomineeOccupation',
  relation: 'nomineeRelationship',
};
const FIELDS = ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'] as const;
const NOBODY: Readonly<Nominee> = {
  ...{ firstName: '', lastName: '', dateOfBirth: '' },
  ...{ gender: '', occupation: '', relation: '' },
};

/**
 * Whoever was picked is a copy of one of the people `before`, and stays the one at that place, whatever is corrected
 * there. All others were typed, and follow nobody. `now`: the same people, in the same order.
 */
export function followerOf(before: readonly (Told | undefined)[], now: readonly Told[]): Follow {
  return (nominee) => {
    const who = whoIs(nominee);
    const at = who ? before.findIndex((one) => one && whoIs(one) === who) : -1;
    const [was, is] = [before[at], now[at]];
    if (!was || !is?.firstName) return {};
    const changed = FIELDS.filter(
      (name) =>
        (is[name] || name === 'lastName') &&
        is[name] !== was[name] &&
        lettersIn(nominee[name]) === lettersIn(was[name]), // otherwise it was typed
    );
    // Some back ends keep a nominee's name in one text: "Arvind", "Kumar Mehta" may be "Arvind Kumar", "Mehta".
    const isParted = lettersIn(nominee.firstName) !== lettersIn(was.firstName);
    const { firstName, lastName = '' } = is;
    return {
      ...Object.fromEntries(changed.map((name) => [name, is[name]])),
      ...(isParted && whoIs(is) !== who && { firstName, lastName }),
    };
  };
}

/** For a nominee in a part of a record. `own`: what that calls otherwise. */
export function leadIn(part: object, follow: Follow, own: Nominee = {}): void {
  const nominee = part as Record<string, string>;
  const names = { ...NAMES, ...own } as Record<string, string>;
  const told = [...FIELDS, 'relation' as const].filter((field) => names[field] in part);
  const changes = follow(Object.fromEntries(told.map((field) => [field, nominee[names[field]]])));
  for (const field of told) {
    if (changes[field] !== undefined) nominee[names[field]] = changes[field];
  }
}

type Nominated<R> = Partial<Pick<Product<R>, 'nominees' | 'people'>>;

/** The screen that asks for the proposer's nominee is the last one before the summary. */
export function nomineeScreen<R>(product: Partial<Product<R>>, record: R): string {
  const { nominees, steps = {}, summaryScreen = '' } = product;
  const screens = Object.values(steps).flat();
  // What a reply leaves out wasn't emptied.
  const isAsked = nomineesIn(product, record).some(({ firstName }) => firstName === '');
  return isAsked && !nominees?.isForEach ? screens[screens.indexOf(summaryScreen) - 1] : '';
}

function nomineesIn<R>({ nominees }: Nominated<R>, record: R): Nominee[] {
  const found: Nominee[] = [];
  nominees?.lead(record, (one) => {
    found.push(one);
    return {};
  });
  return found;
}

/** After people were corrected in a record. `opened`: as a form has them that may enter the nominees of that time again. */
export function leadNominees<R>(
  product: Nominated<R>,
  record: R,
  before: R,
  opened = before,
): void {
  const { nominees, people } = product;
  if (!nominees || !people) return;
  for (const known of new Set([opened, before])) {
    const now = people(record);
    const follow = followerOf(formersOf(now, people(known)), now);
    const named = nomineesIn(product, known).map(whoIs);
    let next = 0;
    // Whoever was named since then may be called as one of them was: a wife who buys now names her husband.
    nominees.lead(record, (nominee) => (named[next++] === whoIs(nominee) ? follow(nominee) : {}));
  }
}

/**
 * Somebody else stands in the place of those who were renamed: what was told of them is nobody's, and whom they have named as
 * their nominee, or who has named them, nobody can know.
 */
export function forgetFormer<R>(product: Nominated<R>, record: R, opened: R): void {
  const { nominees, people = () => [] } = product;
  const [now, known] = [record, opened].map(people);
  const renamed = renamedIn(now, known);
  const formers = formersOf(now, known);
  const before = nomineesIn(product, opened).map(whoIs);
  let next = 0;
  nominees?.lead(record, (nominee) => {
    const at = next++;
    const who = whoIs(nominee);
    const nominator = nominees.isForEach ? now[at] : now.find(isSelf);
    const former = formers[now.findIndex((one) => whoIs(one) === who)];
    const wasNamed = before[at] === who || (!!former && before[at] === whoIs(former));
    const isLeft = wasNamed && renamed.some(({ is }) => is === nominator);
    return isLeft || renamed.some(({ is }) => whoIs(is) === who) ? NOBODY : {};
  });
  forget(renamed);
}

/** Who is their own nominee, and wasn't when the form was `opened`: an old quote may have it so, also under another name. */
export function ownNomineeIn<R>(product: Nominated<R>, record: R, opened: R): string {
  const { nominees, people = () => [] } = product;
  const [now, before] = [record, opened].map(people);
  const foundIn = (one: R, all: readonly Person[]) => {
    const named = nomineesIn(product, one).map(whoIs);
    const nominators = nominees?.isForEach ? all : all.filter(isSelf);
    return nominators.filter((nominator, at) => named[at] && named[at] === whoIs(nominator));
  };
  const known = foundIn(opened, before);
  const formers = formersOf(now, before);
  const found = foundIn(record, now).find((one) => !known.includes(formers[now.indexOf(one)]!));
  return found ? nameOf(found) : '';
}
