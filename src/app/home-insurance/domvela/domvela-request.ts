import { environment } from '../../../environments/environment';
import { toYesNo, isYes } from '../../common/backend/reply-values';
import { createFieldOmitter } from '../../common/backend/request-body';
import { HomeProduct, ListPACoverEmployee } from '../shared/home.model';
import { readSectionsAndPolicyType } from '../shared/home-replies';
import { toHomeRequest } from '../shared/home-request';
import type { Domvela, DomvelaContent, DomvelaProduct, DomvelaShield } from './domvela.model';

const PLAN_NAMES = {
  product: 'Domvela Online',
  building: 'DV01FHM',
  contents: environment.DOMVELA_CONTENTS_PLAN,
};

const TAX_FIELDS = ['cgst', 'sgst', 'utgst', 'igst'] as const;
const UNSENT_FIELDS = [
  ...TAX_FIELDS,
  'kcess',
  'premium',
  'policyStartDate',
  'policyEndDate',
  'proposerOwnerSame',
  'paRelationShipSelf',
  'paRelationShipSpouse',
] as const;
const withoutUnsentProductFields = createFieldOmitter<HomeProduct>('typeOfPolicy', ...TAX_FIELDS);
const withoutUnsentBuildingFields = createFieldOmitter<DomvelaShield>(
  ...UNSENT_FIELDS,
  'twentyPersentageOfSI',
  'buildingSquareMtr',
  'costOfConstructionPerSquareMtr',
  'paCoverInsured',
  'netPremium',
);
const withoutUnsentContentsFields = createFieldOmitter<DomvelaContent>(...UNSENT_FIELDS);

const BUILDING_YES_NO_FIELDS = [
  'esclationBenefits',
  'coverTerrorismRisk',
  'lossOfRent',
  'alternateAccommodation',
  'paCoverInsured',
] as const;
const CONTENTS_YES_NO_FIELDS = [
  'contents',
  'baggage',
  'jewelleryValuables',
  'thirdPartyLiability',
  'tempResettlement',
  'lossofCash',
  'appliances',
  'externalEquipments',
  'mobileEquipments',
  'paintingValuables',
  'paCoverEmployees',
] as const;

/** Defaults for amounts that the back end expects in every request. */
const ZERO_AMOUNTS = {
  longTermDiscount: 0,
  serviceTax: 0,
  premiumAfterDiscount: 0,
  serviceTaxWithoutCess: 0,
  swachhCess: 0,
  krishiCess: 0,
};
const NO_HEIGHT = { buildingHeight: 0, buildingHeightUnits: '' };

/** Returns the request body with all fields. Most requests use `toDomvelaRequest`, which omits some of them. */
export function toFullDomvelaRequest(record: Domvela): object {
  const request = toHomeRequest(record, PLAN_NAMES);
  const { homeProduct, proposer } = request;
  const { homeShield, homeContent } = homeProduct;
  const { area, addressLine3 } = proposer;
  return {
    ...request,
    otpVerified: false, // a consent was for the record before this change
    isOfflinePaymentDone: undefined,
    homeProduct: {
      ...ZERO_AMOUNTS,
      ...homeProduct,
      isCombo: String(homeProduct.isCombo),
      propertyDetails: withYesNoTexts(homeProduct.propertyDetails, ['commAddrSame'], ['Yes', 'No']),
      homeShield: homeShield && {
        ...NO_HEIGHT,
        ...withYesNoTexts(homeShield, BUILDING_YES_NO_FIELDS, ['yes', 'no']),
        isLoanApplicable: toYesNo(homeShield.isLoanApplicable),
        landscapeSI: homeShield.landscapeSI ?? 0,
        totalSI: homeShield.totalSI && Math.round(homeShield.totalSI),
      },
      homeContent: homeContent && {
        isPaymentDone: 'No',
        ...withYesNoTexts(homeContent, CONTENTS_YES_NO_FIELDS, ['Yes', 'No']),
        // In requests, `insuredRelationship` is the insured person's relation to the proposer. In the record, it is the
        // nominee's relation.
        listPACoverEmployees: homeContent.listPACoverEmployees?.map(
          ({ relationshipWithProposer, ...person }) => ({
            ...person,
            insuredRelationship: relationshipWithProposer,
          }),
        ),
      },
    },
    // The back end has no field for the proposer's area, so the area is added to the third address line.
    proposer: {
      ...proposer,
      addressLine3: [addressLine3, area].filter(Boolean).join(', '),
      // After a successful KYC check, the PAN always counts as verified.
      ...(isYes(proposer.kycDone) && { validatePan: 'Yes' }),
    },
  };
}

/** Returns the request body for most operations, without the fields that the back end doesn't need. */
export function toDomvelaRequest(record: Domvela): object {
  const request = toFullDomvelaRequest(record) as { homeProduct: DomvelaProduct };
  const { homeShield, homeContent } = request.homeProduct;
  return {
    ...request,
    homeProduct: {
      ...withoutUnsentProductFields(request.homeProduct),
      homeShield: homeShield && withoutUnsentBuildingFields(homeShield),
      homeContent: homeContent && withoutUnsentContentsFields(homeContent),
    },
  };
}

/** Returns a request body without the quote number, so that the back end creates a new quote. */
export function toNewQuoteRequest(record: Domvela): object {
  return toDomvelaRequest({ ...record, quoteId: undefined });
}

/** Converts a saved record from the format of `toFullDomvelaRequest` back to the format of this app. */
export function convertSavedQuoteToRecord(savedRecord: Domvela): Domvela {
  const homeProduct = {
    ...savedRecord.homeProduct,
    ...readSectionsAndPolicyType(savedRecord.homeProduct),
  };
  const { homeContent, propertyDetails } = homeProduct;
  const proposer = { ...savedRecord.proposer };
  const area = proposer.area ?? propertyDetails?.area;
  const addressLine3 = proposer.addressLine3 ?? '';
  const isAreaInAddressLine = !!area && addressLine3.endsWith(area);
  return {
    ...savedRecord,
    homeProduct: {
      ...homeProduct,
      homeContent: homeContent && {
        ...homeContent,
        listPACoverEmployees:
          homeContent.listPACoverEmployees &&
          withProposerRelations(homeContent.listPACoverEmployees, proposer),
      },
    },
    proposer: {
      ...proposer,
      addressLine3: isAreaInAddressLine
        ? addressLine3.slice(0, -area.length).replace(/, $/, '')
        : addressLine3,
      area: isAreaInAddressLine ? area : (proposer.area ?? ''),
    },
  };
}

/**
 * Fills in each person's relation to the proposer if the reply omits it. The first person is then the proposer and the
 * second the spouse. A single person is the spouse if the birth date isn't the proposer's.
 */
function withProposerRelations(
  people: readonly ListPACoverEmployee[],
  { dateofBirth: proposerBirthDate }: Domvela['proposer'],
): ListPACoverEmployee[] {
  const [{ dateofBirth = proposerBirthDate } = {}] = people;
  const isSpouseAlone =
    people.length === 1 && !!proposerBirthDate && dateofBirth !== proposerBirthDate;
  return people.map(({ insuredRelationship, ...person }, index) => {
    const relationByOrder = isSpouseAlone ? 'SPOUSE' : ['SELF', 'SPOUSE'][index];
    return { ...person, relationshipWithProposer: insuredRelationship || relationByOrder };
  });
}

function withYesNoTexts<S extends object>(
  section: S,
  yesNoFields: readonly (keyof S)[],
  [yesText, noText]: readonly [string, string],
): S {
  const presentFields = yesNoFields.filter((name) => section[name] !== undefined);
  const fieldTexts = presentFields.map((name) => [
    name,
    isYes(section[name] as string) ? yesText : noText,
  ]);
  return { ...section, ...Object.fromEntries(fieldTexts) };
}
