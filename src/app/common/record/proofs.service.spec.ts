import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { OpenRecord } from './open-record';
import { Product } from './product';
import { ProofsService } from './proofs.service';

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Rao',
  birthDate: '14/03/1978',
  mobile: '9822014321',
  email: 'a@b.in',
  pan: 'ABCPM4321K',
  home: ['14 Lake View Road', 'Pune'],
};
type Proposal = typeof ARVIND & { otpVerified: boolean; kyc: string; ckycNo: string };

const PRODUCT = {
  recordKey: 'quote',
  newRecord: () => ({ ...ARVIND, otpVerified: false, kyc: 'No', ckycNo: '' }),
  quoteId: () => 'Q1',
  premium: () => 0,
  customer: (record: Proposal) => record,
  homes: ({ home }: Proposal) => [home],
  kyc: {
    target: {
      isVerified: ({ kyc }: Proposal) => kyc === 'Yes',
      mark: (record: Proposal, verified: string) => void (record.kyc = verified),
      ckycNo: ({ ckycNo }: Proposal) => ckycNo,
      dropCkycNo: (record: Proposal) => void (record.ckycNo = ''),
    },
  },
} as unknown as Product<Proposal>;

describe('a consent and a KYC check', () => {
  let proofs: ProofsService;
  const open = () => TestBed.runInInjectionContext(() => new OpenRecord(PRODUCT));
  const proven = ({ otpVerified, kyc }: Proposal) => [otpVerified, kyc];

  beforeEach(() => {
    sessionStorage.clear();
    TestBed.configureTestingModule({ providers: [provideRouter([])] });
    proofs = TestBed.inject(ProofsService);
  });

  it.each<[string, Partial<Proposal>, boolean, string]>([
    ['the mobile number', { mobile: '9822014322' }, false, 'Yes'],
    ['the home', { home: ['14 Lake View Road', 'Nashik'] }, false, 'Yes'],
    ['the name', { firstName: 'Rohan' }, false, 'No'],
    ['the birth date', { birthDate: '14/03/1979' }, false, 'No'],
    ['the PAN', { pan: 'ABCPM4321L' }, true, 'No'],
    ['the e-mail address', { email: 'b@b.in' }, true, 'Yes'],
    [
      'only how it is written',
      { firstName: 'ARVIND ', home: ['14, Lake View Road', 'PUNE'] },
      true,
      'Yes',
    ],
  ])('hold for what they were given for, when %s changes', (_, change, consent, kyc) => {
    const record = open();
    record.change((copy) => Object.assign(copy, { otpVerified: true, kyc: 'Yes' }));
    record.change((copy) => Object.assign(copy, change));
    expect(proven(record.value())).toEqual([consent, kyc]);
    // A saved quote that is taken in still has both.
    const saved = { ...ARVIND, ...change, otpVerified: true, kyc: 'Yes' };
    sessionStorage.setItem('quote', JSON.stringify(saved));
    expect(proven(open().value())).toEqual([consent, kyc]);
  });

  it.each([
    ['goes with a KYC check that no longer counts', '5001', ''],
    ['stays when it was typed since', '5002', '5002'],
  ])('the CKYC number %s', (_, typed, left) => {
    const record = open();
    record.change((copy) => Object.assign(copy, { kyc: 'Yes', ckycNo: '5001' }));
    record.change((copy) => Object.assign(copy, { mobile: '9822014322' }));
    expect(record.value().ckycNo).toBe('5001');
    record.change((copy) => Object.assign(copy, { pan: 'NOPPZ9999Z', ckycNo: typed }));
    expect(record.value()).toMatchObject({ kyc: 'No', ckycNo: left });
  });

  it('count again once they are given anew', () => {
    const record = open();
    const reported = () => proofs.reported('verified', PRODUCT, record.value());
    record.change((copy) => Object.assign(copy, { otpVerified: true }));
    record.change((copy) => Object.assign(copy, { mobile: '9822014322' }));
    expect(reported()).toBe('none');
    record.change((copy) => {
      proofs.note('consent', PRODUCT, copy);
      copy.otpVerified = true;
    });
    expect([record.value().otpVerified, reported()]).toEqual([true, 'verified']);
    // The back end has forgotten it: what it reports next is another one.
    record.change((copy) => Object.assign(copy, { mobile: '9822014323' }));
    proofs.reported('none', PRODUCT, record.value());
    expect(reported()).toBe('verified');
  });

  it('are not changed by what a KYC check writes', () => {
    const record = open();
    record.change((copy) => Object.assign(copy, { otpVerified: true, kyc: 'Yes' }));
    record.change((copy) =>
      proofs.enterChecked(PRODUCT, copy, () =>
        Object.assign(copy, { firstName: 'Arvind Kumar', pan: 'ABCPM4321L' }),
      ),
    );
    expect(proven(record.value())).toEqual([true, 'Yes']);
  });
});
