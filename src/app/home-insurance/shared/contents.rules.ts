import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { ACCIDENT_COVERS } from './accident-covers';
import { chosenAmount, coverEntries, CoverEntries } from './cover-form';
import { HomeContent, HomePolicyRecord } from './home.model';
import { findCoveredSpouse, spouseBySection } from './proposer-accident.rules';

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
  const contents = record.homeProduct.homeContent!;
  // Nearly everybody insures the household goods, so they are on until something is chosen, or priced.
  const isNothingChosen =
    contents.premium === undefined && !covers.some(({ kind }) => isYes(contents[kind]));
  const getCoverAnswer = ({ kind }: ContentsCover) =>
    kind === 'contents' && isNothingChosen ? 'yes' : contents[kind];
  return {
    covers: Object.fromEntries(
      covers.map((cover) => [
        cover.kind,
        coverEntries(getCoverAnswer(cover), contents[`${cover.kind}Value`]),
      ]),
    ),
    smallPieces: isYes(contents.perItemLimit) ? 'Yes' : '',
    people: ACCIDENT_COVERS.map((cover) => (cover.isOn(record) ? 'Yes' : 'No')),
    birthDates: [
      record.proposer.dateofBirth ?? '',
      findCoveredSpouse(record.homeProduct)?.dateOfBirth ?? '',
    ],
    years: String(contents.periodOfInsurance ?? 1),
  };
}

export function applyContentsEntries(record: HomePolicyRecord, entries: ContentsEntries): void {
  const contents = record.homeProduct.homeContent!;
  for (const [kind, cover] of Object.entries(entries.covers)) {
    const isOn = cover.isOn === 'Yes' ? 'yes' : 'no';
    assignTo(contents, { [kind]: isOn, [`${kind}Value`]: chosenAmount(cover) } as object);
  }
  contents.perItemLimit = entries.smallPieces === 'Yes' ? 'yes' : 'no';
  contents.periodOfInsurance = Number(entries.years);
  entries.people.forEach((answer, index) => ACCIDENT_COVERS[index].setOn(record, answer === 'Yes'));
  applyBirthDates(record, entries.birthDates);
}

function applyBirthDates(
  record: HomePolicyRecord,
  [proposerBirthDate, spouseBirthDate]: string[],
): void {
  const [proposerCover] = ACCIDENT_COVERS;
  if (proposerBirthDate && proposerCover.isOn(record))
    record.proposer.dateofBirth = proposerBirthDate;
  const [spouseWithBuilding, spouseWithContents] = spouseBySection(record.homeProduct);
  if (spouseBirthDate)
    spouseWithBuilding.dateOfBirth = spouseWithContents.dateofBirth = spouseBirthDate;
}

/** Valuables are insured for more only if every single piece is worth no more than this. */
export const MAX_PIECE_VALUE = 100000;
