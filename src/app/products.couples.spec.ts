/*
 * Checks that a correction of names and birth dates changes nothing else in a proposal. For each
 * product, a complete record of a couple is built, and new names are entered through the product's
 * own form functions. Then the derived fields and the nominees are brought up to date, in this
 * order. Names are replaced by placeholders in the records before and after, which must then be
 * equal as JSON text. Building the table also registers the products, so that the last test can
 * tell which of them have no row.
 */
import { AdditionMedicalDetail } from './common/common.model';
import { HealthPart, newIllness } from './common/medical/medical.rules';
import { Product } from './common/product/product';
import { syncNomineesWithPeople } from './common/record-people/nominees';
import { SellerService } from './common/session/seller.service';
import { DEVAZU_HEALTH } from './health-insurance/devazu/devazu-questions';
import { newDevazuInsured } from './health-insurance/devazu/devazu.model';
import { newKinfoldInsured } from './health-insurance/kinfold/kinfold.model';
import {
  applyFirstFormEntries,
  findFirstIncompleteScreen as missingKinfoldScreen,
  readFirstFormEntries,
  syncSelfAndProposer as deriveKinfold,
} from './health-insurance/kinfold/kinfold.rules';
import { createWellnessBenefitFields } from './health-insurance/kinfold/people';
import { newNirvasaInsured } from './health-insurance/nirvasa/nirvasa.model';
import {
  applyInsuredPeople as enterInNirvasa,
  syncSelfAndProposer as deriveNirvasa,
} from './health-insurance/nirvasa/nirvasa.rules';
import { findFirstIncompleteScreen as missingNirvasaScreen } from './health-insurance/nirvasa/questions';
import { syncProposerWithSelf } from './health-insurance/shared/derive';
import {
  HealthPolicyRecord,
  newMedicalDetails,
  newProposer,
} from './health-insurance/shared/health.model';
import { findFirstIncompleteScreen } from './health-insurance/shared/missing-screen';
import { TESSEL_HEALTH } from './health-insurance/thp/questions';
import { newTesselInsured } from './health-insurance/thp/thp.model';
import { TOP_UP_HEALTH } from './health-insurance/varel-topup/questions';
import { newTopUpInsured } from './health-insurance/varel-topup/varel-topup.model';
import { HealthPolicyModel, newBankTopUpInsured, newBankTopUpRecord } from './health/health.model';
import { BANK_HEALTH } from './health/questions';
import { newDomvelaRecord } from './home-insurance/domvela/domvela.model';
import { findFirstIncompleteScreen as missingInDomvela } from './home-insurance/domvela/domvela.rules';
import {
  HomePolicyDetails,
  newBuildingSection,
  newHemavaraRecord,
} from './home-insurance/hemavara/hemavara.model';
import { findFirstIncompleteScreen as missingInHemavara } from './home-insurance/hemavara/hemavara.rules';
import { toHomeAddressEntries } from './home-insurance/shared/home-address';
import {
  applyHomeProposerEntries,
  getHomeProposerEntries,
  HomeProposerRecord,
  syncProposerAddressWithHome,
} from './home-insurance/shared/proposer.rules';
import {
  applyStudentEntries,
  findFirstIncompleteScreen as missingOfStudent,
  readStudentEntries,
} from './olvane/olvane.rules';
import {
  AccidentRecord,
  newInsuredPerson,
  newProposer as newAccidentProposer,
} from './personalaccident-insurance/shared/accident.model';
import {
  applyInsuredPeople as enterInAccident,
  findIncompleteDetailsScreen,
  syncSelfAndProposer as deriveAccident,
} from './personalaccident-insurance/shared/accident.rules';
import { createNomineeForm } from './personalaccident-insurance/shared/insured-nominee.component';
import * as PRODUCTS from './products';
import { Borrower, Repayo } from './repayo/repayo.model';
import { findFirstIncompleteScreen as missingOfBorrower } from './repayo/repayo.rules';
import { createBrevolaInsuredPerson, getInsuredPeople } from './sarvik/brevola.model';
import {
  applyInsuredPeople as enterInBrevola,
  findFirstIncompleteScreen as missingInBrevola,
  syncSelfAndProposer as deriveBrevola,
} from './sarvik/brevola.rules';
import {
  applyFamilyEntries,
  markAsEmployeeSale,
} from './tamrin-topup/insured-details/insured.rules';
import { TAMRIN_TOPUP } from './tamrin-topup/tamrin-topup.product';
import { createDefaultTraveller, TravellerDetail } from './travel-insurance/devudud/devudud.model';
import { DEVUDUD } from './travel-insurance/devudud/devudud.product';
import {
  applyTravellerEntries as enterInDevudud,
  findFirstIncompleteScreen as missingInDevudud,
  getTravellers as travellersInDevudud,
  syncPeopleAndTravellerCount as deriveDevudud,
} from './travel-insurance/devudud/devudud.rules';
import { Traveller } from './travel-insurance/shared/travellers';
import { TravellerDetail as TravoraTraveller } from './travel-insurance/travora/travora.model';
import { TRAVORA } from './travel-insurance/travora/travora.product';
import {
  applyTravellerEntries as enterInTravora,
  findFirstIncompleteScreen as missingInTravora,
  getTravellers as travellersInTravora,
  syncTravellersAndProposer as deriveTravora,
} from './travel-insurance/travora/travora.rules';
import { MotorRecord, newVehicleDetails } from './vehicle-insurance/shared/motor.model';
import { findFirstIncompleteScreen as missingInMotor } from './vehicle-insurance/shared/motor.rules';
import { applyProposerEntries, toProposerEntries } from './vehicle-insurance/shared/proposer.rules';
import { updatePermanentAddressIfSame } from './vehicle-insurance/shared/vehicle.rules';

const {
  BANKS_TOP_UP,
  BREVOLA,
  CAR,
  DEVAZU,
  DOMVELA,
  HEMAVARA,
  KINFOLD,
  NIRVASA,
  OLVANE,
  REPAYO,
  SAMPARA,
  THP,
  VAREL_TOPUP,
} = PRODUCTS;

/** A person's details. The test searches records for these values, so each value must be unique. */
interface Named {
  firstName: string;
  lastName: string;
  /**
   * All people list their fields in this order, because `nameless` numbers the values by position:
   * 0 to 2 for the first person and 3 to 5 for the second.
   */
  dateOfBirth: string;
}
/**
 * The names are replaced wherever they occur, even inside a word. No field name or other value in
 * a record may therefore contain one of them, which matters most for short ones such as "Sen".
 */
const ARVIND = { firstName: 'Arvind', lastName: 'Mehta', dateOfBirth: '14/03/1978' };
const SUNITA = { firstName: 'Sunita', lastName: 'Rao', dateOfBirth: '02/11/1981' };
const RAJU = { firstName: 'Raju', lastName: 'Das', dateOfBirth: '01/01/1980' };
const MINI = { firstName: 'Mini', lastName: 'Sen', dateOfBirth: '05/05/1983' };

/** Arvind's other details, which nobody else in a record shares. */
const HIS = {
  ...{ gender: 'Male', occupation: 'Pilot', illness: 'Asthma', weight: 93 },
  ...{ mobileNumber: '9812044321', emailId: 'his@example.com', panNumber: 'ABCPM4321K' },
  ...{ aadharNumber: 'XXXXXXXX1111', cKYCNumber: '50010001' },
};
/**
 * No value equals one of Arvind's, so a detail that moves to the wrong person shows up in the
 * comparison.
 */
const HERS = { gender: 'Female', occupation: 'Teacher', illness: 'Gout', weight: 67 };

/**
 * Leaves out the details that a product doesn't store, for example the weight where no form asks
 * for it.
 */
const but = (own: Partial<typeof HIS>, ...names: string[]) =>
  Object.fromEntries(Object.entries(own).filter(([name]) => !names.includes(name)));

/**
 * What a row has to supply to run a product's own code: the functions for entering, deriving and
 * checking are those of the product, adapted to one signature.
 */
interface Sale<R> {
  product: Product<R>;
  /** A complete proposal: Arvind buys for himself and Sunita, who is his nominee, as far as the product has that. */
  record: Partial<R>;
  /** Enters new names for the couple, as the form with both names does. */
  type(record: R, ...couple: Named[]): void;
  /**
   * Updates the fields that depend on others. It gets the changed record and an untouched copy
   * from before the change, though not every product needs the second one.
   */
  derive(record: R, before: R): void;
  /**
   * Returns an empty string if the record is complete.
   */
  missingScreen(record: R): string;
}

/** Record keys of the products that have a row in the table below. */
const testedProducts = new Set<string>();

/**
 * Prepares a row. The product is registered at once, while the table is built, but the records are
 * created only when the test calls the returned function. The last test thus knows all rows even
 * if one of them fails.
 */
function namedIn<R extends object>({ derive, missingScreen, product, record, type }: Sale<R>) {
  testedProducts.add(product.recordKey);
  return () => {
    // Several rows share constants such as `HEALTH_PROPOSER`, so each works on a deep copy. Fields
    // of the row replace those of the new record as a whole. Nothing is derived here: the row must
    // supply the record as `derive` would leave it, or the derived values would count as changes.
    const before: R = { ...product.newRecord(), ...structuredClone(record) };
    const typed = (...couple: Named[]) => {
      // Each couple starts from the original record, so the second correction doesn't build on the
      // first.
      const now = structuredClone(before);
      type(now, ...couple);
      derive(now, before);
      // Comes last, because nominees can be renamed only once the people they refer to have their
      // new names in the record.
      syncNomineesWithPeople(product, now, before);
      return now;
    };
    // The records are compared as text, so the order of the fields counts too, while fields with
    // the value undefined are ignored.
    return {
      complete: missingScreen(before),
      before: JSON.stringify(before),
      corrected: (...couple: Named[]) => JSON.stringify(typed(...couple)),
    };
  };
}

/** Replaces a couple's names and birth dates by their index, so that records of different couples can be compared. */
function nameless(text: string, couple: readonly Named[]): string {
  // Gives six values for a couple. With Sunita entered first, "Sunita" becomes "#0", just as
  // "Arvind" does in the original record.
  const names = couple.flatMap((one) => Object.values(one) as string[]);
  // The placeholders contain no letters, so a later name can't match inside one that is already in
  // the text.
  return names.reduce((all, name, at) => all.replaceAll(name, `#${at}`), text);
}

/**
 * Returns those details that occur in the text, in their original order. Strings are searched with
 * their quotes, so they must be a whole value. Numbers have no quotes and are found inside longer
 * numbers too, so 93 must not be part of a phone number, for example.
 */
const told = (own: Partial<typeof HIS>, text: string) =>
  Object.values(own).filter((one) => text.includes(JSON.stringify(one)));

/**
 * Builds the two insured people for the health products with the same fields. The product's own
 * function supplies the rest, and whatever it sets for the fields below is overwritten. The height
 * agrees in both units: 5 feet 5 inches are 65 inches, or about 165 cm.
 */
const healthCouple = <M>(newMember: (relation: string) => M) =>
  [ARVIND, SUNITA].map((who, at) => {
    // Index 0 is Arvind and index 1 is Sunita, here and in the other couples. The illness is taken
    // out because it belongs in a list of its own.
    const { illness, ...own } = at ? HERS : HIS;
    // Hides the function `told` inside this callback.
    const told = { nameOfIllness: illness, yearOfDiagnosis: '2020' };
    return {
      ...newMember(at ? 'Spouse' : 'Self'),
      ...{ ...who, gender: own.gender, occupation: own.occupation, weight: own.weight },
      ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
      medicalDetails: { ...newMedicalDetails(), medicalQuestionOne: 'Yes' },
      additionMedicalDetails: [told] as AdditionMedicalDetail[],
    };
  });

/**
 * Arvind is both insured and proposer, so his name and details are in the record twice, and
 * Sunita's name is there again as the nominee's. A correction has to reach all these places.
 */
const HEALTH_PROPOSER = {
  ...{ ...newProposer(), ...ARVIND, gender: HIS.gender, occupation: HIS.occupation },
  ...{ mobileNumber: HIS.mobileNumber, emailId: HIS.emailId, panNumber: HIS.panNumber },
  ...{ proposerAadharNumber: HIS.aadharNumber, validatePan: 'Yes' as const },
  ...{ address1: '14 Lake View Road', pinCode: '411038' },
  ...{ nomineeFirstName: SUNITA.firstName, nomineeLastName: SUNITA.lastName },
  ...{ nomineeDateOfBirth: SUNITA.dateOfBirth, nomineeRelationship: 'Wife' },
};

/**
 * The details that a vehicle record holds about its owner. The row for vehicles expects just
 * these.
 */
const HIS_CONTACT = {
  ...{ mobileNumber: HIS.mobileNumber, emailId: HIS.emailId },
  ...{ panNumber: HIS.panNumber, aadharNumber: HIS.aadharNumber },
};
/**
 * The home products store neither weight nor illness. This constant both fills their records and
 * tells the test what to expect there.
 */
const HIS_AT_HOME = {
  ...{ ...HIS_CONTACT, cKYCNumber: HIS.cKYCNumber },
  ...{ gender: HIS.gender, occupation: HIS.occupation },
};
/**
 * The postal code is a number here, but a string in the health and vehicle records.
 */
const PLACE = { address1: '14 Lake View Road', city: 'Pune', pincode: 411038 };
/**
 * The relation is the same in both directions, so this serves for either of the two as the other's
 * nominee.
 */
const kin = (who: Named, gender: string, occupation: string) => ({
  ...{ ...who, gender, occupation, relation: 'Spouse' },
});
/**
 * Completes a home record through the form's own function, so that it has the structure that later
 * corrections produce. It changes the record that it is given and returns the same object.
 */
const proposedHome = <R extends HomeProposerRecord>(record: R): R => {
  // The two ID numbers aren't among the entries passed to the form function, so they are written
  // to the proposer directly.
  const { aadharNumber, panNumber, ...entries } = HIS_AT_HOME;
  Object.assign(record.proposer, { aadharNumber, panNumber, validatePan: 'Yes' });
  // Each of the two is the other's nominee, so both names occur in two roles. The postal address
  // is the same as that of the home.
  applyHomeProposerEntries(record, {
    proposer: { ...ARVIND, ...entries },
    home: { ...toHomeAddressEntries({}), sameAddress: true },
    spouse: {
      ...{ ...SUNITA, occupation: HERS.occupation },
      nominee: kin(ARVIND, HIS.gender, HIS.occupation),
    },
    nominee: kin(SUNITA, HERS.gender, HERS.occupation),
  });
  return record;
};
/**
 * Enters only the two people's names. The entries for the nominees still have the old ones, so it
 * is left to the product's code and the nominee sync to rename them.
 */
const typeAtHome = (record: HomeProposerRecord, proposer: Named, spouse: Named) => {
  const entries = getHomeProposerEntries(record);
  applyHomeProposerEntries(record, {
    ...entries,
    proposer: { ...entries.proposer, ...proposer },
    spouse: { ...entries.spouse, ...spouse },
  });
};
const RELATIONS = ['Self', 'Spouse'];
/**
 * The home products write the relation in capitals. Each record gets a copy of this object,
 * because `proposedHome` changes what it is given.
 */
const COVERED_SPOUSE = { relationshipWithProposer: 'SPOUSE' as const, sumInsured: 500000 };

/** The nominee isn't Sunita, because this form enters only the owner's name. */
const OWN_CAR = {
  isFinal: true,
  price: { PREMIUM: 4200 },
  vehicleDetails: {
    ...{
      ...newVehicleDetails(),
      isPreviousPolicyHolder: 'false' as const,
      cpaCoverisRequired: 'Yes' as const,
    },
    ...{ engineNumber: 'E1', chassisNumber: 'C1' },
    ...{ carRegisteredCity: PLACE.city, registrationState: 'Maharashtra' },
  },
  proposerDetails: {
    ...{ ...ARVIND, mobileNo: HIS.mobileNumber, emailId: HIS.emailId },
    ...{ panNumber: HIS.panNumber, aadharNumber: HIS.aadharNumber },
    ...{ ResidenceAddressOne: PLACE.address1, ResidencePinCode: '411038' },
    nomineeName: 'Isha Mukherjee',
  },
};
/**
 * Replaces the owner's name and birth date and leaves the other entries as read. A second person
 * is ignored, since a vehicle has one owner.
 */
const typeOwner = (record: MotorRecord, owner: Named) => {
  applyProposerEntries(record, { ...toProposerEntries(record), person: owner });
};
/** Arvind lives where the car is registered. */
const proposedCar = (): MotorRecord => {
  const record = { ...CAR.newRecord(), ...structuredClone(OWN_CAR) };
  // Enters the name that is already there, so that the values pass through the form once. What the
  // form rewrites is then the same before and after the correction.
  typeOwner(record, ARVIND);
  // Must follow the entries, from which it takes the address. Without this call, the derived
  // address could appear only after the correction and would look like an unwanted change.
  updatePermanentAddressIfSame(record);
  return record;
};
/**
 * Stands in for a customer who isn't signed in. It has just this one method, so a call of another
 * one would throw an error.
 */
const CUSTOMER = { getAuthData: () => undefined } as unknown as SellerService;

/**
 * Each person names the other as nominee, including the gender. If the two swap names, the
 * nominees have to swap as well. Illnesses are missing here, and the row for Sampara doesn't
 * expect them.
 */
const ACCIDENT_COUPLE = [ARVIND, SUNITA].map((who, at) => {
  const { gender, occupation, weight } = at ? HERS : HIS;
  const nominee = at ? ARVIND : SUNITA;
  return {
    ...{ ...newInsuredPerson(at ? 'Spouse' : 'Self'), ...who, gender, occupation, weight },
    ...{ nomineeFirstName: nominee.firstName, nomineeLastName: nominee.lastName },
    ...{ nomineeDateOfBirth: nominee.dateOfBirth, nomineeRelationship: 'Spouse' },
    nomineeGender: at ? HIS.gender : HERS.gender,
  };
});
/**
 * Enters new names but takes the nominees from the real nominee form, filled from the record. They
 * keep their old names at this point.
 */
const typeInAccident = (record: AccidentRecord, ...couple: Named[]) => {
  const people = record.insuredDetails.map((one, at) => {
    // The raw value also contains the fields of disabled controls, which the plain value of a form
    // leaves out.
    const nominee = createNomineeForm(one, RELATIONS).getRawValue();
    return { ...one, ...couple[at], nominee };
  });
  enterInAccident(record, people, RELATIONS);
};

/**
 * Used for both Sampara and Repayo. It repeats the details of the first insured person, who is the
 * proposer.
 */
const ACCIDENT_PROPOSER = {
  ...{ ...newAccidentProposer(), ...ARVIND, gender: HIS.gender, occupation: HIS.occupation },
  ...{ mobileNumber: HIS.mobileNumber, emailId: HIS.emailId, panNumber: HIS.panNumber },
  ...{ aadharNumber: HIS.aadharNumber, validatePan: 'Yes' as const },
  address1: '14 Lake View Road',
};

/** Only Arvind is insured, and his nominee isn't Sunita. */
const BORROWER: Borrower = {
  ...{ ...ACCIDENT_COUPLE[0], nomineeFirstName: 'Mohan', nomineeLastName: 'Nair' },
  ...{ nomineeDateOfBirth: '01/02/1975', medicalDetails: { medicalQuestionTwo: 'Yes' } },
  addtionalMedicalInfo: {
    additionMedicalQuestionInfo: [{ ...newIllness(), nameOfIllness: HIS.illness }],
  },
};
/**
 * These travellers have no occupation, so the gender is the only detail of Sunita that the row can
 * expect. Arvind's other details are stored with the proposer.
 */
const TRAVORA_COUPLE = [ARVIND, SUNITA].map((who, at): TravoraTraveller => {
  const nominee = at ? ARVIND : SUNITA;
  return {
    ...{ ...who, gender: (at ? HERS : HIS).gender },
    ...{ relationshipWithProposer: at ? 'Spouse' : 'Self', nomineeRelationship: 'Spouse' },
    ...{ nomineeFirstName: nominee.firstName, nomineeLastName: nominee.lastName },
    nomineeDateOfBirth: nominee.dateOfBirth,
  };
});

const LISTS = { relations: RELATIONS, nomineeRelations: RELATIONS };
/**
 * The travel forms call the gender `sex`, while the record calls it `gender`, so it is copied
 * under the form's name. Without it, the entries would have no value for that field.
 */
const renamed = <T extends Traveller>(travellers: readonly T[], couple: readonly Named[]) =>
  travellers.map((one, at) => ({ ...one, ...couple[at], sex: one.gender }));

const { gender, occupation, mobileNumber, emailId, aadharNumber } = HIS;
/**
 * Serves as the proposer's data and as the expected details in the row for Travora, which has no
 * PAN.
 */
const TRAVORA_BUYER = { gender, occupation, mobileNumber, emailId, aadharNumber };

/**
 * The passport numbers differ in the last digit only, which is enough to notice if the travellers'
 * documents are mixed up.
 */
const HIS_TRIP = { gender, occupation, passportNo: 'N2044171' };
const HER_TRIP = { gender: HERS.gender, occupation: HERS.occupation, passportNo: 'N2044172' };
/**
 * This record spells the birth date `dateofBirth`, so the names are copied one by one. The nominee
 * uses the common spelling and can take the whole person.
 */
const DEVUDUD_COUPLE = [ARVIND, SUNITA].map((who, at): TravellerDetail => ({
  ...{ ...createDefaultTraveller(), ...(at ? HER_TRIP : HIS_TRIP), anyPreExistingDisease: 'Yes' },
  ...{ firstName: who.firstName, lastName: who.lastName, dateofBirth: who.dateOfBirth },
  relationshipWithProposer: at ? 'Spouse' : 'Self',
  nominee: { relationShip: 'Spouse', ...(at ? ARVIND : SUNITA) },
}));

/**
 * Kinfold splits a person into three parts: personal data, answers and illnesses. A correction
 * that replaces the first part must leave the other two with the same person.
 */
const KINFOLD_COUPLE = [ARVIND, SUNITA].map((who, at) => {
  // Renames the weight to the product's own field name while reading it.
  const { gender, illness, occupation, weight: weightInKgs } = at ? HERS : HIS;
  // The blank personal data of a new member, which supply all fields that aren't set below.
  const { insuredInformation: none } = newKinfoldInsured(at ? 'Spouse' : 'Self');
  return {
    insuredInformation: {
      ...{ ...none, ...who, gender, occupation, weightInKgs },
      ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
      ...createWellnessBenefitFields(who.dateOfBirth, true),
    },
    medicalQuestions: { ...newMedicalDetails(), medicalQuestionOne: 'Yes' },
    additionalMedicalQuestions: [{ nameOfIllness: illness }] as AdditionMedicalDetail[],
  };
});

/**
 * These people have no occupation here. Arvind's is still found in the record, because the
 * proposer has it, but Sunita's isn't, so the row expects only her illness.
 */
const NIRVASA_COUPLE = [ARVIND, SUNITA].map((who, at) => ({
  ...{ ...newNirvasaInsured(at ? 'Spouse' : 'Self'), ...who, gender: at ? 'Female' : 'Male' },
  ...{ heightInFeet: 5, heightInInch: 5, height: 165 },
  medicalDetailsData: { medicalQuestionOne: 'Yes' },
  additionMedicalDetails: {
    additionMedicalQuestionInfo: [
      { nameOfIllness: (at ? HERS : HIS).illness },
    ] as AdditionMedicalDetail[],
  },
}));
/** Only Arvind has an occupation that isn't on the list. The product doesn't ask for height and weight. */
const CASH_COUPLE = [
  {
    ...{
      ...createBrevolaInsuredPerson('Self'),
      ...ARVIND,
      gender: HIS.gender,
      planType: 'Gold' as const,
    },
    ...{ occupation: 'Other', otherDescP: HIS.occupation },
  },
  {
    ...{ ...createBrevolaInsuredPerson('Spouse'), ...SUNITA, gender: HERS.gender },
    ...{ occupation: HERS.occupation, otherDescP: '' },
  },
];
/**
 * Takes out three fields that Brevola stores under other names, so that they don't remain under
 * the old ones as well.
 */
const { emailId: email, nomineeDateOfBirth, proposerAadharNumber, ...OF_BUYER } = HEALTH_PROPOSER;
/**
 * The occupation is given as "Other" with a description, exactly as for the insured Arvind. The
 * value "Pilot" is thus found in the description.
 */
const CASH_PROPOSER = {
  ...{ ...OF_BUYER, occupation: 'Other', otherDescP: HIS.occupation },
  ...{ email, nomineeDob: nomineeDateOfBirth, aadharNumber: proposerAadharNumber },
};

/** Olvane has no occupation, illness or ID numbers. Other fields, such as the college, hold these values instead. */
const STUDENT = {
  ...{ strFirstName: ARVIND.firstName, strLastName: ARVIND.lastName },
  ...{ dateOfBirth: ARVIND.dateOfBirth, adult_1Gender: HIS.gender, suminsured: '300000' },
  ...{ strMobileNo: HIS.mobileNumber, strEmail: HIS.emailId },
  ...({ undergoneInvestigation1: 'No', isOMTreatment1: 'No', consultedDoctor1: 'No' } as const),
  ...{ contactAddress1: '14 Lake View Road', contactPincode: '411038', contactCity: 'Pune' },
  ...{ adult_1College_Name: HIS.occupation, olvaneReferenceNumber: HIS.cKYCNumber },
  ...{ fileName: HIS.illness, uploadForm: HIS.aadharNumber },
  ...{ nomineeFirstName: 'Leela', nomineeDob: '01/02/1955', nomineeRelationship: 'MOTHER' },
};

/**
 * Builds the row for products with the common health record. They differ only in the product, the
 * insured people and the health questions.
 */
const healthSale = <R extends HealthPolicyRecord>(
  product: Product<R>,
  couple: R['insuredDetailsData'],
  health: HealthPart<R>,
) => ({
  product,
  record: {
    insuredDetailsData: couple,
    cKYCNumber: HIS.cKYCNumber,
    proposerDetailsData: HEALTH_PROPOSER,
  } as Partial<R>,
  // Writes the names to the insured people only. The proposer is left to `syncProposerWithSelf`
  // and the nominee to the nominee sync, so the comparison fails if either of them misses a copy.
  type: ({ insuredDetailsData: members }: R, ...names: Named[]) =>
    members.forEach((one, at) => Object.assign(one, names[at])),
  derive: syncProposerWithSelf,
  missingScreen: (record: R) => findFirstIncompleteScreen(record, 'insurer-details', health),
});

/** Enters the names and the health answers, which Tamrin's employees give on one page. */
function enterEmployee(record: HealthPolicyModel, ...names: Named[]): void {
  // Rebuilds both people as the form delivers them, with everything that it asks for and not just
  // the names.
  const people = names.map(({ lastName, ...name }, at) => {
    const { gender, occupation, weight } = at ? HERS : HIS;
    // The form delivers measurements as strings, although `HIS` and `HERS` hold the weight as a
    // number.
    const body = { weight: String(weight), heightInFeet: '5', heightInInch: '5' };
    const relationshipWithProposer = at ? 'Spouse' : 'Self';
    return { relationshipWithProposer, ...name, lastName, gender, occupation, ...body };
  });
  // Both people have the same illness question answered with yes, but the entries don't say which
  // illness it is.
  const ill = { answer: 'Yes' as const, who: ['Self', 'Spouse'], amounts: {} };
  const entries = {
    family: ['Self', 'Spouse'],
    people: { Self: people[0], Spouse: people[1] },
    answers: { medicalQuestionOne: ill },
    place: { city: 'Pune', state: 'Maharashtra' },
    panNumber: HIS.panNumber,
  };
  // The earlier people are passed on, because the names of the illnesses are in their data and not
  // in the entries. Without them, those details couldn't survive the correction.
  applyFamilyEntries(record, entries, record.insuredDetailsData);
}

/**
 * Builds the record in the order that the form code needs: the kind of sale first, then the
 * insured people with their illnesses, and only then the entries.
 */
function employeesRecord(): HealthPolicyModel {
  const record = newBankTopUpRecord();
  markAsEmployeeSale(record);
  record.calculatePremiumData.city = 'Pune';
  record.cKYCNumber = HIS.cKYCNumber;
  // A copy, because the constant is shared with other rows and entering the family may change the
  // proposer.
  record.proposerDetailsData = { ...HEALTH_PROPOSER };
  record.insuredDetailsData = healthCouple(newBankTopUpInsured);
  // Enters the original names once, so that the record already has the form that a later entry
  // gives it.
  enterEmployee(record, ARVIND, SUNITA);
  return record;
}

// Each row has a label, the prepared sale and the details of Arvind and Sunita that the record
// must contain. An empty object means that the record holds no details of a second person that
// could be checked.
it.each([
  ['Devazu', namedIn(healthSale(DEVAZU, healthCouple(newDevazuInsured), DEVAZU_HEALTH)), HIS, HERS],
  [
    'VarelTopUp',
    namedIn(healthSale(VAREL_TOPUP, healthCouple(newTopUpInsured), TOP_UP_HEALTH)),
    HIS,
    HERS,
  ],
  [
    'VarelTopUp of banks',
    namedIn(healthSale(BANKS_TOP_UP, healthCouple(newBankTopUpInsured), BANK_HEALTH)),
    HIS,
    HERS,
  ],
  [
    'VarelTopUp of Tamrin',
    namedIn({
      ...healthSale(TAMRIN_TOPUP, [], BANK_HEALTH),
      record: employeesRecord(),
      type: enterEmployee,
    }),
    HIS,
    HERS,
  ],
  [
    'Hemavara',
    namedIn<HomePolicyDetails>({
      product: HEMAVARA,
      record: proposedHome({
        ...newHemavaraRecord(),
        homeProduct: {
          typeOfPolicy: 'Home Building',
          propertyDetails: { ...PLACE, commAddrSame: 'yes' },
          homeContent: null,
          homeShield: {
            ...{ ...newBuildingSection(), buildingSI: 1000000, premium: 900 },
            listPAInsuredDetails: [{ ...COVERED_SPOUSE }],
          },
        },
      }),
      type: typeAtHome,
      derive: syncProposerAddressWithHome,
      missingScreen: (record) => missingInHemavara(record, CUSTOMER),
    }),
    HIS_AT_HOME,
    { occupation: HERS.occupation },
  ],
  [
    'Domvela',
    namedIn({
      product: DOMVELA,
      record: proposedHome({
        ...newDomvelaRecord(),
        homeProduct: {
          typeOfPolicy: 'Home Content',
          propertyDetails: { ...PLACE, commAddrSame: 'Yes' },
          homeShield: null,
          homeContent: {
            ...{
              ...newDomvelaRecord().homeProduct.homeContent!,
              contentsValue: 100000,
              premium: 900,
            },
            listPACoverEmployees: [{ ...COVERED_SPOUSE }],
          },
        },
      }),
      type: typeAtHome,
      derive: syncProposerAddressWithHome,
      missingScreen: (record) => missingInDomvela(record, CUSTOMER),
    }),
    HIS_AT_HOME,
    { occupation: HERS.occupation },
  ],
  [
    'Cars and two-wheelers',
    namedIn({
      product: CAR,
      record: proposedCar(),
      type: typeOwner,
      derive: updatePermanentAddressIfSame,
      missingScreen: missingInMotor,
    }),
    HIS_CONTACT,
    {},
  ],
  [
    'Sampara',
    namedIn({
      product: SAMPARA,
      record: {
        insuredDetails: ACCIDENT_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposerDetails: ACCIDENT_PROPOSER,
      },
      type: typeInAccident,
      derive: deriveAccident,
      missingScreen: (record) => findIncompleteDetailsScreen(record),
    }),
    but(HIS, 'illness'),
    but(HERS, 'illness'),
  ],
  [
    'Repayo',
    namedIn<Repayo>({
      product: REPAYO,
      record: {
        insuredDetails: [BORROWER],
        cKYCNumber: HIS.cKYCNumber,
        proposerDetails: ACCIDENT_PROPOSER,
      },
      type: typeInAccident,
      derive: deriveAccident,
      // The check asks for the seller's flags. An empty object stands for a seller without any.
      missingScreen: (record) =>
        missingOfBorrower(record, { getSellerFlags: () => ({}) } as unknown as SellerService),
    }),
    HIS,
    {},
  ],
  [
    'Travora',
    namedIn({
      product: TRAVORA,
      record: {
        product: { ...TRAVORA.newRecord().product, noofInsureds: 2 },
        TravellerDetails: TRAVORA_COUPLE,
        proposerDetails: { ...ARVIND, ...TRAVORA_BUYER, address1: '14 Lake View Road' },
      },
      // Reads the travellers as form entries, changes their names and enters the whole list again.
      // A field that gets lost on the way in either direction is therefore missing in the
      // comparison.
      type: (record, ...couple) =>
        enterInTravora(record, renamed(travellersInTravora(record), couple), LISTS),
      derive: deriveTravora,
      missingScreen: missingInTravora,
    }),
    TRAVORA_BUYER,
    { gender: HERS.gender },
  ],
  [
    'Devudud',
    namedIn({
      product: DEVUDUD,
      record: {
        product: { ...DEVUDUD.newRecord().product, noOfTraveller: 2 },
        travellerDetails: DEVUDUD_COUPLE,
        proposer: {
          ...{ ...DEVUDUD.newRecord().proposer, ...HIS_TRIP, mobileNumber, email: emailId },
          ...{ firstName: ARVIND.firstName, lastName: ARVIND.lastName },
          ...{ dateofBirth: ARVIND.dateOfBirth, addressLine1: '14 Lake View Road', city: 'Pune' },
        },
      },
      type: (record, ...couple) =>
        enterInDevudud(record, renamed(travellersInDevudud(record), couple), LISTS),
      derive: deriveDevudud,
      missingScreen: missingInDevudud,
    }),
    { ...HIS_TRIP, mobileNumber, emailId },
    HER_TRIP,
  ],
  [
    'Kinfold',
    namedIn({
      product: KINFOLD,
      record: {
        insuredDetails: KINFOLD_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposer: { mobile: HIS.mobileNumber, email: HIS.emailId },
        proposerInfo: {
          ...{ ...KINFOLD.newRecord().proposerInfo, ...ARVIND, gender: HIS.gender },
          ...{ occupation: HIS.occupation, aadharNumber: HIS.aadharNumber },
          ...{ panNumber: HIS.panNumber, validatePan: 'Yes' },
        },
        contactDetails: {
          ...{ addressOne: '14 Lake View Road', pincode: '411038', city: '', state: '' },
          ...{ mobileNumber: HIS.mobileNumber, emailId: HIS.emailId },
        },
        generalDetails: {
          ...{ nomineeFirstname: SUNITA.firstName, nomineeLastname: SUNITA.lastName },
          ...{ nomineeDob: SUNITA.dateOfBirth, nomineeRelationship: 'SPOUSE' },
        },
      },
      type: (record, ...couple) => {
        // The first form covers more than the members, so its other entries are read from the
        // record and handed back unchanged.
        const entries = readFirstFormEntries(record);
        const members = entries.members.map((one, at) => ({ ...one, ...couple[at] }));
        // The current members are passed along with the new entries, since answers and illnesses
        // aren't replaced by the names.
        applyFirstFormEntries(record, { ...entries, members }, record.insuredDetails);
      },
      derive: deriveKinfold,
      missingScreen: missingKinfoldScreen,
    }),
    HIS,
    HERS,
  ],
  [
    'Nirvasa',
    namedIn({
      product: NIRVASA,
      record: {
        insuredDetails: NIRVASA_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposerDetails: HEALTH_PROPOSER,
      },
      // The members are copied with their new names rather than changed in place, so the function
      // can still compare them with those in the record.
      type: (record, ...couple) =>
        enterInNirvasa(
          record,
          record.insuredDetails.map((one, at) => ({ ...one, ...couple[at] })),
        ),
      derive: deriveNirvasa,
      missingScreen: (record) => missingNirvasaScreen(record, true),
    }),
    but(HIS, 'weight'), // the product doesn't ask for the weight
    { illness: HERS.illness },
  ],
  [
    'Brevola',
    namedIn({
      product: BREVOLA,
      record: {
        insuredDetails: CASH_COUPLE,
        cKYCNumber: HIS.cKYCNumber,
        proposerDetails: CASH_PROPOSER,
      },
      // Goes through the product's own list of insured people, because the form enters these and
      // not the raw details of the record.
      type: (record, ...couple) =>
        enterInBrevola(
          record,
          getInsuredPeople(record).map((one, at) => ({ ...one, ...couple[at] })),
        ),
      derive: deriveBrevola,
      missingScreen: missingInBrevola,
    }),
    but(HIS, 'illness', 'weight'),
    but(HERS, 'illness', 'weight'),
  ],
  [
    'Olvane',
    namedIn({
      product: OLVANE,
      record: STUDENT,
      // Only the first person is used, as a student buys for nobody else. The nominee has a name
      // that doesn't belong to the couple and must stay as it is.
      type: (record, student) => {
        const known = readStudentEntries(record);
        applyStudentEntries(record, { ...known, student: { ...known.student, ...student } });
      },
      // The test derives nothing for this product, so the entries alone must leave the record
      // consistent.
      derive: () => undefined,
      missingScreen: missingOfStudent,
    }),
    but(HIS, 'panNumber', 'weight'),
    {},
  ],
  ['Tessel', namedIn(healthSale(THP, healthCouple(newTesselInsured), TESSEL_HEALTH)), HIS, HERS],
])('%s: people keep all other details when their names are replaced', (_, sale, his, hers) => {
  const { before, complete, corrected } = sale();
  // An incomplete record could lack just the fields that a correction damages, so it must pass the
  // product's own check first.
  expect(complete).toBe('');
  // Makes sure that the details are in the record at all. The comparison below would also succeed
  // if a detail were missing from the start.
  expect([told(his, before), told(hers, before)]).toEqual([his, hers].map(Object.values));

  // The first couple has names that are new to the record. The second one swaps the two people's
  // names, which reveals code that finds people by name: it would give Arvind's weight or illness
  // to the wrong person.
  for (const couple of [
    [RAJU, MINI],
    [SUNITA, ARVIND],
  ]) {
    // Both texts have the same placeholders at the same places only if each name was replaced
    // everywhere and nothing else has changed.
    expect(nameless(corrected(...couple), couple)).toBe(nameless(before, [ARVIND, SUNITA]));
  }
});

// A new product in the exported list fails here until it gets a row above or is named as an
// exception.
it('has a row for each product, except those that share the forms and rules of another one', () => {
  const { DEVAZU_TAMRIN, TWO_WHEELER } = PRODUCTS;
  // Products are told apart by their record key, which `namedIn` noted while the table was built.
  const untested = Object.values(PRODUCTS).filter(
    ({ recordKey }) => !testedProducts.has(recordKey),
  );
  // Both lists are sorted, because the order of the exports has no meaning here. An exception that
  // gets a row of its own must be removed from this list.
  expect(untested.map(({ recordKey }) => recordKey).sort()).toEqual(
    [DEVAZU_TAMRIN, TWO_WHEELER].map(({ recordKey }) => recordKey).sort(),
  );
});
