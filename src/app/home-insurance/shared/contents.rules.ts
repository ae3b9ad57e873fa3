import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { ACCIDENT_COVERS } from './accident-covers';
import { chosenAmount, coverEntries, CoverEntries } from './cover-form';
import { HomeContent, HomePolicyRecord } from './home.model';
import { coveredSpouse, spouseBySection } from './proposer-accident.rules';

/** A switch of the record. The sum insured is in the field of the same name that ends in "Value". */
export interface ContentsCover {
  kind:
    | 'contents'
    | 'appliances'
    | 'externalEquipments'
    | 'mobileEquipments'
    | 'jewelleryValuables'
    | 'paintingValuables'
    | 'baggage'
    | 'thirdPartyLiability'
    | 'tempResettlement'
    | 'lossofCash';
  name: string;
  note: string;
  /** The reply's field with its price. Without one, it is in the price of the contents. */
  premiumField?: keyof HomeContent & `${string}Premium`;
  /** It is for no goods, so it doesn't count as contents. */
  isExtra?: true;
}

/** What is wrong with the sums of single covers. */
export type FieldProblems = Readonly<Partial<Record<ContentsCover['kind'], string>>>;

export interface ContentsEntries {
  covers: Record<string, CoverEntries>;
  /** Every single piece of jewellery or art is worth ₹1 lakh or less. */
  smallPieces: string;
  /** Who has accident cover: the proposer, the spouse. */
  people: string[];
  /** Theirs, where the product asks for them here. */
  birthDates: string[];
  years: string;
}

export function contentsEntries(
  record: HomePolicyRecord,
  covers: readonly ContentsCover[],
): ContentsEntries {
  const section = record.homeProduct.homeContent!;
  // Nearly everybody insures the household goods, so they are on until something is chosen, or priced.
  const isNew = section.premium === undefined && !covers.some(({ kind }) => isYes(section[kind]));
  const choiceOf = ({ kind }: ContentsCover) =>
    kind === 'contents' && isNew ? 'yes' : section[kind];
  return {
    covers: Object.fromEntries(
      covers.map((cover) => [
        cover.kind,
        coverEntries(choiceOf(cover), section[`${cover.kind}Value`]),
      ]),
    ),
    smallPieces: isYes(section.perItemLimit) ? 'Yes' : '',
    people: ACCIDENT_COVERS.map((cover) => (cover.isOn(record) ? 'Yes' : 'No')),
    birthDates: [
      record.proposer.dateofBirth ?? '',
      coveredSpouse(record.homeProduct)?.dateOfBirth ?? '',
    ],
    years: String(section.periodOfInsurance ?? 1),
  };
}

export function enterContents(record: HomePolicyRecord, entries: ContentsEntries): void {
  const section = record.homeProduct.homeContent!;
  for (const [kind, cover] of Object.entries(entries.covers)) {
    const isOn = cover.isOn === 'Yes' ? 'yes' : 'no';
    assignTo(section, { [kind]: isOn, [`${kind}Value`]: chosenAmount(cover) } as object);
  }
  section.perItemLimit = entries.smallPieces === 'Yes' ? 'yes' : 'no';
  section.periodOfInsurance = Number(entries.years);
  entries.people.forEach((answer, at) => ACCIDENT_COVERS[at].setOn(record, answer === 'Yes'));
  enterBirthDates(record, entries.birthDates);
}

function enterBirthDates(
  record: HomePolicyRecord,
  [proposerBirthDate, spouseBirthDate]: string[],
): void {
  const [selfCover] = ACCIDENT_COVERS;
  if (proposerBirthDate && selfCover.isOn(record)) record.proposer.dateofBirth = proposerBirthDate;
  const [withBuilding, withContents] = spouseBySection(record.homeProduct);
  if (spouseBirthDate) withBuilding.dateOfBirth = withContents.dateofBirth = spouseBirthDate;
}

/** Valuables are insured for more only if every single piece is worth no more than this. */
export const MAX_PIECE_VALUE = 100000;
