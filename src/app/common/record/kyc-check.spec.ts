/*
 * Checks when a passed KYC check, and the KYC number found with it, survive later changes to the
 * record. The tests open a `CurrentSale` on a small product, change its record through
 * `editRecord` or `submit`, and then read what is left of the check. The last test also plays a
 * saved quote that changes elsewhere while the sale is open.
 */
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { acceptedOutcome } from '../backend/outcome';
import { Product } from '../product/product';
import { CurrentSale } from './current-sale';
import { ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Rao',
  birthDate: '14/03/1978',
  mobile: '9822014321',
  email: 'a@b.in',
  pan: 'ABCPM4321K',
};
type Proposal = typeof ARVIND & { kyc: string; ckycNo: string; premium: number };

/**
 * Has just the members that these tests need, hence the cast through `unknown`: code that reaches
 * for another one gets undefined.
 */
const PRODUCT = {
  recordKey: 'quote',
  steps: {},
  // Makes a new object for each call, so that edits in one test can't reach the record of another.
  newRecord: () => ({ ...ARVIND, kyc: 'No', ckycNo: '', premium: 1000 }),
  quoteId: () => 'Q1',
  premium: ({ premium }: Proposal) => premium,
  customer: (record: Proposal) => record,
  kyc: {
    target: {
      isVerified: ({ kyc }: Proposal) => kyc === 'Yes',
      applyVerification: (record: Proposal, verified: string) => void (record.kyc = verified),
      ckycNo: ({ ckycNo }: Proposal) => ckycNo,
      dropCkycNo: (record: Proposal) => void (record.ckycNo = ''),
    },
  },
} as unknown as Product<Proposal>;

let proofs: ProofsService;
let rules: SaleRules<Proposal, Proposal> | undefined;

beforeEach(() => {
  rules = undefined;
  // The factory reads `rules` when the token is first injected, not here. So a test can still set
  // them, as long as it does so before it opens the sale.
  const sale = { provide: SALE_RULES, useFactory: () => rules };
  TestBed.configureTestingModule({ providers: [provideRouter([]), sale] });
  proofs = TestBed.inject(ProofsService);
});

describe('a KYC check', () => {
  const open = () => TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT));

  it.each<[string, Partial<Proposal>, string]>([
    ['the mobile number', { mobile: '9822014322' }, 'Yes'],
    ['the name', { firstName: 'Rohan' }, 'No'],
    ['the birth date', { birthDate: '14/03/1979' }, 'No'],
    ['the PAN', { pan: 'ABCPM4321L' }, 'No'],
    ['only the spelling of the name', { firstName: 'ARVIND ' }, 'Yes'],
  ])('is valid only for the same name, birth date and PAN, when %s changes', (_, change, kyc) => {
    const currentSale = open();
    currentSale.editRecord((copy) => Object.assign(copy, { kyc: 'Yes' }));
    currentSale.editRecord((copy) => Object.assign(copy, change));
    expect(currentSale.value().kyc).toBe(kyc);
    // A saved quote may still have the check.
    sessionStorage.setItem('quote', JSON.stringify({ ...ARVIND, ...change, kyc: 'Yes' }));
    // A sale opened anew reads the stored "Yes" and has to come to the same answer: "Yes" beside
    // another mobile number, "No" beside another PAN.
    expect(open().value().kyc).toBe(kyc);
  });

  it.each([
    ['is removed with a check that is no longer valid', '5001', ''],
    ['stays if the user has entered another one since', '5002', '5002'],
  ])('has found a KYC number, which %s', (_, typed, left) => {
    const currentSale = open();
    // The number comes in the same edit as the "Yes", which makes it the number of this check.
    currentSale.editRecord((copy) => Object.assign(copy, { kyc: 'Yes', ckycNo: '5001' }));
    currentSale.editRecord((copy) => Object.assign(copy, { mobile: '9822014322' }));
    expect(currentSale.value().ckycNo).toBe('5001');
    // The new PAN ends the check. '5001' is still the number found by it and goes too, while
    // '5002' was typed in this very edit and has to stay.
    currentSale.editRecord((copy) => Object.assign(copy, { pan: 'NOPPZ9999Z', ckycNo: typed }));
    expect(currentSale.value()).toMatchObject({ kyc: 'No', ckycNo: left });
  });

  it('stays valid when its own result changes the record', () => {
    const currentSale = open();
    currentSale.editRecord((copy) => Object.assign(copy, { kyc: 'Yes' }));
    // The same changes in a plain edit would end the check, as the first test shows. Made within
    // this callback, they belong to the result of the check itself.
    currentSale.editRecord((copy) =>
      proofs.applyKycAndStoreHashes(PRODUCT, copy, () =>
        Object.assign(copy, { firstName: 'Arvind Kumar', pan: 'ABCPM4321L' }),
      ),
    );
    expect(currentSale.value().kyc).toBe('Yes');
  });

  // The customer passes the check on another phone, while the agent enters another name here.
  it.each([
    ['is sent now', [true]],
    ['is sent later', [false, true]],
  ])('in the saved quote is not valid for a new proposer whose name %s', (_, goesOut) => {
    const saved = PRODUCT.newRecord();
    rules = {
      findFirstIncompleteScreen: () => '',
      savedQuotes: {
        // Copies the quote at the time of the call, so a later call also brings what was changed
        // in `saved` meanwhile.
        retrieve: () => of(acceptedOutcome(structuredClone(saved))),
        applySavedQuote: (record, quote) => void Object.assign(record, quote),
      },
    };
    const currentSale = open();
    currentSale.refreshMergeBaseAndCheckPaid().subscribe();
    // Has to come after the refresh: the sale knows the quote with a "No", and the "Yes" is news
    // from the other side.
    saved.kyc = 'Yes';
    const sent: Proposal[] = [];
    for (const isSent of goesOut) {
      const send = (copy: Proposal) => {
        // Keeps a copy of what goes out, as the record may change afterwards. Without a request,
        // `send` returns undefined, and the entries wait for the next submit.
        if (isSent) sent.push(structuredClone(copy));
        return isSent ? of(acceptedOutcome(undefined)) : undefined;
      };
      const applyEntries = (copy: Proposal) => void (copy.firstName = 'Rohan');
      currentSale.submit({ applyEntries, send }, new FormGroup({}));
    }
    // Exactly one record goes out in both cases, and the "Yes" that Arvind got must not be in it
    // beside the name Rohan.
    expect(sent).toMatchObject([{ firstName: 'Rohan', kyc: 'No' }]);
  });
});
