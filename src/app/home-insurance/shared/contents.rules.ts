import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { ACCIDENT_COVERS } from './accident-covers';
import { CoverEntries, getChosenAmount, toCoverEntries } from './cover-form';
import { HomeContent, HomePolicyRecord } from './home.model';
import { findCoveredSpouse, findSpouseInSections } from './proposer-accident.rules';

/**
 * A cover of the contents. `kind` is its yes/no field in the record. The field for the sum insured has "Value" added:
 * `baggageValue`.
 */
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
  /** Field with the cover's price in a reply. Without it, the price of the contents includes the cover. */
  premiumField?: keyof HomeContent & `${string}Premium`;
  /** Set if the cover insures no goods, so that its sum isn't part of the contents' total. */
  isExtra?: true;
}

/** Messages for the fields with the sums insured. */
export type FieldProblems = Readonly<Partial<Record<ContentsCover['kind'], string>>>;

export interface ContentsEntries {
  covers: Record<string, CoverEntries>;
  /** "Yes" if each piece of jewellery or art is worth ₹1 lakh or less. */
  smallPieces: string;
  /** Whether the proposer and the spouse have accident cover, in this order. */
  people: string[];
  /** Birth dates of the proposer and the spouse, if the product asks for them in this form. */
  birthDates: string[];
  years: string;
}

export function getContentsEntries(
  record: HomePolicyRecord,
  covers: readonly ContentsCover[],
): ContentsEntries {
  const contents = record.homeProduct.homeContent!;
  // Nearly all customers insure their household goods, so this cover is on until the seller chooses a cover or gets a
  // price.
  const isNothingChosen =
    contents.premium === undefined && !covers.some(({ kind }) => isYes(contents[kind]));
  const getCoverAnswer = ({ kind }: ContentsCover) =>
    kind === 'contents' && isNothingChosen ? 'yes' : contents[kind];
  return {
    covers: Object.fromEntries(
      covers.map((cover) => [
        cover.kind,
        toCoverEntries(getCoverAnswer(cover), contents[`${cover.kind}Value`]),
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
    assignTo(contents, { [kind]: isOn, [`${kind}Value`]: getChosenAmount(cover) } as object);
  }
  contents.perItemLimit = entries.smallPieces === 'Yes' ? 'yes' : 'no';
  contents.periodOfInsurance = Number(entries.years);
  entries.people.forEach((answer, index) => ACCIDENT_COVERS[index].setOn(record, answer === 'Yes'));
  applyCoupleBirthDates(record, entries.birthDates);
}

function applyCoupleBirthDates(
  record: HomePolicyRecord,
  [proposerBirthDate, spouseBirthDate]: string[],
): void {
  const [proposerCover] = ACCIDENT_COVERS;
  if (proposerBirthDate && proposerCover.isOn(record))
    record.proposer.dateofBirth = proposerBirthDate;
  const [spouseWithBuilding, spouseWithContents] = findSpouseInSections(record.homeProduct);
  if (spouseBirthDate)
    spouseWithBuilding.dateOfBirth = spouseWithContents.dateofBirth = spouseBirthDate;
}

/** In rupees. Valuables can be insured for more in total only if no single piece is worth more than this. */
export const MAX_PIECE_VALUE = 100000;
