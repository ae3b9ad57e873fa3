import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { merge } from '../../common/saved-quote/merge';
import { SALE_RULES } from '../../common/saved-quote/sale-rules';
import { SharedQuote } from '../../common/saved-quote/shared-quote';
import { SellerService } from '../../common/session/seller.service';
import { chosenCoverTexts } from '../shared/covers';
import { newMedicalDetails } from '../shared/health.model';
import { applySavedQuote, applyCustomersSavedQuote } from '../shared/saved-quote-replies';
import { WELLNESS } from '../shared/wellness';
import { DEVAZU_HEALTH } from './devazu-questions';
import {
  DevazuInsured,
  DevazuPolicyModel,
  newDevazuInsured,
  newDevazuPolicy,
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

const SELLER = { agentForQuoteBy: (agent: object) => agent } as SellerService;
const HOME = { address1: 'Hill Road 9', address2: '', pinCode: '411038' };

function reply(change: object = {}) {
  const { calculatePremiumData, proposerDetailsData, ...record } = newDevazuPolicy();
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

const { calculatePremiumData } = reply({ vtuSumInsured: '1000000' });
const SUM_TOLD = { calculatePremiumData };

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), DevazuService],
  });
});

const read = (told: object) =>
  answered(TestBed.inject(DevazuService).retrievequotedetails('Q1'), told);

function parts(from: object) {
  const outcome = read(from);
  if (!outcome.ok) throw new Error('refused');
  return outcome.value.parts;
}

describe('a saved Devazu quote', () => {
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
  ])('turns %j into %j', (returned, expected) => {
    expect(parts(reply(returned)).calculatePremiumData).toMatchObject(expected);
  });

  it('has the wellness benefit for the first two adults, where it tells that of the policy only', () => {
    const told = reply({ isHealthNWellnessBenefitCoverageSelected: 'Yes' });
    const people = (list = told.insuredDetailsList) => {
      const record = newDevazuPolicy();
      const quote = parts({ ...told, insuredDetailsList: list });
      SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts: quote }, SELLER);
      SELLERS_EDITION.updateFieldsFromPeople(record, structuredClone(record));
      expect(chosenCoverTexts([WELLNESS], record)).toHaveLength(1); // whoever has it
      return record.insuredDetailsData.map((one) => one.isHealthNWellnessBenefitCoverageSelected);
    };
    expect(people()).toEqual(['Yes', 'Yes']);
    const [self, spouse] = told.insuredDetailsList;
    const hers = { ...spouse, isHealthNWellnessBenefitCoverageSelected: 'Yes' as const };
    expect(people([self, hers])).toEqual(['No', 'Yes']);
    expect(people([{ ...self, firstName: 'Arvind' }, spouse])).toEqual(['No', 'No']); // he was asked
  });

  it('takes a single illness without a list for one', () => {
    const told = reply();
    const additionMedicalDetails = { additionMedicalQuestionInfo: illness };
    const people = [{ ...told.insuredDetailsList[0], additionMedicalDetails }];
    expect(parts({ ...told, insuredDetailsList: people }).insuredDetailsData).toMatchObject([
      { additionMedicalDetails: [{ nameOfIllness: 'Asthma' }] },
    ]);
  });

  it('leaves what the price has told, and the reply leaves out', () => {
    const record = newDevazuPolicy();
    record.quoteId = 'Q1';
    record.calculatePremiumData.policyStartDate = '27/12/2026';
    const quoteDetails = { finalPremium: 500.5, quoteId: 'Q1', referralStatus: null };
    const outcome = read({ ...reply({ policyStartDate: null }), quoteDetails });
    if (outcome.ok) applySavedQuote(record, outcome.value, SELLER);
    expect(record).toMatchObject({
      referralStatus: 'STP',
      calculatePremiumData: { policyStartDate: '27/12/2026', policyExpiryDate: '31/12/2026' },
    });
  });

  it('leaves all that it leaves out as it was known, or else open', () => {
    const ill = { ...newMedicalDetails(), medicalQuestionTwo: 'Yes' };
    const covers = { hospitalCashbenefitOpted: 'on', periodOfInsurance: '3', installmentTerm: '4' };
    const here = (quoteId: string) => {
      const record = { ...newDevazuPolicy(), quoteId, offlineConsent: 'Yes' as const };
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
    expect(here('Q1')).toMatchObject({
      offlineConsent: 'Yes',
      calculatePremiumData: { ...covers, sumInsured: '500000' },
      proposerDetailsData: { addressCheck: true },
      insuredDetailsData: [{ medicalDetails: ill, additionMedicalDetails: [illness] }],
    });
    const { calculatePremiumData: price, insuredDetailsData } = here('');
    expect(price).toMatchObject({ periodOfInsurance: '1', installmentTerm: '1' }); // as a bank's link was priced
    expect(price).not.toHaveProperty('hospitalCashbenefitOpted');
    expect(insuredDetailsData[0].medicalDetails).toBeUndefined();
  });

  it('unwraps the illnesses, and adds the top-up', () => {
    const { quoteDetails, ...saved } = reply();
    const { insuredDetailsData, premiumQuoteDetails, ...record } = parts({
      ...saved,
      isVTUOpted: 'Yes',
      declarations: undefined,
      quoteDetails: { ...quoteDetails, vtuSumInsuredPremiums: { 1000000: 99.125 } },
      ...{ userType: '', isdirectCustomer: null }, // of a direct customer
    });
    expect(insuredDetailsData?.map((one) => one.additionMedicalDetails)).toEqual([
      undefined,
      [illness],
    ]);
    expect(insuredDetailsData?.map((one) => one.isChecked)).toEqual([true, true]);
    expect(premiumQuoteDetails?.[0].finalPremium).toBe(599.63);
    expect(record).toMatchObject({ quoteId: 'Q1', offline: 'No' });
    expect(record).not.toHaveProperty('declarations');
    expect(record).not.toHaveProperty('autoRenewal');
    expect(record).not.toHaveProperty('isdirectCustomer');
  });

  it.each<[Partial<Record<keyof SavedQuoteReply, unknown>>, object]>([
    [
      { existingInsurerData: [{ insurerName: 'Old' }] },
      { existingInsurerData: [{ insurerName: 'Old' }] },
    ],
    [{ existingInsurerData: undefined }, { existingInsurerData: [] }], // nobody moves here from another insurer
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
      { proposerDetailsData: { addressCheck: true } }, // the nominee lives there, too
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
  ])('brings %j along as %j', (returned, expected) => {
    expect(parts({ ...reply(), ...returned })).toMatchObject(expected);
  });

  it('has no measures of somebody who was not asked yet', () => {
    const insuredDetailsList = [{ heightInFeet: 0, heightInInch: 0, height: '0', weight: '' }];
    const [person] = parts({ ...reply(), insuredDetailsList }).insuredDetailsData!;
    for (const name of ['heightInFeet', 'heightInInch', 'height', 'weight'])
      expect(person).not.toHaveProperty(name);
  });

  it.each([{ isInsuredOptingForPortability: 'Yes' }, {}])(
    'of a first person with %j keeps to itself from whom the family moves here',
    (first) => {
      const told = { ...reply(), existingInsurerData: [], insuredDetailsList: [first] };
      expect(parts(told)).not.toHaveProperty('existingInsurerData');
    },
  );

  it.each([
    [{ isVTUOpted: 'Yes' }, { isVTUOpted: 'Yes' }, 599.63],
    [{ isVTUOpted: 'No' }, { isVTUOpted: 'No' }, 500.5],
    [SUM_TOLD, { isVTUOpted: 'Yes' }, 599.63], // as its price does
    [{}, {}, 500.5], // only offered
    [{ quoteDetails: reply().quoteDetails }, {}, 500.5],
  ])(
    'with %j has the top-up as %j, for %d',
    (told, { isVTUOpted }: { isVTUOpted?: string }, premium) => {
      const quoteDetails = { ...reply().quoteDetails, vtuSumInsuredPremiums: { 1000000: 99.125 } };
      const quote = parts({ ...reply(), isVTUOpted: undefined, quoteDetails, ...told });
      expect(quote.isVTUOpted).toBe(isVTUOpted);
      expect(quote.premiumQuoteDetails![0].finalPremium).toBe(premium);
    },
  );

  it.each([
    ['sellers', applySavedQuote, { heightInFeet: 5, heightInInch: 4 }],
    ['customers', applyCustomersSavedQuote, {}], // who tell their height themselves
  ])('tells heights in centimetres, and the edition for %s in feet', (_, take, feet) => {
    const people = (...heights: number[]) =>
      heights.map((height) => ({ relationshipWithProposer: 'Son', height }) as DevazuInsured);
    const record = newDevazuPolicy();
    record.insuredDetailsData = people(152, 175);
    Object.assign(record.insuredDetailsData[1], { heightInFeet: 5, heightInInch: 9 });
    const quote = { ...parts(reply()), insuredDetailsData: people(175, 163, 164) };
    take(record, { agent: {}, parts: quote }, SELLER);
    expect(record.insuredDetailsData).toEqual([
      { ...people(175)[0], heightInFeet: 5, heightInInch: 9 }, // known here
      { ...people(163)[0], ...feet },
      ...people(164), // no whole inches lead there
    ]);
  });

  it('leaves the answers that it doesn’t tell as they were known of this quote', () => {
    const record = { ...newDevazuPolicy(), quoteId: 'Q1' };
    const self = { ...newDevazuInsured('Self'), vtuMedicalQuestionOne: 'Yes' as const };
    record.insuredDetailsData = [self, newDevazuInsured('Spouse')];
    self.isInsuredOptingForPortability = 'Yes';
    const insuredDetailsList = [
      { relationshipWithProposer: 'Self' },
      { relationshipWithProposer: 'Spouse', vtuMedicalQuestionOne: 'Yes' },
    ];
    const take = (quoteId: string) => {
      const quoteDetails = { ...reply().quoteDetails, quoteId };
      const quote = parts({ ...reply(), insuredDetailsList, quoteDetails });
      SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts: quote }, SELLER);
      const [first, second] = record.insuredDetailsData;
      const told = first.isInsuredOptingForPortability;
      return [told, first.vtuMedicalQuestionOne, second.vtuMedicalQuestionOne];
    };
    expect(take('Q1')).toEqual(['Yes', 'Yes', 'Yes']);
    expect(take('Q2')).toEqual([undefined, 'No', 'Yes']);
  });

  it.each([
    ['another browser', 'Q2', 'No', 'medical-questions'],
    ['this one, which knew of no top-up', 'Q1', 'No', 'medical-questions'],
    ['this one, where it was asked', 'Q1', 'Yes', ''],
  ] as const)('leaves the answers for its top-up open in %s', (_, quoteId, isVTUOpted, missing) => {
    const record = { ...newDevazuPolicy(), quoteId, isVTUOpted };
    record.insuredDetailsData = [newDevazuInsured('Self')];
    const insuredDetailsList = [{ relationshipWithProposer: 'Self', medicalDetails: {} }];
    const quoteDetails = { ...reply().quoteDetails, quoteId: 'Q1' };
    const quote = parts({ ...reply(), isVTUOpted: 'Yes', insuredDetailsList, quoteDetails });
    SELLERS_EDITION.applySavedQuote!(record, { agent: {}, parts: quote }, SELLER);
    expect(DEVAZU_HEALTH.firstIncompleteScreen!(record)).toBe(missing);
  });

  it('leaves the people of the record alone when it has none, unless they are missing', () => {
    const nobody = { ...reply(), insuredDetailsList: null };
    expect(parts(nobody)).not.toHaveProperty('insuredDetailsData');
    const proposerDetails = { ...nobody.proposerDetails, address1: '14 Lake View Road' };
    for (const told of [{ ...nobody, proposerDetails }, {}]) {
      expect(read(told)).toMatchObject({ ok: false, reason: 'unanswered' });
    }
  });

  it.each([
    [{ data: { Message: 'Not yours' }, result: { statusCode: 'E-001' } }, ['Not yours'], undefined],
    [
      { data: { Message: 'No data' }, result: { statusCode: 'E-054' } },
      ['Unable to process data, please try after some time'],
      'hidden',
    ],
    [{ errorMessage: 'Expired', result: { statusCode: 'E-054' } }, ['Expired'], 'hidden'],
  ])('is refused by %j', (refusal, messages, reason) => {
    expect(read(refusal)).toEqual({ ok: false, messages, reason });
  });

  it('asks for the answers for a top-up that somebody else adds while a form stands open here', () => {
    const saved = (isVTUOpted: string, record = newDevazuPolicy()) => {
      const insuredDetailsList = [{ relationshipWithProposer: 'Self' }];
      const agent = {};
      const quote = { agent, parts: parts({ ...reply(), isVTUOpted, insuredDetailsList }) };
      SELLERS_EDITION.applySavedQuote!(record, quote, SELLER);
      return record;
    };
    const here = { ...newDevazuPolicy(), quoteId: 'Q1' };
    here.insuredDetailsData = [newDevazuInsured('Self')];
    const theirs = { previous: saved('No'), current: saved('Yes') };
    const { value } = merge(
      { previous: here, current: here },
      theirs,
      saved('Yes', structuredClone(here)),
    );
    expect(value.isVTUOpted).toBe('Yes');
    expect(value.insuredDetailsData[0].vtuMedicalQuestionOne).toBe('');
  });

  it('presets no “No” for a top-up that another user adds while the summary is open here', () => {
    const saved = (isVTUOpted: string) => {
      const self = { relationshipWithProposer: 'Self', medicalDetails: newMedicalDetails() };
      return { agent: {}, parts: parts({ ...reply(), isVTUOpted, insuredDetailsList: [self] }) };
    };
    type Quote = ReturnType<typeof saved>;
    const take = (record: DevazuPolicyModel, quote: Quote) =>
      SELLERS_EDITION.applySavedQuote!(record, quote, SELLER);
    TestBed.overrideProvider(SALE_RULES, { useValue: { saved: { applySavedQuote: take } } });
    let known = {};
    const notes = { get: () => known, set: (notes: object) => void (known = notes) };
    const quote = TestBed.runInInjectionContext(() => new SharedQuote(DEVAZU, notes));
    let record = newDevazuPolicy();
    for (const isVTUOpted of ['No', 'Yes']) {
      const theirs = quote.compareWithMergeBase(saved(isVTUOpted));
      record = quote.getSavedRecord(record, theirs);
      quote.noteMergedQuote(theirs, record);
    }
    expect(DEVAZU_HEALTH.firstIncompleteScreen!(record)).toBe('medical-questions');
    expect(DEVAZU_HEALTH.missingAnswers!(record)).toHaveLength(2);
  });
});
