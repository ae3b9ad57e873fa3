/*
 * Checks the rules that keep a Devazu record consistent while prices, saved quotes and people
 * change. The first group covers what a new price may replace in a record. The second covers where
 * a saved quote continues, and what happens to health answers and illnesses when the top-up is
 * added, removed and added again. Most tests fill a new record by hand, run the rules in the order
 * in which a sale would, and then look at the record, the next screen or the request. Steps within
 * a test build on each other, because the rules change the record in place.
 */
import { TestBed } from '@angular/core/testing';
import { QUESTIONS } from '../../../environments/insurer/health';
import { SellerService } from '../../common/session/seller.service';
import { createAnswerEntries, newIllness } from '../../common/medical/medical.rules';
import { updateInsuredPeopleCounts } from '../shared/first-price';
import { createHealthProductRules } from '../shared/health-rules';
import { newInsured, newMedicalDetails } from '../shared/health.model';
import { hasProposerAddress, findFirstIncompleteScreen } from '../shared/missing-screen';
import { TERM_CHOICE_WITH_DATES } from '../shared/price-choices';
import {
  addTopUpAndClearDefaultAnswers,
  restoreTopUp,
  removeTopUp,
} from './devazu-premium/top-up.rules';
import { listDeclaredHealthQuestions, DEVAZU_HEALTH } from './devazu-questions';
import {
  DevazuInsured,
  newDevazuInsured,
  newDevazuRecord,
  NO_TOP_UP_ANSWERS,
  getTopUpPremium,
} from './devazu.model';
import { toDevazuRequest, DEVAZU } from './devazu.product';
import { readSavedDevazuQuote } from './devazu-replies';
import { applyPrice, applySavedProposal } from './devazu.rules';
import { DevazuService } from './devazu.service';
import { SELLERS_EDITION } from './sellers-edition';

describe("Devazu's prices", () => {
  // The price that isn't 0 belongs to the chosen sum insured. The first row has two such prices.
  // Number-like keys are listed in ascending order, so 950 for 2500000 is found before 990.
  it.each([
    [{ 1000000: 0, 2500000: 950, 3000000: 990 }, 950],
    [{ 1000000: 0 }, 0],
    [undefined, 0],
  ])('include the price of the top-up from %j', (vtuSumInsuredPremiums, premium) => {
    expect(getTopUpPremium({ finalPremium: 1, vtuSumInsuredPremiums })).toBe(premium);
  });

  // 500.5 + 99.125 is 599.625, which is rounded to 599.63. Setting `isVTUOpted` alone doesn't
  // change the prices in the record, so the price is applied a second time.
  it('include the top-up only while it is chosen', () => {
    const record = newDevazuRecord();
    const quote = { finalPremium: 500.5, vtuSumInsuredPremiums: { 1000000: 99.125 } };
    const premium = { quoteId: 'Q1', prices: [quote, quote, quote], flags: {} };
    applyPrice(record, premium);
    expect(record.premiumQuoteDetails.map((one) => one.finalPremium)).toEqual([
      500.5, 500.5, 500.5,
    ]);
    record.isVTUOpted = 'Yes';
    applyPrice(record, premium);
    expect(record.premiumQuoteDetails[2].finalPremium).toBe(599.63);
  });

  // The term is 3 years, so the third price counts, which ends on 23/12/2029. With the same start
  // date, the known end of 22/12/2029 must survive. With a start one day later, the end from the
  // new price replaces it.
  it.each([
    ['23/12/2026', '22/12/2029'],
    ['24/12/2026', '23/12/2029'], // the new price is for another start date
  ])(
    'keep the end date of a policy if its start date is the same: %s to %s',
    (policyStartDate, end) => {
      const record = newDevazuRecord();
      const known = { policyStartDate: '23/12/2026', policyExpiryDate: '22/12/2029' };
      Object.assign(record.calculatePremiumData, known, { periodOfInsurance: '3' });
      const prices = [2027, 2028, 2029].map((year) => ({
        ...{ finalPremium: 1, policyStartDate },
        policyExpiryDate: `23/12/${year}`,
      }));
      SELLERS_EDITION.applyPrice(record, { quoteId: 'Q1', prices, flags: {} });
      expect(record.calculatePremiumData.policyExpiryDate).toBe(end);
    },
  );

  // The price itself is replaced in both rows. The zone and the top-up's quote ID are taken from
  // the later reply only if the record had no price yet.
  it.each([
    [[{ finalPremium: 1 }], 'Zone 1', 'V1'],
    [[], 'Zone 2', 'V2'], // there was no price before
  ])("keep the zone and the top-up of the plan's price: %j", (known, referalReason, vtuQuoteId) => {
    const record = newDevazuRecord();
    Object.assign(record, {
      premiumQuoteDetails: known,
      referalReason: 'Zone 1',
      vtuQuoteId: 'V1',
    });
    const prices = [{ finalPremium: 2 }];
    const later = { referalReason: 'Zone 2', vtuQuoteId: 'V2' };
    SELLERS_EDITION.applyPrice(record, { quoteId: 'Q1', prices, flags: {}, ...later });
    expect(record).toMatchObject({
      premiumQuoteDetails: prices,
      referalReason,
      vtuQuoteId,
    });
  });

  // The prices are ordered by term, so a term of 2 years takes the second end date and a term of 3
  // years the third. Choosing the term later must find the dates in the prices that are already
  // stored.
  it('set the end date by the term, whether the term is chosen before or after the price', () => {
    const record = newDevazuRecord();
    const ends = ['01/01/2028', '01/01/2029', '01/01/2030'];
    const prices = ends.map((policyExpiryDate) => ({ finalPremium: 1, policyExpiryDate }));
    const end = () => record.calculatePremiumData.policyExpiryDate;
    record.calculatePremiumData.periodOfInsurance = '2';
    applyPrice(record, { quoteId: 'Q1', prices, flags: {} });
    expect(end()).toBe('01/01/2029');
    TERM_CHOICE_WITH_DATES.choose(record, '3');
    expect(end()).toBe('01/01/2030');
  });

  it('never reset a flag to "No", and keep values that a reply omits', () => {
    const record = newDevazuRecord();
    Object.assign(record, { declarations: 'Yes', referalReason: 'Zone 1', vtuQuoteId: 'V1' });
    // One flag goes from the reply into the record, and the other must not: "Yes" for
    // `declarations` is already known, and the reply's "No" can't take it back.
    const flags = { isPaymentDone: 'Yes', declarations: 'No' } as const;
    applyPrice(record, { quoteId: 'Q1', prices: [{ finalPremium: 1 }], flags });
    expect(record).toMatchObject({
      isPaymentDone: 'Yes',
      declarations: 'Yes',
      documentUpload: 'No',
      referalReason: 'Zone 1',
      vtuQuoteId: 'V1',
    });
  });

  it('are replaced by the price of the chosen term when the proposer is saved', () => {
    const record = newDevazuRecord();
    record.premiumQuoteDetails = [{ finalPremium: 1 }, { finalPremium: 2 }, { finalPremium: 3 }];
    // The amount tests the rounding. As a binary number, 2.005 is slightly too small, so
    // `toFixed(2)` would give 2.00. Multiplying by 100 first gives 200.5, which is rounded up to
    // 2.01.
    const quote = { finalPremium: 2.005 };
    // The reply has a single price, so the list shrinks from three prices to one. Code that runs
    // after this can't look up a price by its term's position any more.
    applySavedProposal(record, { quoteId: 'Q1', quote, referralStatus: 'REF', flags: {} });
    expect(record.premiumQuoteDetails).toEqual([{ finalPremium: 2.01 }]);
    expect(record.referralStatus).toBe('REF');
  });
});

it('counts all insured people, also those added by another user', () => {
  TestBed.configureTestingModule({});
  const insuring = (...family: string[]) => {
    const record = newDevazuRecord();
    record.insuredDetailsData = family.map(newDevazuInsured);
    updateInsuredPeopleCounts(record);
    return record;
  };
  const self = insuring('Self');
  const { insuredDetailsData } = insuring('Self', 'Son', 'Daughter');
  // This mixes two states: the counts are still those for one person, but the list already has
  // three people. The clone keeps the record's counts separate from those of `self`, which serves
  // as the earlier state.
  const record = { ...structuredClone(self), insuredDetailsData };
  createHealthProductRules(DEVAZU, DevazuService, SELLERS_EDITION).updateDependentFields!(
    record,
    self,
  );
  // Three people, of whom the son and the daughter count as children.
  expect(record.calculatePremiumData).toMatchObject({ noOfPersons: 3, noOfChilds: 2 });
});

describe('a saved quote', () => {
  // The fixtures build on each other. `named` has what the screen for people needs in most tests,
  // except a first name. `answered` adds unchanged health answers. `ill` has a "Yes" that requires
  // an illness, and `asthma` is such an illness, reduced to its name.
  const named = { lastName: 'Mehta', gender: 'Male', height: 175, weight: 74 };
  const answered = { ...named, medicalDetails: newMedicalDetails() };
  const ill = { ...newMedicalDetails(), medicalQuestionTwo: 'Yes' };
  const asthma = { nameOfIllness: 'Asthma' } as never;
  const home = {
    ...{ address1: '14 Lake View Road', pinCode: '411038' },
    ...{ mobileNumber: '9812044321', panNumber: 'ABCPM4321K' },
  };

  // A last name alone still leads to the first form, while gender, height and weight as well lead
  // to the questions. A "Yes" to question two needs an illness with content, so an empty row isn't
  // enough. A "Yes" to question seven needs none.
  it.each<[string, Partial<DevazuInsured>, object?]>([
    ['policy-summary', {}, home], // the summary shows what is missing
    ['policy-summary', answered, { ...home, pinCode: '' }],
    ['devazu-premium-form', {}],
    ['devazu-premium-form', { lastName: 'Mehta' }],
    ['medical-questions', named],
    ['proposer-details', answered],
    ['additional-medical', { ...named, medicalDetails: ill }],
    [
      'additional-medical',
      { ...named, medicalDetails: ill, additionMedicalDetails: [{} as never] },
    ],
    ['proposer-details', { ...named, medicalDetails: ill, additionMedicalDetails: [asthma] }],
    [
      'proposer-details',
      { ...named, medicalDetails: { ...newMedicalDetails(), medicalQuestionSeven: 'Yes' } },
    ],
  ])('continues at %s if the first person has %j', (screen, first, address) => {
    const record = newDevazuRecord();
    record.insuredDetailsData = [{ ...newDevazuInsured('Self'), ...first }];
    Object.assign(record.proposerDetailsData, address);
    const missing = findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH);
    // A proposer with an address goes to the summary, whatever else is missing. An empty PIN code
    // doesn't prevent that, as the second row shows.
    expect(hasProposerAddress(record) ? 'policy-summary' : missing).toBe(screen);
  });

  it.each([
    [undefined, true],
    [[{}], true], // older quotes can have an empty row
    [[asthma], false],
  ])(
    'with the illnesses %j, skips their screen on the way back: %s',
    (additionMedicalDetails, isSkipped) => {
      const record = newDevazuRecord();
      record.insuredDetailsData = [
        { ...newDevazuInsured('Self'), additionMedicalDetails } as never,
      ];
      expect(DEVAZU.skippedScreens!(record).includes('additional-medical')).toBe(isSkipped);
    },
  );

  // The father and the proposer are complete in each row, so the result depends on the son alone.
  // The rows follow the order of the screens: personal details, health questions, illnesses.
  it.each([
    ['', answered],
    ['insurer-details', {}],
    ['medical-questions', { ...named, firstName: 'Ravi' }],
    ['additional-medical', { ...named, medicalDetails: ill }],
  ])('needs the screen "%s" if a son joins later with %j', (screen, son) => {
    const record = newDevazuRecord();
    const self = { ...newDevazuInsured('Self'), ...answered, firstName: 'Arvind' };
    record.insuredDetailsData = [self, { ...newDevazuInsured('Son'), firstName: 'Ravi', ...son }];
    Object.assign(record.proposerDetailsData, home);
    // The last argument says that the quote was changed, which makes the check stricter. The next
    // test compares both settings.
    expect(findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH, true)).toBe(
      screen,
    );
  });

  // A finished quote may lack a height if its only person lacks it, but not if the son has one.
  // Missing health answers always count. A "Yes" without an illness passes until something
  // changes, but an illness that was begun and left empty never does.
  it.each<[string, string, Partial<DevazuInsured>, Partial<DevazuInsured>?]>([
    ['', 'insurer-details', { height: undefined }],
    ['insurer-details', 'insurer-details', { height: undefined }, {}],
    ['medical-questions', 'medical-questions', { medicalDetails: undefined }],
    ['medical-questions', 'medical-questions', { medicalDetails: undefined }, {}],
    ['', 'additional-medical', { medicalDetails: ill, additionMedicalDetails: [] }],
    [
      'additional-medical',
      'additional-medical',
      { medicalDetails: ill, additionMedicalDetails: [newIllness()] },
    ],
  ])(
    'when finished, needs the screen "%s", and after a change "%s", if the father has %j and the son %j',
    (screen, afterwards, father, son) => {
      const record = newDevazuRecord();
      const completePerson = { ...newDevazuInsured('Self'), ...answered, firstName: 'Arvind' };
      // Each row lists only the differences from a complete person. They are spread last, so an
      // undefined value really removes the field's value.
      record.insuredDetailsData = [father, ...(son ? [son] : [])].map((one) => ({
        ...completePerson,
        ...one,
      }));
      // The undefined PIN code doesn't add a screen to a finished quote: the first row still
      // expects ''. An empty string does, as a later test shows.
      Object.assign(record.proposerDetailsData, home, { pinCode: undefined });
      const missing = (isChanged: boolean) =>
        findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH, isChanged);
      expect([missing(false), missing(true)]).toEqual([screen, afterwards]);
    },
  );

  it('needs answers for a top-up that is added later, and keeps an earlier “Yes”', () => {
    const record = newDevazuRecord();
    const self = { ...newDevazuInsured('Self'), ...answered, firstName: 'Arvind' };
    // Question one keeps the default "No" of a new person, and question two has a real "Yes".
    // Adding the top-up must clear the first and keep the second.
    record.insuredDetailsData = [{ ...self, vtuMedicalQuestionTwo: 'Yes' }];
    record.proposerDetailsData.address1 = '14 Lake View Road';
    addTopUpAndClearDefaultAnswers(record, '1000000');
    expect(findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH)).toBe(
      'medical-questions',
    );
    const sent = () => {
      const [{ vtuMedicalQuestionOne: one, vtuMedicalQuestionTwo: two }] =
        toDevazuRequest(record).insuredDetailsData;
      return [one, two];
    };
    expect(sent()).toEqual([undefined, 'Yes']); // a "No" would come back as the person's own answer
    // An open question must not appear among the declared ones either, since nobody has answered
    // it.
    expect(listDeclaredHealthQuestions(record).map(({ ask }) => ask)).not.toContain(
      QUESTIONS.VarelTopUp.medicalQuestionOne.ask,
    );
    // Without `medicalDetails`, the person hasn't reached the health questions yet, so the same
    // open answer is sent as "No".
    const first = { ...record.insuredDetailsData[0], medicalDetails: undefined };
    expect(
      toDevazuRequest({ ...record, insuredDetailsData: [first] }).insuredDetailsData,
    ).toMatchObject([{ vtuMedicalQuestionOne: 'No' }]);
    // Applying the answers as they stand settles the open question: it becomes "No", now as the
    // person's own answer.
    DEVAZU_HEALTH.applyAnswers(record, DEVAZU_HEALTH.people(record));
    addTopUpAndClearDefaultAnswers(record, '1500000'); // another sum insured needs no new answers
    expect(DEVAZU_HEALTH.findFirstIncompleteScreen!(record)).toBe('');
    expect(sent()).toEqual(['No', 'Yes']);
  });

  it('needs answers for a top-up that is added to a saved quote without any, and keeps them', () => {
    const record = newDevazuRecord();
    // `newInsured` doesn't set the top-up's answers at all, unlike `newDevazuInsured`. The missing
    // fields must count as open questions once the top-up is added.
    record.insuredDetailsData = [{ ...newInsured('Self'), ...answered }];
    addTopUpAndClearDefaultAnswers(record, '1000000');
    expect(DEVAZU_HEALTH.findFirstIncompleteScreen!(record)).toBe('medical-questions');
    const [person] = DEVAZU_HEALTH.people(record);
    // Only question two is answered. Question one is still open in the entries and must be saved
    // as "No".
    const answers = { ...person.answers, vtuMedicalQuestionTwo: { yes: true } };
    DEVAZU_HEALTH.applyAnswers(record, [{ ...person, answers }]);
    expect(record.insuredDetailsData).toMatchObject([
      { vtuMedicalQuestionOne: 'No', vtuMedicalQuestionTwo: 'Yes' },
    ]);
  });

  // The illness may go only if no other answer needs it. In the first row, the top-up's question
  // is the only "Yes". In the second, question seven is "Yes" as well.
  it.each([
    ['goes', {}, []],
    ['stays because of another “Yes”', { medicalQuestionSeven: 'Yes' }, [asthma]],
  ])('without the top-up, the illness that was entered for it %s', (_, answers, illnesses) => {
    const record = newDevazuRecord();
    const medicalDetails = { ...newMedicalDetails(), ...answers };
    const topUpAnswers: Partial<DevazuInsured> = {
      vtuMedicalQuestionOne: 'Yes',
      additionMedicalDetails: [asthma],
    };
    record.insuredDetailsData = [{ ...newDevazuInsured('Self'), medicalDetails, ...topUpAnswers }];
    // While the top-up is chosen, updating the fields must not touch the answer or the illness.
    // This rules out that the illness was lost before the removal.
    restoreTopUp(record, '1000000');
    SELLERS_EDITION.updateFieldsFromPeople(record, record);
    expect(record.insuredDetailsData).toMatchObject([topUpAnswers]);

    removeTopUp(record);
    SELLERS_EDITION.updateFieldsFromPeople(record, record);
    expect(toDevazuRequest(record).insuredDetailsData).toMatchObject([
      { vtuMedicalQuestionOne: 'No', additionMedicalDetails: illnesses },
    ]);
    // Question two was never answered with "Yes", so it is open again after the top-up returns.
    restoreTopUp(record, '1000000');
    expect(DEVAZU_HEALTH.findFirstIncompleteScreen!(record)).toBe('medical-questions');
  });

  // With one "Yes", the other question is open again, so the questions come first. With two,
  // nothing is left to answer, but the illness went with the top-up and has to be entered again.
  it.each<[string, Partial<DevazuInsured>, string]>([
    ['one question', { vtuMedicalQuestionOne: 'Yes' }, 'medical-questions'],
    [
      'both questions',
      { vtuMedicalQuestionOne: 'Yes', vtuMedicalQuestionTwo: 'Yes' },
      'additional-medical',
    ],
  ])(
    'keeps the “Yes” to %s of a top-up that is switched off and on again',
    (_, answers, screen) => {
      const record = { ...newDevazuRecord(), quoteId: 'Q1' };
      const self = { ...newDevazuInsured('Self'), ...answered, firstName: 'Arvind', ...answers };
      record.insuredDetailsData = [{ ...self, additionMedicalDetails: [asthma] }];
      Object.assign(record.proposerDetailsData, home);
      restoreTopUp(record, '1000000');

      removeTopUp(record);
      SELLERS_EDITION.updateFieldsFromPeople(record, record);
      DEVAZU_HEALTH.applyAnswers(record, DEVAZU_HEALTH.people(record)); // the other questions are answered again
      const { insuredDetailsData: sent, isVTUOpted } = toDevazuRequest(record);
      // The request has "No" for both questions although the person once said "Yes". The reply
      // below returns these values, as the back end would.
      expect(sent).toMatchObject([NO_TOP_UP_ANSWERS]);
      // Reading the reply removes each "No", because `isVTUOpted` says that there is no top-up.
      // Otherwise, applying the saved quote would overwrite the earlier "Yes".
      const saved = readSavedDevazuQuote({
        isVTUOpted,
        insuredDetailsList: sent as never,
        calculatePremiumData: {} as never,
        quoteDetails: { quoteId: 'Q1', finalPremium: 1 },
      });
      const seller = { getSellingAgent: (agent: object) => agent } as SellerService;
      if (saved.ok) SELLERS_EDITION.applySavedQuote!(record, saved.value, seller);

      addTopUpAndClearDefaultAnswers(record, '1000000');
      const entries = createAnswerEntries(
        DEVAZU_HEALTH.sections(record),
        DEVAZU_HEALTH.people(record),
      );
      for (const name of Object.keys(answers)) expect(entries[name].answer).toBe('Yes');
      expect(findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH)).toBe(screen);
    },
  );

  it('asks again for the illness behind a “Yes” for the top-up, even if another illness was entered since', () => {
    const record = { ...newDevazuRecord(), quoteId: 'Q1' };
    const yes = { vtuMedicalQuestionOne: 'Yes', vtuMedicalQuestionTwo: 'Yes' } as const;
    const self = { ...newDevazuInsured('Self'), ...answered, firstName: 'Arvind', ...yes };
    record.insuredDetailsData = [{ ...self, additionMedicalDetails: [asthma] }];
    Object.assign(record.proposerDetailsData, home);
    restoreTopUp(record, '1000000');
    removeTopUp(record);
    SELLERS_EDITION.updateFieldsFromPeople(record, record);

    // `member` is read again after the rules have run, so they must change this object and not put
    // a copy in the list.
    const [member] = record.insuredDetailsData;
    const gout = { ...newIllness(), nameOfIllness: 'Gout' };
    member.medicalDetails = { ...newMedicalDetails(), medicalQuestionTwo: 'Yes' };
    member.additionMedicalDetails = [gout];
    SELLERS_EDITION.updateFieldsFromPeople(record, record);
    addTopUpAndClearDefaultAnswers(record, '1000000');
    // Gout belongs to question two of the other questions. It can't explain the top-up's "Yes", so
    // an empty illness is added after it, which the person must fill in.
    expect(member.additionMedicalDetails).toEqual([gout, newIllness()]);
    expect(findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH)).toBe(
      'additional-medical',
    );
    // Both answers return together with their tick fields, which have to agree with them in the
    // request.
    expect(toDevazuRequest(record).insuredDetailsData).toMatchObject([
      { ...yes, vtuMedicalQuestionOneTem: true, vtuMedicalQuestionTwoTem: true },
    ]);
  });

  // The date in `calculatePremiumData` must be the birth date of the eldest insured person, here
  // 14/03/1978. A later and an earlier date both lead back to the people. An empty date isn't
  // compared.
  it.each([
    ['14/03/1978', home, ''],
    ['14/03/2000', home, 'insurer-details'],
    ['14/03/1960', home, 'insurer-details'],
    ['', home, ''],
    ['14/03/1978', { ...home, pinCode: '' }, 'proposer-details'],
  ] as const)(
    'with the eldest member born on "%s" and the address %j, needs the screen "%s"',
    (elderMemberDob, address, screen) => {
      const record = newDevazuRecord();
      const self = { ...newDevazuInsured('Self'), ...answered, dateOfBirth: '14/03/1978' };
      record.insuredDetailsData = [self];
      record.calculatePremiumData.elderMemberDob = elderMemberDob;
      Object.assign(record.proposerDetailsData, address);
      expect(findFirstIncompleteScreen(record, 'devazu-premium-form', DEVAZU_HEALTH)).toBe(screen);
    },
  );

  // The complete address would lead to the summary if it were checked first. Without people, there
  // is nothing to sum up, so the rules must look at the people before the address.
  it('starts at the first form if nobody is insured', () => {
    const rules = createHealthProductRules(DEVAZU, DevazuService, SELLERS_EDITION);
    const record = newDevazuRecord();
    Object.assign(record.proposerDetailsData, home);
    const missing = rules.findFirstIncompleteScreen(record, TestBed.inject(SellerService));
    expect(missing).toBe('devazu-premium-form');
  });
});
