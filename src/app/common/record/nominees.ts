import { QuoteNotes } from '../session/page-models';
import { lettersIn } from './describe';
import { Product } from './product';
import { Follow, Known, Nominee, Told } from './product-nominees';
import { isNamesake, whoIs } from './who';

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

/**
 * Whoever was picked is a copy of one of the people `before`, and stays one. All others were typed, and follow nobody.
 * But nobody is their own nominee: whoever buys now makes room for the former proposer.
 */
export function followerOf(before: readonly Known[], now: readonly Known[]): Follow {
  const known = before.map(whoIs);
  const buyer = now.find((one) => one.isProposer);
  const former = before.find((one) => one.isProposer);
  const canBePicked = now.filter((one) => !one.isProposer);
  const find = (was: Told, people: readonly Told[]) => {
    const newcomers = people.filter((one) => one.firstName && !known.includes(whoIs(one)));
    return (
      people.find((one) => whoIs(one) === whoIs(was)) ??
      onlyOne(newcomers, 'firstName', was) ?? // a correction leaves that or the birth date
      onlyOne(newcomers, 'dateOfBirth', was)
    );
  };
  return (nominee) => {
    const who = whoIs(nominee);
    const at = who ? before.findIndex((one) => !one.isProposer && whoIs(one) === who) : -1;
    const was = before[at];
    const is = was && find(was, canBePicked);
    if (buyer && former?.firstName && !isNamesake(former, buyer)) {
      // Not every form that asks for the name asks for the birth date, too.
      const buys = isNamesake(nominee, buyer) || (was && !is && find(was, [buyer]));
      if (buys) return inPlaceOf(nominee, find(former, canBePicked) ?? former);
    }
    if (!is?.firstName) return {};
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

const OPPOSITE: Partial<Record<string, string>> = {
  ...{ Male: 'Female', Female: 'Male' },
  ...{ Wife: 'Husband', Husband: 'Wife', WIFE: 'HUSBAND', HUSBAND: 'WIFE' },
};

/** A couple changes places. What others are to a new proposer, nobody can know: the nominee is asked anew. */
function inPlaceOf({ gender = '', relation = '' }: Nominee, former: Told): Nominee {
  const isMarried = /^(spouse|wife|husband)?$/i.test(relation); // not every saved quote tells it
  const { firstName, lastName, dateOfBirth, occupation }: Told = isMarried ? former : {};
  return {
    firstName: firstName ?? '',
    lastName: lastName ?? '',
    dateOfBirth: dateOfBirth ?? '',
    occupation: occupation ?? '',
    gender: isMarried ? former.gender || (OPPOSITE[gender] ?? '') : '',
    relation: isMarried ? (OPPOSITE[relation] ?? relation) : '',
  };
}

function onlyOne(people: readonly Told[], field: keyof Told, was: Told): Told | undefined {
  const alike = people.filter(
    (one) => was[field] && lettersIn(one[field]) === lettersIn(was[field]),
  );
  return alike.length === 1 ? alike[0] : undefined;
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

type Nominated<R> = Partial<Pick<Product<R>, 'customer' | 'nominees'>>;

/** Among whom nominees are picked, and the proposer, who may be insured or not. */
export function peopleIn<R>({ customer, nominees }: Nominated<R>, record: R): readonly Known[] {
  const people = nominees?.among(record) ?? [];
  const isKnown = people.some((one) => one.isProposer && one.firstName);
  if (!customer || nominees?.isForEach || isKnown) return people;
  const others = people.filter((one) => !one.isProposer);
  return [...others, { ...buyerIn({ customer }, record), isProposer: true }];
}

export function buyerIn<R>({ customer }: Pick<Product<R>, 'customer'>, record: R): Told {
  const { birthDate: dateOfBirth, firstName, lastName } = customer(record);
  return { firstName, lastName, dateOfBirth };
}

/** Whether somebody has to name another nominee. What a reply leaves out wasn't emptied. */
export function lacksNominee<R>({ nominees }: Partial<Product<R>>, record: R): boolean {
  const names: (string | undefined)[] = [];
  nominees?.lead(record, ({ firstName }) => {
    names.push(firstName);
    return {};
  });
  return names.includes('');
}

/** The screen that asks for the proposer's nominee is the last one before the summary. */
export function nomineeScreen<R>(product: Partial<Product<R>>, record: R): string {
  const { nominees, steps = {}, summaryScreen = '' } = product;
  const screens = Object.values(steps).flat();
  const isAsked = !nominees?.isForEach && lacksNominee(product, record);
  return isAsked ? screens[screens.indexOf(summaryScreen) - 1] : '';
}

/**
 * After people were corrected in a record. `notes` has them as they were when the form opened: after a refusal, it may
 * enter the nominees of that time again.
 */
export function leadNominees<R>(
  product: Nominated<R>,
  record: R,
  before: R,
  { people = [] }: QuoteNotes = {},
): void {
  const { nominees } = product;
  if (!nominees) return;
  for (const known of [people, peopleIn(product, before)]) {
    const now = peopleIn(product, record);
    let next = 0;
    nominees.lead(record, (nominee) => {
      const at = next++;
      const ofOne = (all: readonly Known[]) =>
        nominees.isForEach ? all.map((one, i) => ({ ...one, isProposer: i === at })) : all;
      return followerOf(ofOne(known), ofOne(now))(nominee);
    });
  }
}
