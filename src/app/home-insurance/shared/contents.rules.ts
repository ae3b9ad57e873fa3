import { assignKnownFields } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { ACCIDENT_COVERS } from './accident-covers';
import { CoverEntries, getChosenAmount, toCoverEntries } from './cover-form';
import { HomeContent, HomePolicyRecord } from './home.model';
import { findCoveredSpouse, findSpouseInSections } from './proposer-accident.rules';

/**
 * A cover for contents. `kind` is the name of its yes/no field in the record, such as `baggage`. The field with the sum
 * insured has the same name with "Value" at the end, such as `baggageValue`.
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
  /** The reply's field with the cover's price. Unset if the price of the contents includes the cover. */
  premiumField?: keyof HomeContent & `${string}Premium`;
  /** Set if the cover insures no goods. Its sum isn't part of the contents' total. */
  isExtraCover?: true;
}

export type ContentsCoverErrors = Readonly<Partial<Record<ContentsCover['kind'], string>>>;

export interface ContentsEntries {
  covers: Record<string, CoverEntries>;
  /** "Yes" if each piece of jewellery or art is worth ₹1 lakh or less. */
  smallPieces: string;
  /** Accident cover of the proposer and of the spouse: "Yes" or "No" for each. */
  people: string[];
  /** Birth dates of the proposer and the spouse, in this order. Only Domvela's form for the contents asks for them. */
  birthDates: string[];
  years: string;
}

export function getContentsEntries(
  record: HomePolicyRecord,
  covers: readonly ContentsCover[],
): ContentsEntries {
  const contents = record.homeProduct.homeContent!;
  // Household goods are chosen by default, because nearly all customers insure them. The default applies until the
  // record has a chosen cover or a price.
  const insuresHouseholdGoodsByDefault =
    contents.premium === undefined && !covers.some(({ kind }) => isYes(contents[kind]));
  const getCoverAnswer = ({ kind }: ContentsCover) =>
    kind === 'contents' && insuresHouseholdGoodsByDefault ? 'yes' : contents[kind];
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
    assignKnownFields(contents, {
      [kind]: isOn,
      [`${kind}Value`]: getChosenAmount(cover),
    } as object);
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
  const [spouseInBuildingSection, spouseInContentsSection] = findSpouseInSections(
    record.homeProduct,
  );
  if (spouseBirthDate)
    spouseInBuildingSection.dateOfBirth = spouseInContentsSection.dateofBirth = spouseBirthDate;
}

/**
 * Limit in rupees for a single piece of jewellery or art. If any piece is worth more, all jewellery together can be
 * insured for only this sum, and so can all art.
 */
export const MAX_PIECE_VALUE = 100000;
