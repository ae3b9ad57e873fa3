/*
 * Checks how a saved Devazu quote travels from the back end's reply into the policy record. The
 * first step reads the reply through the real service with a test HTTP back end and gives parts in
 * the record's own format. The second applies those parts to a record, where known values,
 * defaults for the top-up and the wellness benefit matter. The last tests add changes by another
 * user, which are merged with what is open here.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { mergeChanges } from '../../common/saved-quote/merge';
import { SALE_RULES } from '../../common/saved-quote/sale-rules';
import { SharedQuote } from '../../common/saved-quote/shared-quote';
import { SellerService } from '../../common/session/seller.service';
import { listChosenCoverTexts } from '../shared/covers';
import { newMedicalDetails } from '../shared/health.model';
import { applySavedQuote, applySavedDirectCustomerQuote } from '../shared/saved-quote-replies';
import { WELLNESS } from '../shared/wellness';
import { DEVAZU_HEALTH } from './devazu-questions';
import {
  DevazuInsured,
  DevazuPolicyModel,
  newDevazuInsured,
  newDevazuRecord,
} from './devazu.model';
import { DEVAZU } from './devazu.product';
import { SavedQuoteReply } from './devazu-replies';
import { DevazuService } from './devazu.service';
import { SELLERS_EDITION } from './sellers-edition';

const illness = {
  nameOfIllness: 'Asthma',
  monthOfDiagnosis: '5',
  yearOfDiagnosis: '2020',
  medicationDetail: '',
  treatmentOutCome: '',
};

/**
 * Returns the agent unchanged. The cast is needed because the stub has just this one method.
 */
const SELLER = { getSellingAgent: (agent: object) => agent } as SellerService;
/**
 * Has no nominee's address, so the rows that compare the two addresses add one.
 */
const HOME = { address1: 'Hill Road 9', address2: '', pinCode: '411038' };

/**
 * Builds a reply in the back end's format from a new record. People are in insuredDetailsList, the
 * proposer in proposerDetails, the end date in policyEndDate, and illnesses are wrapped in an
 * extra object. The first person has nulls, the second an illness. The argument changes fields of
 * calculatePremiumData only; tests that need other changes spread the result.
 */
function reply(change: object = {}) {
  const { calculatePremiumData, proposerDetailsData, ...record } = newDevazuRecord();
  return {
    ...record,
    calculatePremiumData: { ...calculatePremiumData, policyEndDate: '31/12/2026', ...change },
    insuredDetailsList: [
      { ...newDevazuInsured('Self'), isChecked: null, additionMedicalDetails: null },
      {
        ...newDevazuInsured('Spouse'),
        additionMedicalDetails: { additionMedicalQuestionInfo: [illness] },
      },
    ],
    proposerDetails: proposerDetailsData,
    quoteDetails: { finalPremium: 500.5, quoteId: 'Q1', referralStatus: 'STP' },
  };
}

/**
 * Kept as a whole calculatePremiumData, because spreading it over a reply replaces that object
 * entirely.
 */
const { calculatePremiumData } = reply({ vtuSumInsured: '1000000' });
const SUM_TOLD = { calculatePremiumData };

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), DevazuService],
  });
});

/**
 * Sends the request for quote Q1 and answers it with the given reply. The outcome is either the
 * quote that was read or a refusal.
 */
const read = (savedQuote: object) =>
  answered(TestBed.inject(DevazuService).retrievequotedetails('Q1'), savedQuote);

/**
 * For tests that expect a readable reply. A refusal throws, so it can't pass for a quote with
 * missing fields.
 */
function parts(from: object) {
  const outcome = read(from);
  if (!outcome.ok) throw new Error('refused');
  return outcome.value.parts;
}

describe('a saved Devazu quote', () => {
  // The back end's formats vary, and the record has one for each field. The term '0' becomes '1'
  // and the number 2 becomes '2'. 'Y' turns into 'on' for some covers but into 'Yes' for
  // consumables. The last row changes nothing and shows that policyEndDate is read as
  // policyExpiryDate.
  it.each([
    [{ installmentTerm: '0' }, { installmentTerm: '1' }],
    [{ installmentTerm: 2 }, { installmentTerm: '2' }],
    [{ hospitalCashbenefitOpted: 'Y' }, { hospitalCashbenefitOpted: 'on' }],
    [{ opttopupOpted: 'N' }, { opttopupOpted: 'off' }],
    [{ opttopupOpted: 'on' }, { opttopupOpted: 'on' }],
    [{ internationalTreatmentOpted: 'Y' }, { internationalTreatmentOpted: 'on' }],
    [{ consumableItemsCoverageOpted: 'Y' }, { consumableItemsCoverageOpted: 'Yes' }],
    [{ noOfAdults: '2' }, { noOfAdults: 2 }],
    [{}, { policyExpiryDate: '31/12/2026', version: 'V2' }],
  ])('reads %j as %j', (returned, expected) => {
    expect(parts(reply(returned)).calculatePremiumData).toMatchObject(expected);
  });

  it('gives the wellness benefit to the first two adults if the reply has it only for the policy', () => {
    const replyWithBenefit = reply({ isHealthNWellnessBenefitCoverageSelected: 'Yes' });
    // Runs the whole path for one list of people: read the reply, apply it to a new record, then
    // update the fields that depend on the people.
    const people = (list = replyWithBenefit.insuredDetailsList) => {
      const record = newDevazuRecord();
      const quote = parts({ ...replyWithBenefit, insuredDetailsList: list });
      SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts: quote }, SELLER);
      // The clone has the same values but doesn't change along with the record that is being
      // updated.
      SELLERS_EDITION.updateFieldsFromPeople(record, structuredClone(record));
      expect(listChosenCoverTexts([WELLNESS], record)).toHaveLength(1); // the benefit is always chosen
      return record.insuredDetailsData.map((one) => one.isHealthNWellnessBenefitCoverageSelected);
    };
    // Neither person has a name or the benefit yet, so both adults get it.
    expect(people()).toEqual(['Yes', 'Yes']);
    const [self, spouse] = replyWithBenefit.insuredDetailsList;
    const spouseWithBenefit = {
      ...spouse,
      isHealthNWellnessBenefitCoverageSelected: 'Yes' as const,
    };
    // The reply already has the benefit for the spouse, so that choice stands and the first person
    // isn't given it too.
    expect(people([self, spouseWithBenefit])).toEqual(['No', 'Yes']);
    expect(people([{ ...self, firstName: 'Arvind' }, spouse])).toEqual(['No', 'No']); // a person with a name has answered "No"
  });

  it('reads a single illness that is not in a list', () => {
    const savedQuote = reply();
    // The same wrapper as in the other replies, but with the illness itself where they have a
    // list. The reader must still return a list of one.
    const additionMedicalDetails = { additionMedicalQuestionInfo: illness };
    const people = [{ ...savedQuote.insuredDetailsList[0], additionMedicalDetails }];
    expect(parts({ ...savedQuote, insuredDetailsList: people }).insuredDetailsData).toMatchObject([
      { additionMedicalDetails: [{ nameOfIllness: 'Asthma' }] },
    ]);
  });

  it('keeps values from the price reply that the saved quote omits', () => {
    const record = newDevazuRecord();
    // The same id as in the reply makes this a known quote, whose values may fill the gaps.
    record.quoteId = 'Q1';
    record.calculatePremiumData.policyStartDate = '27/12/2026';
    const quoteDetails = { finalPremium: 500.5, quoteId: 'Q1', referralStatus: null };
    const outcome = read({ ...reply({ policyStartDate: null }), quoteDetails });
    if (outcome.ok) applySavedQuote(record, outcome.value, SELLER);
    // The status and start date are null in the reply and stay as the record had them, while the
    // end date comes from the reply.
    expect(record).toMatchObject({
      referralStatus: 'STP',
      calculatePremiumData: { policyStartDate: '27/12/2026', policyExpiryDate: '31/12/2026' },
    });
  });

  it('keeps known values that the reply omits, and leaves them undefined in another quote', () => {
    const ill = { ...newMedicalDetails(), medicalQuestionTwo: 'Yes' };
    const covers = { hospitalCashbenefitOpted: 'on', periodOfInsurance: '3', installmentTerm: '4' };
    // Gives the same known values to a record with the chosen id and applies the same sparse
    // reply, so that differing results can only come from the id.
    const recordAfterReply = (quoteId: string) => {
      const record = { ...newDevazuRecord(), quoteId, offlineConsent: 'Yes' as const };
      Object.assign(record.calculatePremiumData, covers);
      record.proposerDetailsData.addressCheck = true;
      const self = { ...newDevazuInsured('Self'), firstName: 'Arvind', medicalDetails: ill };
      record.insuredDetailsData = [{ ...self, additionMedicalDetails: [illness] }];
      const outcome = read({
        calculatePremiumData: { sumInsured: '500000' },
        insuredDetailsList: [{ relationshipWithProposer: 'Self', firstName: 'Arvind' }],
        proposerDetails: HOME,
        quoteDetails: { finalPremium: 500.5, quoteId: 'Q1' },
      });
      if (outcome.ok) applySavedQuote(record, outcome.value, SELLER);
      return record;
    };
    // In the same quote, the reply adds the sum insured and removes nothing. addressCheck also
    // stays, as the reply has no nominee's address to compare.
    expect(recordAfterReply('Q1')).toMatchObject({
      offlineConsent: 'Yes',
      calculatePremiumData: { ...covers, sumInsured: '500000' },
      proposerDetailsData: { addressCheck: true },
      insuredDetailsData: [{ medicalDetails: ill, additionMedicalDetails: [illness] }],
    });
    // In another quote, the old covers and medical answers must not leak into the result.
    const { calculatePremiumData: price, insuredDetailsData } = recordAfterReply('');
    expect(price).toMatchObject({ periodOfInsurance: '1', installmentTerm: '1' }); // the defaults with which a bank's link was priced
    expect(price).not.toHaveProperty('hospitalCashbenefitOpted');
    expect(insuredDetailsData[0].medicalDetails).toBeUndefined();
  });

  it('unwraps the illnesses, and adds the price of the top-up', () => {
    const { quoteDetails, ...saved } = reply();
    const { insuredDetailsData, premiumQuoteDetails, ...record } = parts({
      ...saved,
      isVTUOpted: 'Yes',
      declarations: undefined,
      quoteDetails: { ...quoteDetails, vtuSumInsuredPremiums: { 1000000: 99.125 } },
      ...{ userType: '', isdirectCustomer: null }, // as for a direct customer
    });
    // The null of the first person becomes undefined, and the second person's illnesses lose their
    // wrapper.
    expect(insuredDetailsData?.map((one) => one.additionMedicalDetails)).toEqual([
      undefined,
      [illness],
    ]);
    expect(insuredDetailsData?.map((one) => one.isChecked)).toEqual([true, true]);
    // 500.5 for the policy plus 99.125 for the top-up is 599.625, rounded to 599.63.
    expect(premiumQuoteDetails?.[0].finalPremium).toBe(599.63);
    expect(record).toMatchObject({ quoteId: 'Q1', offline: 'No' });
    // These keys must be absent, not just undefined, because an undefined value could still
    // overwrite a known one when objects are spread.
    expect(record).not.toHaveProperty('declarations');
    expect(record).not.toHaveProperty('autoRenewal');
    expect(record).not.toHaveProperty('isdirectCustomer');
  });

  // Each row replaces top-level fields of the reply. Values change to the record's types, so a
  // mobile number becomes text and a weight a number, and nulls are dropped. Pin codes are
  // compared regardless of type: 411038 as a number equals '411038'. For heights, missing inches
  // are derived from the centimetres: 175 / 2.54 is about 69 inches, or 5 feet 9. Without
  // centimetres, they are 0.
  it.each<[Partial<Record<keyof SavedQuoteReply, unknown>>, object]>([
    [
      { existingInsurerData: [{ insurerName: 'Old' }] },
      { existingInsurerData: [{ insurerName: 'Old' }] },
    ],
    [{ existingInsurerData: undefined }, { existingInsurerData: [] }], // nobody switches from another insurer
    [
      { campaignCode: 'ABZ1', isdirectCustomer: 'No' },
      { campaignCode: 'ABZ1', isdirectCustomer: 'No' },
    ],
    [
      { userType: 'ostrelUser', isdirectCustomer: null },
      { isdirectCustomer: 'No', campaignCode: 'ABZ1' },
    ],
    [
      { isPortablePolicy: 'Yes', isLoanApplicable: false, spName: 'Asha Menon' },
      { isPortablePolicy: 'Yes', isLoanApplicable: false, spName: 'Asha Menon' },
    ],
    [
      { isPaymentDone: 'YES', declarations: 'Y', offline: 'N' },
      { isPaymentDone: 'Yes', declarations: 'Yes', offline: 'No' },
    ],
    [
      { proposerDetails: { mobileNumber: 9822014321, middleName: null } },
      { proposerDetailsData: { mobileNumber: '9822014321' } },
    ],
    [
      { proposerDetails: { ...HOME, nomineeAddress1: 'Hill Road 9', nomineePincode: 411038 } },
      { proposerDetailsData: { addressCheck: true } }, // the nominee has the same address
    ],
    [
      { proposerDetails: { ...HOME, nomineeAddress1: 'Lake View 14', nomineePincode: '411038' } },
      { proposerDetailsData: { addressCheck: false } },
    ],
    [
      {
        insuredDetailsList: [
          { heightInFeet: '5', heightInInch: '0', height: '152', weight: '61', bmi: 26 },
          { heightInFeet: 5 },
          { heightInFeet: 5, height: 175 },
        ],
      },
      {
        insuredDetailsData: [
          { heightInFeet: 5, heightInInch: 0, height: 152, weight: 61, bmi: '26' },
          { heightInFeet: 5, heightInInch: 0 },
          { heightInFeet: 5, heightInInch: 9 },
        ],
      },
    ],
  ])('reads the fields %j as %j', (returned, expected) => {
    expect(parts({ ...reply(), ...returned })).toMatchObject(expected);
  });

  // Zeros and empty texts mean here that the question is still open. The fields are left out, so
  // that the form doesn't show 0 as an answer.
  it('has no measurements for a person who was not asked yet', () => {
    const insuredDetailsList = [{ heightInFeet: 0, heightInInch: 0, height: '0', weight: '' }];
    const [person] = parts({ ...reply(), insuredDetailsList }).insuredDetailsData!;
    for (const name of ['heightInFeet', 'heightInInch', 'height', 'weight'])
      expect(person).not.toHaveProperty(name);
  });

  // An empty list of insurers is ambiguous if the first person switches or hasn't said. The field
  // is then left out instead of stating that there is no previous insurer.
  it.each([{ isInsuredOptingForPortability: 'Yes' }, {}])(
    'leaves the previous insurer unknown if the first person has %j',
    (first) => {
      const savedQuote = { ...reply(), existingInsurerData: [], insuredDetailsList: [first] };
      expect(parts(savedQuote)).not.toHaveProperty('existingInsurerData');
    },
  );

  // Decides whether the top-up was chosen and so whether its price counts. An explicit answer
  // decides. Without one, a sum insured for the top-up counts as a "Yes", and the premium is 500.5
  // + 99.125, rounded to 599.63. A top-up price on its own leaves the answer undefined and the
  // premium at 500.5.
  it.each([
    [{ isVTUOpted: 'Yes' }, { isVTUOpted: 'Yes' }, 599.63],
    [{ isVTUOpted: 'No' }, { isVTUOpted: 'No' }, 500.5],
    [SUM_TOLD, { isVTUOpted: 'Yes' }, 599.63], // the sum insured shows that it was chosen
    [{}, {}, 500.5], // the price alone is only an offer
    [{ quoteDetails: reply().quoteDetails }, {}, 500.5],
  ])(
    'with %j, has the top-up as %j and the premium %d',
    (replyFields, { isVTUOpted }: { isVTUOpted?: string }, premium) => {
      const quoteDetails = { ...reply().quoteDetails, vtuSumInsuredPremiums: { 1000000: 99.125 } };
      // The row's fields are spread last, so they win over both the removed answer and the quote
      // details with a top-up price.
      const quote = parts({ ...reply(), isVTUOpted: undefined, quoteDetails, ...replyFields });
      expect(quote.isVTUOpted).toBe(isVTUOpted);
      expect(quote.premiumQuoteDetails![0].finalPremium).toBe(premium);
    },
  );

  // Feet and inches are added only if they convert back to the same centimetres. For 163, 64
  // inches are 162.56, which rounds to 163, so it becomes 5 feet 4. For 164, 64 inches give 163
  // and 65 give 165, so no whole number of inches fits.
  it.each([
    ['sellers', applySavedQuote, { heightInFeet: 5, heightInInch: 4 }],
    ['customers', applySavedDirectCustomerQuote, {}], // customers' heights aren't converted
  ])(
    'has heights in centimetres, to which the edition for %s adds feet if it needs them',
    (_, applyQuote, feet) => {
      const people = (...heights: number[]) =>
        heights.map((height) => ({ relationshipWithProposer: 'Son', height }) as DevazuInsured);
      const record = newDevazuRecord();
      record.insuredDetailsData = people(152, 175);
      // This person is second in the record, but the same height comes first in the quote. The
      // customers' edition doesn't convert, so the expected 5 feet 9 must be found by height and
      // not by position.
      Object.assign(record.insuredDetailsData[1], { heightInFeet: 5, heightInInch: 9 });
      const quote = { ...parts(reply()), insuredDetailsData: people(175, 163, 164) };
      applyQuote(record, { agent: {}, parts: quote }, SELLER);
      expect(record.insuredDetailsData).toEqual([
        { ...people(175)[0], heightInFeet: 5, heightInInch: 9 }, // as the record has it
        { ...people(163)[0], ...feet },
        ...people(164), // not a whole number of inches
      ]);
    },
  );

  it('keeps known answers of the same quote that the reply omits', () => {
    const record = { ...newDevazuRecord(), quoteId: 'Q1' };
    const self = { ...newDevazuInsured('Self'), vtuMedicalQuestionOne: 'Yes' as const };
    record.insuredDetailsData = [self, newDevazuInsured('Spouse')];
    self.isInsuredOptingForPortability = 'Yes';
    const insuredDetailsList = [
      { relationshipWithProposer: 'Self' },
      { relationshipWithProposer: 'Spouse', vtuMedicalQuestionOne: 'Yes' },
    ];
    // Both calls below work on the same record, so the second starts from what the first has left
    // there.
    const answersAfterQuote = (quoteId: string) => {
      const quoteDetails = { ...reply().quoteDetails, quoteId };
      const quote = parts({ ...reply(), insuredDetailsList, quoteDetails });
      SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts: quote }, SELLER);
      const [first, second] = record.insuredDetailsData;
      const isSwitching = first.isInsuredOptingForPortability;
      return [isSwitching, first.vtuMedicalQuestionOne, second.vtuMedicalQuestionOne];
    };
    // The reply has no answers for the first person, so those of the record stay. The spouse's
    // "Yes" comes from the reply.
    expect(answersAfterQuote('Q1')).toEqual(['Yes', 'Yes', 'Yes']);
    // With another id, the first person's old answers are gone. The top-up's question gets the
    // default "No" because the top-up isn't chosen, and the spouse's answer again comes from the
    // reply.
    expect(answersAfterQuote('Q2')).toEqual([undefined, 'No', 'Yes']);
  });

  // The saved quote has the top-up in each case. The answers count as known only if this browser
  // has the same quote and already had the top-up. Otherwise a "No" in the record is merely a
  // default that nobody has given, and the medical questions must be asked.
  it.each([
    ['another browser', 'Q2', 'No', 'medical-questions'],
    ['this browser, which had no top-up', 'Q1', 'No', 'medical-questions'],
    ['this browser, which has the answers', 'Q1', 'Yes', ''],
  ] as const)(
    'decides in %s whether the answers for the top-up are missing',
    (_, quoteId, isVTUOpted, missing) => {
      const record = { ...newDevazuRecord(), quoteId, isVTUOpted };
      record.insuredDetailsData = [newDevazuInsured('Self')];
      // Has no answers for the top-up, so these can come only from the record.
      const insuredDetailsList = [{ relationshipWithProposer: 'Self', medicalDetails: {} }];
      const quoteDetails = { ...reply().quoteDetails, quoteId: 'Q1' };
      const quote = parts({ ...reply(), isVTUOpted: 'Yes', insuredDetailsList, quoteDetails });
      SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts: quote }, SELLER);
      expect(DEVAZU_HEALTH.findFirstIncompleteScreen!(record)).toBe(missing);
    },
  );

  it('keeps the insured people if the reply has none, but cannot be read if they are required', () => {
    // A quote can be saved before its people are known. Without an address, the missing list is
    // accepted, and the field is left out so that the record's people stay.
    const nobody = { ...reply(), insuredDetailsList: null };
    expect(parts(nobody)).not.toHaveProperty('insuredDetailsData');
    // A proposer with an address belongs to a later stage, at which people must exist. Such a
    // reply is refused, as is an entirely empty one.
    const proposerDetails = { ...nobody.proposerDetails, address1: '14 Lake View Road' };
    for (const incompleteReply of [{ ...nobody, proposerDetails }, {}]) {
      expect(read(incompleteReply)).toMatchObject({ ok: false, reason: 'unanswered' });
    }
  });

  // The text shown depends on the code and on where the message is. The first reply's own message
  // is passed on. With E-054, the message in data gives way to a general text, but errorMessage is
  // kept, and both get the reason 'hidden'.
  it.each([
    [{ data: { Message: 'Not yours' }, result: { statusCode: 'E-001' } }, ['Not yours'], undefined],
    [
      { data: { Message: 'No data' }, result: { statusCode: 'E-054' } },
      ['Unable to process data, please try after some time'],
      'hidden',
    ],
    [{ errorMessage: 'Expired', result: { statusCode: 'E-054' } }, ['Expired'], 'hidden'],
  ])('reads %j as a refusal', (refusal, messages, reason) => {
    expect(read(refusal)).toEqual({ ok: false, messages, reason });
  });

  it('needs answers for a top-up that another user adds while a form is open here', () => {
    // Applies a saved quote to the given record, or to a new one, and returns that record. The
    // quote is written in place.
    const saved = (isVTUOpted: string, record = newDevazuRecord()) => {
      const insuredDetailsList = [{ relationshipWithProposer: 'Self' }];
      const agent = {};
      const quote = { agent, parts: parts({ ...reply(), isVTUOpted, insuredDetailsList }) };
      SELLERS_EDITION.applySavedQuote!(record, quote, SELLER);
      return record;
    };
    const openRecord = { ...newDevazuRecord(), quoteId: 'Q1' };
    openRecord.insuredDetailsData = [newDevazuInsured('Self')];
    // The other user's change is the step from a quote without the top-up to one with it. The
    // record open here hasn't changed, which is why it is passed below as both previous and
    // current.
    const otherUsersChange = { previous: saved('No'), current: saved('Yes') };
    // The third argument is the new quote applied to the open record. It uses a clone, since
    // applying would otherwise alter the record that the merge compares with.
    const { value } = mergeChanges(
      { previous: openRecord, current: openRecord },
      otherUsersChange,
      saved('Yes', structuredClone(openRecord)),
    );
    expect(value.isVTUOpted).toBe('Yes');
    expect(value.insuredDetailsData[0].vtuMedicalQuestionOne).toBe('');
  });

  it('has no default “No” for a top-up that another user adds while the summary is open here', () => {
    const saved = (isVTUOpted: string) => {
      // Includes the medical answers, so that the two for the top-up are what is left to ask.
      const self = { relationshipWithProposer: 'Self', medicalDetails: newMedicalDetails() };
      return { agent: {}, parts: parts({ ...reply(), isVTUOpted, insuredDetailsList: [self] }) };
    };
    type Quote = ReturnType<typeof saved>;
    const applyQuote = (record: DevazuPolicyModel, quote: Quote) =>
      SELLERS_EDITION.applySavedQuote!(record, quote, SELLER);
    // Must run before the first TestBed.inject, which happens when saved is called in the loop,
    // because providers can't be overridden after that.
    TestBed.overrideProvider(SALE_RULES, {
      useValue: { savedQuotes: { applySavedQuote: applyQuote } },
    });
    let known = {};
    // Keeps the state in a variable, so that the second pass of the loop finds what the first has
    // stored.
    const localState = { get: () => known, set: (changes: object) => void (known = changes) };
    // SharedQuote is created with new, so it needs an injection context to reach the overridden
    // rules.
    const quote = TestBed.runInInjectionContext(() => new SharedQuote(DEVAZU, localState));
    let record = newDevazuRecord();
    // The first pass saves the quote without the top-up, the second with it, as if another user
    // had added it in between.
    for (const isVTUOpted of ['No', 'Yes']) {
      // The comparison must come before the new quote is stored as the merge base. Otherwise the
      // quote would be compared with itself and show no change.
      const comparison = quote.compareWithMergeBase(saved(isVTUOpted));
      record = quote.createRecordFromSavedQuote(record, comparison);
      quote.storeAsMergeBase(comparison, record);
    }
    expect(DEVAZU_HEALTH.findFirstIncompleteScreen!(record)).toBe('medical-questions');
    // One person has two questions for the top-up, and both must be open again.
    expect(DEVAZU_HEALTH.missingAnswers!(record)).toHaveLength(2);
  });
});
