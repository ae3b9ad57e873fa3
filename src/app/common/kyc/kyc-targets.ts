/*
 * Maps a KYC result onto the differing record shapes of the products. Each target finds the
 * proposer and reads or sets the verified mark, and its `inRecord` and `inProposer` functions turn
 * register details into the field names of that record. Most targets spread `IN_RECORD` and add
 * only their own lookups. The lookups return the record's own objects, not copies, so writing to
 * them changes the record.
 */
import { YesNo } from '../common.model';
import { KycDetails, KycTarget } from './kyc-details';

/** Where the products keep the result of a KYC check, by the fields that their records share. */

interface KycRecord {
  eKYCVerified?: string;
  cKYCNumber?: string;
}

interface Insured {
  relationshipWithProposer?: string;
}

interface HealthRecord extends KycRecord {
  proposerDetailsData: object;
  insuredDetailsData: Insured[];
}

interface PersonalRecord extends KycRecord {
  proposerDetails: object;
  insuredDetails: Insured[];
}

interface BrevolaRecord extends KycRecord {
  proposerDetails: object;
  insuredDetails: { insuredRelationshipWithProposer?: string }[];
}

interface KinfoldRecord extends KycRecord {
  proposerInfo: object;
  insuredDetails: { insuredInformation: Insured }[];
}

interface HemavaraRecord extends KycRecord {
  proposer: object;
  homeProduct: { homeShield?: { listPAInsuredDetails?: Insured[] } | null };
}

interface DomvelaRecord {
  proposer: { kycDone?: string };
}

/**
 * Ignores case, so 'Self' and 'SELF' both match; an entry without a relationship doesn't.
 */
const isSelf = (insured: Insured) => insured.relationshipWithProposer?.toLowerCase() === 'self';

/** The address for letters stays as it was entered. */
const permanentAddress = (details: KycDetails) => ({
  permanentAddress1: details.address1,
  permanentAddress2: details.address2,
  permanentAddress3: details.address3,
  permanentAddress4: details.address4,
  permanentCity: details.city,
  permanentState: details.state,
  middleName: details.middleName,
  panNumber: details.panNumber || null,
});

/**
 * 'Kochi' becomes 'KOCHI' in the address for letters only, while `permanentCity` keeps the
 * register's spelling. Without a city, the value is undefined.
 */
const bothAddresses = (details: KycDetails) => ({
  ...permanentAddress(details),
  address1: details.address1,
  address2: details.address2,
  address3: details.address3,
  address4: details.address4,
  city: details.city?.toUpperCase(),
  state: details.state,
});

const IN_RECORD = {
  isVerified: (record: KycRecord) => record.eKYCVerified === 'Yes',
  mark: (record: KycRecord, verified: YesNo) => void (record.eKYCVerified = verified),
  // Without a number in the result this gives undefined, and the spec expects the record's '5001'
  // to stay.
  inRecord: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo }),
  inProposer: permanentAddress,
};

/** Both addresses, and no number but the register's. */
export const WHOLE = {
  // Gives '' instead of undefined, so a number entered earlier is erased when the register returns
  // none. Spread this after `IN_RECORD`, or its versions of both functions win.
  inRecord: ({ ckycNo }: KycDetails) => ({ cKYCNumber: ckycNo ?? '' }),
  inProposer: bothAddresses,
};

export const HEALTH_TARGET: KycTarget<HealthRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposerDetailsData,
  insured: (record) => record.insuredDetailsData.filter(isSelf),
};

export const PERSONAL_TARGET: KycTarget<PersonalRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposerDetails,
  insured: (record) => record.insuredDetails.filter(isSelf),
};

export const KINFOLD_TARGET: KycTarget<KinfoldRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposerInfo,
  // Each person is wrapped in `insuredInformation`, so they are unwrapped before the filter can
  // see the relationship.
  insured: (record) =>
    record.insuredDetails.map((insured) => insured.insuredInformation).filter(isSelf),
};

export const BREVOLA_TARGET: KycTarget<BrevolaRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposerDetails,
  // `isSelf` can't be used, because the relationship has another field name here. This comparison
  // is exact, including case.
  insured: (record) =>
    record.insuredDetails.filter((one) => one.insuredRelationshipWithProposer === 'Self'),
};

export const HEMAVARA_TARGET: KycTarget<HemavaraRecord> = {
  ...IN_RECORD,
  proposer: (record) => record.proposer,
  // A null `homeShield` or a missing list gives an empty array, so there is simply nobody to
  // rename.
  insured: ({ homeProduct }) => (homeProduct.homeShield?.listPAInsuredDetails ?? []).filter(isSelf),
};

/**
 * The mark and the CKYC number both live in the proposer, not at the top of the record, so
 * `IN_RECORD` doesn't fit.
 */
export const DOMVELA_TARGET: KycTarget<DomvelaRecord> = {
  isVerified: ({ proposer }) => proposer.kycDone === 'Yes',
  mark: ({ proposer }, verified) => void (proposer.kycDone = verified),
  proposer: (record) => record.proposer,
  inProposer: (details) => ({
    addressLine1: details.address1,
    addressLine2: details.address2,
    addressLine3: details.address3,
    addressLine4: details.address4,
    city: details.city,
    state: details.state,
    panNumber: details.panNumber || null,
    cKycNumber: details.ckycNo,
  }),
};
