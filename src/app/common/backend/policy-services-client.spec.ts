/*
 * Checks that the policy services client drops incomplete entries from a list without losing the
 * complete ones, and that it reads the PAN check strictly. Both tests pass a prepared reply
 * through the real client and compare the outcome.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { answered } from '../../../testing/answered';
import { Outcome } from './outcome';
import { PolicyHolder, PolicyServicesClient } from './policy-services-client';

const OFFICE = { subline: 'Health' };

// In the receipt case, R1 goes because it has no balance, while R2 stays although its balance is
// 0. Its missing `amount` becomes 0, and the texts '0' and '2' become numbers. `total` stays 2
// with one receipt left, because it comes from `totalRecords`.
it.each<[string, (client: PolicyServicesClient) => Observable<Outcome<unknown>>, object, object]>([
  [
    'receipt without a balance',
    (client) => client.getAllReceipts(OFFICE, 0, 10),
    {
      totalRecords: '2',
      receipts: [
        { receiptNumber: 'R1', balanceAmount: null },
        { receiptNumber: 'R2', balanceAmount: '0' },
      ],
    },
    { receipts: [{ receiptNumber: 'R2', amount: 0, balanceAmount: 0 }], total: 2 },
  ],
  [
    'bank without a name',
    (client) => client.getAllBanks(),
    { BANKS: { BANK: [{ NAME: null }, { NAME: 'Ruvivo' }] } },
    ['Ruvivo'],
  ],
  [
    'sales person without a code',
    (client) => client.getLgCodes(),
    [{ name: 'Anil Rao' }, { certificateNo: 'SF1', name: 'Meena Rao' }],
    [{ code: 'SF1', name: 'Meena Rao' }],
  ],
  [
    'policy without a number',
    (client) => client.searchPolicyForMail({} as PolicyHolder),
    [{ expiryDate: '31/12/2026' }, { policyCode: 'P2' }],
    [{ policyCode: 'P2', expiryDate: '' }],
  ],
])('a %s does not hide the others', (_, ask, reply, value) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const list = ask(TestBed.inject(PolicyServicesClient));
  expect(answered(list, reply)).toEqual({ ok: true, value });
});

// Both rows send the same `msg`, so only the type of `isValid` decides: the text is a refusal, the
// boolean is not.
it.each([
  ['true', false],
  [true, true],
])('accepts a PAN unless the text "true" says that it is taken: %j', (isValid, isFree) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const check = TestBed.inject(PolicyServicesClient).checkDedupeValidation({ panNumber: '' });
  expect(answered(check, { isValid, msg: 'Another customer has this PAN' }).ok).toBe(isFree);
});
