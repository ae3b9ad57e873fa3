/*
 * Runs the same two checks on four health products: whether a saved quote's answers are merged
 * properly into the sale, and whether unanswered questions are asked again. A table gives each
 * product's functions and the shape of its reply. A test builds a reply from it, reads it, applies
 * it to a new record and then looks at the answers through the product's health part. An entry
 * without its own `missing` uses the shared screen check.
 */
import { normalizeReply } from '../common/backend/normalize-reply';
import { findPeopleStillToAnswer, HealthPart, newIllness } from '../common/medical/medical.rules';
import { SellerService } from '../common/session/seller.service';
import { DEVAZU_HEALTH } from './devazu/devazu-questions';
import { readSavedDevazuQuote as readDevazu } from './devazu/devazu-replies';
import { newDevazuRecord } from './devazu/devazu.model';
import { SELLERS_EDITION as DEVAZU } from './devazu/sellers-edition';
import { newKinfoldRecord } from './kinfold/kinfold.model';
import {
  applySavedQuote as takeKinfold,
  findFirstIncompleteScreen as missingInKinfold,
} from './kinfold/kinfold.rules';
import { KINFOLD_HEALTH } from './kinfold/questions';
import { readSavedKinfoldQuote as readKinfold } from './kinfold/saved-quote-replies';
import { readSavedNirvasaQuote as readNirvasa } from './nirvasa/nirvasa-replies';
import { newNirvasaRecord } from './nirvasa/nirvasa.model';
import { applySavedQuote as takeNirvasa } from './nirvasa/nirvasa.rules';
import { findFirstIncompleteScreen as missingInNirvasa, NIRVASA_HEALTH } from './nirvasa/questions';
import { findFirstIncompleteScreen } from './shared/missing-screen';
import { readSavedHealthQuote } from './shared/saved-quote-replies';
import { TOP_UP_HEALTH } from './varel-topup/questions';
import { newVarelTopUpRecord } from './varel-topup/varel-topup.model';
import { SELLERS_TOP_UP_EDITION as VAREL_TOPUP } from './varel-topup/varel-topup.rules';

/**
 * Has a name and a height, so that no screen before the medical questions is reported as
 * incomplete.
 */
const SELF = { relationshipWithProposer: 'Self', firstName: 'Arvind', height: 170 };
/**
 * Stands in for the seller service with one method, which returns the agent it is given.
 */
const SELLER = { getSellingAgent: (agent: object) => agent } as SellerService;
const MESSAGE = 'Premium calculated and Proposer, Insured details saved succesfully';

/** Returns a saved quote in the format of most health products. */
const usual = (health: object, habits: object, ...forTopUp: object[]) => ({
  calculatePremiumData: {},
  isVTUOpted: 'Yes',
  quoteDetails: { quoteId: 'Q1', finalPremium: 500 },
  insuredDetailsList: [
    Object.assign({ ...SELF, medicalDetails: health, lifestyleDetails: habits }, ...forTopUp),
  ],
});

/**
 * What differs between the products. Parameters typed `never` let functions for unrelated record
 * types share one table, at the price of casts to `never` in the tests.
 */
interface Sale {
  health: HealthPart<never>;
  /** By default, the shared `findFirstIncompleteScreen`. */
  missing?(record: never): string;
  newRecord(): object;
  read(reply: never): { ok: boolean; value?: unknown };
  /**
   * Optional here, yet both tests call it with `take!`, so a new entry without it would fail when
   * run.
   */
  take?(record: never, quote: never, seller: SellerService): void;
  reply(health: object, habits: object, ...forTopUp: object[]): object;
  /**
   * The field name of the smoking answer, 'smoking' unless given. Kinfold uses 'isSmoking', and
   * both the reply and the expected answer depend on it.
   */
  smoking?: string;
}

const SALES: Record<string, Sale> = {
  Devazu: {
    health: DEVAZU_HEALTH,
    newRecord: newDevazuRecord,
    read: readDevazu,
    take: DEVAZU.applySavedQuote,
    reply: usual,
  },
  VarelTopUp: {
    health: TOP_UP_HEALTH,
    newRecord: newVarelTopUpRecord,
    read: readSavedHealthQuote,
    take: VAREL_TOPUP.applySavedQuote,
    reply: usual,
  },
  Kinfold: {
    health: KINFOLD_HEALTH,
    missing: missingInKinfold,
    newRecord: newKinfoldRecord,
    read: readKinfold,
    take: takeKinfold,
    reply: (medicalQuestions, lifeStyleInformation) => ({
      quoteId: 'Q1',
      calcalulatePremium: { product: {} },
      quoteDetails: { FINALPREMIUM: 500 },
      proposalRequest: { contactDetails: { addressOne: 'Hill Road 9' } },
      insuredRequest: {
        insuredDetails: [{ insuredInformation: SELF, medicalQuestions, lifeStyleInformation }],
      },
    }),
    smoking: 'isSmoking',
  },
  Nirvasa: {
    health: NIRVASA_HEALTH,
    // Passes true for isSeller, so the check runs as it does when a seller continues the sale.
    missing: (record) => missingInNirvasa(record, true),
    newRecord: newNirvasaRecord,
    read: readNirvasa,
    take: takeNirvasa,
    reply: (medicalDetailsData, lifestyleDetailsData) => ({
      data: { Message: MESSAGE, quoteId: 'Q1' },
      proposerDetails: { address1: 'Hill Road 9' },
      insuredDetails: [{ ...SELF, medicalDetailsData, lifestyleDetailsData }],
    }),
  },
};

it.each(Object.entries(SALES))(
  'in %s, keeps a “Yes” and its illness until the saved quote has a “No”',
  (name, { health, newRecord, read, reply, smoking = 'smoking', take }) => {
    // One record takes all the replies of this test in turn, because the point is what a later
    // reply does to answers and illnesses already there.
    const record = newRecord();
    const answersAfterReply = (...parts: Parameters<Sale['reply']>) => {
      take!(record as never, read(reply(...parts) as never).value as never, SELLER);
      const [{ answers }] = health.people(record as never);
      const asked = ['medicalQuestionThree', smoking, 'vtuMedicalQuestionOne'];
      // Devazu is checked for all three answers, the others for the first two, as they are not
      // expected to have the vtu answer here.
      return asked.slice(0, name === 'Devazu' ? 3 : 2).map((one) => answers[one].yes);
    };
    // These replies carry a tick under a question but no "Yes" for the question itself; the tick
    // alone must count as one.
    const ticks = [{ medicalQuestionThreeTem: true }, { smoking1: true }] as const;
    expect(answersAfterReply(...ticks, { vtuMedicalQuestionOneTem: true })).not.toContain(false);
    const asthma = { ...newIllness(), nameOfIllness: 'Asthma' };
    const illnesses = () => health.people(record as never)[0].illnesses;
    const [person] = health.people(record as never);
    health.applyIllnesses(record as never, [{ ...person, illnesses: [asthma] }]);
    // Applies the ticks a second time, now with an illness in the record. The reply names no
    // illness, and the entered one must survive.
    answersAfterReply(...ticks);
    expect(illnesses()).toHaveLength(1);
    // The computed key puts the "No" under the product's own smoking field. Once it arrives, the
    // answers turn to "No" and the asthma entry has to go.
    const no = [{ medicalQuestionThree: 'No' }, { [smoking]: 'No' }] as const;
    expect(answersAfterReply(...no, { vtuMedicalQuestionOne: 'No' })).not.toContain(true);
    expect(illnesses()).toEqual([]);
  },
);

it.each(Object.entries(SALES))(
  'in %s, asks the health questions again if the saved quote has only empty answers and default “No” answers',
  (_, { health, missing, newRecord, read, reply, take }) => {
    const next = (...replyParts: Parameters<Sale['reply']>) => {
      const record = newRecord();
      // Adds a proposer address for the products whose reply has none. The reply is spread last,
      // so its own proposerDetails would win.
      const saved = { proposerDetails: { address1: 'Hill Road 9' }, ...reply(...replyParts) };
      const quote = read(normalizeReply(saved) as never).value;
      take!(record as never, quote as never, SELLER);
      const warned = findPeopleStillToAnswer(
        health.people(record as never),
        health.sections(record as never),
      );
      // Uses `??` because '' is a real result, meaning complete; `||` would wrongly go on to the
      // shared check.
      const screen =
        missing?.(record as never) ??
        findFirstIncompleteScreen(record as never, '', health as never);
      return [screen, warned.length];
    };
    // Names the same habit in both spellings, so that one object serves every product.
    const habits = { alcohol: 'No', isAlcoholic: 'No' };
    const forTopUp = { vtuMedicalQuestionOne: 'No', vtuMedicalQuestionTwo: 'No' };
    const empty = {
      medicalQuestionOne: null,
      medicalQuestionTwo: '',
      medicalQuestionTwoTem: false,
      questionOneAnswer: 'No', // always sent to the banks' back end
    };
    // Null, '', an unticked box and the default "No" answers do not count as answered, so the one
    // insured person is still to answer.
    expect(next(empty, habits, forTopUp)).toEqual(['medical-questions', 1]);
    // One real answer is enough: either 'NO' in capitals or a single tick turns the result from
    // 'medical-questions' with 1 person into '' with 0.
    for (const realAnswer of [{ medicalQuestionTwo: 'NO' }, { medicalQuestionTwoTem: true }]) {
      expect(next({ ...empty, ...realAnswer }, habits, forTopUp)).toEqual(['', 0]);
    }
  },
);
