/*
 * Builds Hemavara quotes at a chosen point of a sale, for demonstration and for tests.
 * `sampleHemavara` puts together a record with the fields of the states passed so far, lays the
 * caller's changes over it, and sends it through the same `price` function that the routes use.
 * The result is therefore a saved quote that has met the pricing checks. `finish` then takes the
 * quote on to the requested state.
 */
import { Json } from './core';
import { price, savedRecord } from './hemavara';
import { HemavaraRecord } from './hemavara-record';
import { stateOf } from './places';
import {
  ARVIND,
  authOf,
  emailOf,
  ENDING,
  finish,
  overlay,
  passedOn,
  PEOPLE,
  Person,
} from './samples';
import { Quote } from './store';

/** How far a sale has come. Each state holds all that those above it hold. */
export const HEMAVARA_STATES = [
  'quoted', // what is insured, and contact details
  'property', // where it is
  'proposer', // complete: the summary opens next
  ...ENDING,
] as const;

/**
 * Derived from the array, so a state added there is accepted here as well. The order of the array
 * matters, because `passedOn` works from it.
 */
export type HemavaraState = (typeof HEMAVARA_STATES)[number];

/** A quote of this state. `changes` are laid over the record before it is priced. */
export function sampleHemavara(
  state: HemavaraState,
  changes: Json = {},
  loginId = 'agent',
  person = ARVIND,
): Quote<HemavaraRecord> {
  // `passed` tells `sampleRecord` which groups of fields to include for this state.
  const passed = passedOn(HEMAVARA_STATES, state);
  // The changes go in before `typeOfPolicy` is read, so a caller can switch the type and get
  // matching sections.
  const record = overlay(sampleRecord(person, loginId, passed), changes) as HemavaraRecord;
  const { typeOfPolicy } = record.homeProduct;
  // `sampleRecord` fills in both sections whatever the type. The one that isn't insured is cleared
  // here.
  if (typeOfPolicy === 'Home Building') record.homeProduct.homeContent = null;
  if (typeOfPolicy === 'Home Content') record.homeProduct.homeShield = null;
  if (typeOfPolicy === 'Both') {
    Object.assign(record.homeProduct, { isCombo: true });
    // The `!` relies on the changes leaving `homeShield` in place: with 'Both' and a null
    // building, `Object.assign` would throw a TypeError.
    Object.assign(record.homeProduct.homeShield!, { twentyPersentageOfSI: 'yes' });
  }
  // A change that breaks a pricing rule makes this throw a `Refusal`. A `quoteId` among the
  // changes must belong to a quote that can be found.
  const quote = price(record);
  // This has to follow `price`, which creates the quote that is finished here.
  finish(quote, authOf(loginId), state);
  return quote;
}

/** What a test needs to open a screen by itself. */
export function hemavaraForTest(quote: Quote<HemavaraRecord>) {
  // The login is that of the quote's own agent, which matters because `price` checks the sender
  // against the saved quote.
  return { quoteId: quote.id, record: savedRecord(quote), auth: authOf(quote.agentId) };
}

/**
 * Pricing needs only the type, the sections, the user and the login, so those are there from the
 * first state. Address and proposer details are spread in once their state is passed; spreading
 * `false` adds nothing. The user type isn't among the three with the lower limit, so the cost of
 * 2500 has to reach 2000, and does.
 */
function sampleRecord(person: Person, loginId: string, passed: (state: HemavaraState) => boolean) {
  const auth = authOf(loginId);
  const { firstName, lastName, gender, dateOfBirth, mobileNumber, city } = person;
  // Shared by the property and the proposer, so both addresses agree.
  const home = { area: 'Kothrud', city, district: city, state: stateOf(city), pincode: 411038 };
  return {
    otpVerified: false,
    referalStatus: 'STP',
    isOfflinePaymentDone: 'No',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    offlineConsent: 'No',
    offline: 'No',
    isdirectCustomer: 'Yes',
    isLoanApplicable: false,
    isZozezaLoanApplicable: false,
    submitproposaltoOperations: 'No',
    receiptCheck: 'No',
    eKYCVerified: 'No',
    usertype: 'ravododUser',
    process: 'ProposerCommunicationDetails',
    auth,
    homeProduct: {
      typeOfPolicy: 'Home Building',
      agentId: auth.agentId,
      product: 'Hemavara',
      isCombo: false,
      propertyDetails: {
        commAddrSame: 'yes',
        ...(passed('property') && {
          address1: '14 Lake View Road',
          floorNumber: 2,
          ...home,
        }),
      },
      homeShield: {
        planName: 'HV01FHM',
        sqftAreaBuilt: 1000,
        costOfConstruction: 2500,
        buildingSquareMtr: '92.9023',
        costOfConstructionPerSquareMtr: '26910.0000',
        buildingSI: 2500000,
        compoundwallSI: 0,
        totalSI: 2500000,
        periodOfInsurance: 1,
        buildingAge: '0-10',
        coverTerrorismRisk: 'Yes',
        esclationBenefits: 'No',
        lossOfRent: 'no',
        alternateAccommodation: 'no',
        hypothecatedBankFinance: 'No',
        builtByConcrete: 'yes',
        floor: 'Concrete',
        roof: 'Concrete',
        wall: 'Concrete',
        paCoverInsured: 'no',
        proposerOwnerSame: 'Yes',
        twentyPersentageOfSI: 'no',
        paRelationShipSelf: false,
        paRelationShipSpouse: false,
      },
      homeContent: {
        planName: 'HV01FDP',
        periodOfInsurance: 1,
        contents: 'yes',
        contentsValue: 400000,
        appliances: 'yes',
        appliancesValue: 150000,
        externalEquipments: 'no',
        externalEquipmentsValue: 0,
        mobileEquipments: 'no',
        jewelleryValuables: 'no',
        paintingValuables: 'No',
        baggage: 'no',
        paCoverEmployees: 'no',
        perItemLimit: 'no',
        proposerOwnerSame: 'Yes',
        paRelationShipSelf: false,
        paRelationShipSpouse: false,
      },
    },
    proposer: {
      proposerNomineeSame: 'No',
      validatePan: 'No',
      form60: 'No',
      form49: 'No',
      firstName,
      mobileNumber,
      email: emailOf(person),
      ...(passed('proposer') && {
        lastName,
        gender,
        dateofBirth: dateOfBirth,
        occupation: 'Engineer',
        panNumber: 'ABCPM4321K',
        validatePan: 'Yes',
        addressLine1: '14 Lake View Road',
        ...home,
        nomineFirstName: 'Sunita',
        nomineLastName: lastName,
        nomineeDOB: '02/11/1981',
        nomineeGender: 'Female',
        nomineeOccupation: 'Teacher',
        nomineeRelationShipWithProposer: 'SPOUSE',
      }),
    },
  };
}

/** 12 quotes, in turn from every stage. */
export function addHemavaraQuotes(): void {
  // Steps through the states three at a time and wraps round at the end of the list: person 0 gets
  // 'quoted', person 1 the state at index 3.
  PEOPLE.slice(0, 12).forEach((person, index, people) => {
    const state = HEMAVARA_STATES[(index * 3) % HEMAVARA_STATES.length];
    const quote = sampleHemavara(state, {}, 'agent', person);
    // Spreads the quotes over time, 17 hours apart. With 12 people the first is 204 hours old and
    // the last 17. The date is set afterwards because `sampleHemavara` doesn't take one.
    quote.createdOn = new Date(Date.now() - (people.length - index) * 17 * 3600 * 1000);
  });
}
