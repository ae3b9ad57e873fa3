/*
 * Runs PendingRequestsService against a fake back end and checks which requests go out, in what
 * order, and what remains to be sent afterwards. A test stores requests for a made-up sale, queues
 * replies in `answers`, and then calls `sendDueRequests`. Each call to the fake back end notes its
 * name in `sent` and uses up one queued reply. Once the queue is empty, requests are accepted, so
 * a test queues only the replies that matter to it.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of, Subject } from 'rxjs';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../backend/outcome';
import { GProposal, UploadFileData } from '../common.model';
import { CurrentSale } from '../record/current-sale';
import { PendingRequestsService } from './pending-requests.service';

/**
 * The cast is needed because the object has only the members that the service reads. `quoteId`
 * ignores its argument and returns the fixed id.
 */
const sale = (key: string, quoteId: string, isPaymentDone = 'No', isOfflinePaymentDone = 'No') =>
  ({
    product: { consent: { key }, quoteId: () => quoteId },
    // The service also calls `value` detached from its sale, so it must not depend on `this`.
    value: () => ({ isPaymentDone, isOfflinePaymentDone }),
  }) as unknown as CurrentSale<object>;
const currentSale = sale('P', 'Q1');
/**
 * Has the same quote id as `currentSale`, so only the product key can tell their requests apart.
 */
const other = sale('O', 'Q1');

const PROPOSAL = { proposal: { quoteId: 'Q1' } as GProposal };
const UPLOAD = { upload: { quoteId: 'Q1' } as UploadFileData };
const DONE = acceptedOutcome('');
/**
 * Names for the result of `sendDueRequests`, which covers only the quote of the sale passed in.
 * NOTHING_LEFT can therefore be returned while requests of another quote are still stored.
 */
const LEFT = true;
const NOTHING_LEFT = false;

describe('PendingRequestsService', () => {
  let answers: Outcome<string>[];
  let sent: string[];
  let service: PendingRequestsService;
  // Reads `answers` and `sent` when the request is made, not when the back end is built, so tests
  // can assign new replies between two calls.
  const answer = (name: string) => () => {
    sent.push(name);
    return of(answers.shift() ?? DONE);
  };
  const backEnd = { saveGProposerDetails: answer('proposal'), uploadDocument: answer('upload') };

  beforeEach(() => {
    [answers, sent] = [[], []];
    service = TestBed.inject(PendingRequestsService);
  });

  it('sends requests in their order until they have arrived', async () => {
    service.addPendingRequests(currentSale, PROPOSAL, UPLOAD);
    answers = [NO_REPLY];
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(LEFT);
    expect(await service.sendDueRequests(other, backEnd, { isPaid: false })).toBe(NOTHING_LEFT);
    // The proposal is accepted this time, so the upload that waited for it goes out in a second
    // pass of the same call.
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(
      NOTHING_LEFT,
    );
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(
      NOTHING_LEFT,
    );
    expect(sent).toEqual(['proposal', 'proposal', 'upload']);
  });

  it("doesn't send a running request again when another screen opens", async () => {
    const late = new Subject<Outcome<string>>();
    const slow = { ...backEnd, uploadDocument: () => late };
    service.addPendingRequests(currentSale, UPLOAD);
    const both = [
      service.sendDueRequests(currentSale, slow, { isPaid: false }),
      service.sendDueRequests(currentSale, backEnd, { isPaid: false }),
    ];
    await Promise.resolve();
    // A Subject doesn't replay values, so the reply may come only after the first call has
    // subscribed.
    late.next(DONE);
    expect(await Promise.all(both)).toEqual([NOTHING_LEFT, NOTHING_LEFT]);
    // The second call would have noted 'upload' here if it had used its own back end. It shared
    // the promise of the first call instead.
    expect(sent).toEqual([]);
  });

  it("doesn't let a hanging request delay another sale", async () => {
    service.addPendingRequests(other, PROPOSAL);
    // Not awaited, because NEVER doesn't emit and this promise never settles.
    void service.sendDueRequests(
      other,
      { ...backEnd, saveGProposerDetails: () => NEVER },
      { isPaid: false },
    );
    service.addPendingRequests(currentSale, UPLOAD);
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(
      NOTHING_LEFT,
    );
  });

  it('stops after a refusal, and keeps its text until a page shows it', async () => {
    service.addPendingRequests(currentSale, PROPOSAL, UPLOAD);
    answers = [refusedOutcome('Too old')];
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(
      NOTHING_LEFT,
    );
    // A request with a stored refusal is no longer due, and the upload was removed together with
    // the refused proposal.
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(
      NOTHING_LEFT,
    );
    expect(service.consumeRefusalMessages(other)).toEqual([]);
    expect(service.consumeRefusalMessages(currentSale)).toEqual(['Too old']);
    expect(service.consumeRefusalMessages(currentSale)).toEqual([]);
    expect(sent).toEqual(['proposal']);
  });

  it('names the quote of a refusal that comes after the next sale has begun', async () => {
    service.addPendingRequests(currentSale, UPLOAD);
    answers = [refusedOutcome('Too old')];
    await service.sendDueRequests(currentSale, backEnd, { isPaid: false });
    expect(service.consumeRefusalMessages(sale('P', 'Q2'))).toEqual(['Quote Q1: Too old']);
  });

  // The flag decides whether the refusal is stored. With 'Yes' the report stays and is sent twice;
  // with 'No' it is removed after one attempt. The upload goes out either way, because a refused
  // payment report doesn't remove later requests.
  it.each([
    [
      'is sent again, because the insurer has to know of the payment',
      'Yes',
      LEFT,
      ['Unknown payment'],
      2,
    ],
    ["is dropped if the quote isn't paid yet", 'No', NOTHING_LEFT, [], 1],
  ])('a refused report of a payment %s', async (_, isPaymentDone, isLeft, told, times) => {
    const paid = sale('P', 'Q1', isPaymentDone);
    const report = { ...PROPOSAL.proposal, ruvivoPayment: 'Yes' } as const;
    service.replacePostPaymentRequests(paid, { proposal: report });
    service.addPendingRequests(paid, UPLOAD);
    answers = [refusedOutcome('Unknown payment')];
    expect(await service.sendDueRequests(paid, backEnd, { isPaid: true })).toBe(isLeft);
    // Reading the messages also clears the stored refusal, which makes the report due again for
    // the next call.
    expect([sent, service.consumeRefusalMessages(paid)]).toEqual([['proposal', 'upload'], told]);
    expect(await service.sendDueRequests(paid, backEnd, { isPaid: true })).toBe(NOTHING_LEFT);
    expect(sent.filter((name) => name === 'proposal')).toHaveLength(times);
  });

  it('sends a refused report of a payment again during the next sale, without showing its refusal there', async () => {
    const paid = sale('P', 'Q1', 'Yes');
    const next = sale('P', 'Q2');
    service.replacePostPaymentRequests(paid, {
      proposal: { ...PROPOSAL.proposal, ruvivoPayment: 'Yes' },
    });
    answers = [
      refusedOutcome('Unknown payment'),
      refusedOutcome('Unknown payment'),
      refusedOutcome('Unknown payment'),
    ];
    await service.sendDueRequests(paid, backEnd, { isPaid: true });
    service.consumeRefusalMessages(paid);
    expect(await service.sendDueRequests(next, backEnd, { isPaid: false })).toBe(NOTHING_LEFT);
    // Returns no text for the other quote, but still clears the refusal. Without this call, the
    // third attempt below wouldn't be made.
    expect(service.consumeRefusalMessages(next)).toEqual([]);
    expect(await service.sendDueRequests(paid, backEnd, { isPaid: true })).toBe(LEFT);
    expect(service.consumeRefusalMessages(paid)).toEqual(['Unknown payment']);
    expect(sent).toHaveLength(3);
  });

  it('holds requests back until their payment has arrived, and drops them with the payment', async () => {
    service.replacePostPaymentRequests(currentSale, UPLOAD);
    await service.sendDueRequests(currentSale, backEnd, { isPaid: false });
    expect(sent).toEqual([]);
    await service.sendDueRequests(currentSale, backEnd, { isPaid: true });
    expect(sent).toEqual(['upload']);
    service.replacePostPaymentRequests(currentSale, UPLOAD);
    service.removePostPaymentRequests(currentSale);
    await service.sendDueRequests(currentSale, backEnd, { isPaid: true });
    expect(sent).toEqual(['upload']);
  });

  it('sends only the requests that follow the last of two payments', async () => {
    service.replacePostPaymentRequests(currentSale, PROPOSAL);
    service.replacePostPaymentRequests(currentSale, UPLOAD);
    await service.sendDueRequests(currentSale, backEnd, { isPaid: true });
    expect(sent).toEqual(['upload']);
  });

  // `before` is the offline payment flag at the time the requests are stored. If it was already
  // 'Yes', seeing 'Yes' later proves nothing about the new payment, so only `isPaid` releases the
  // requests.
  it.each([
    ['sends its requests once the insurer knows of a payment', 'No', ['upload']],
    [
      'keeps waiting if the insurer knew of an earlier payment, such as a cheque that bounced',
      'Yes',
      [],
    ],
  ])('after a payment without a clear reply, %s', async (_, before, due) => {
    service.replacePostPaymentRequests(sale('P', 'Q1', 'No', before), UPLOAD);
    const noted = sale('P', 'Q1', 'No', 'Yes');
    await service.sendDueRequests(noted, backEnd, { isPaid: false, hasOfflinePayment: true });
    expect(sent).toEqual(due);
    await service.sendDueRequests(noted, backEnd, { isPaid: true });
    expect(sent).toEqual(['upload']);
  });

  it('sends unanswered requests again during the next sale of the product', async () => {
    service.replacePostPaymentRequests(currentSale, UPLOAD);
    answers = [NO_REPLY];
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: true })).toBe(LEFT);
    // The upload became due in the first call and stays so in storage, so it is sent here although
    // `isPaid` is false.
    expect(await service.sendDueRequests(sale('P', 'Q2'), backEnd, { isPaid: false })).toBe(
      NOTHING_LEFT,
    );
    expect(sent).toEqual(['upload', 'upload']);
  });

  it('reports a missing reply only for the quote that is open, and still sends all requests of that quote', async () => {
    const next = sale('P', 'Q2');
    service.addPendingRequests(currentSale, PROPOSAL);
    service.addPendingRequests(
      next,
      { proposal: { quoteId: 'Q2' } as GProposal },
      { upload: { quoteId: 'Q2' } as UploadFileData },
    );
    // Both proposals go out in the first pass, in stored order, so this reply goes to Q1. Q2 is
    // accepted, and its upload follows in the second pass.
    answers = [NO_REPLY];
    expect(await service.sendDueRequests(next, backEnd, { isPaid: false })).toBe(NOTHING_LEFT);
    expect(sent).toEqual(['proposal', 'proposal', 'upload']);
    answers = [NO_REPLY];
    expect(await service.sendDueRequests(currentSale, backEnd, { isPaid: false })).toBe(LEFT);
  });

  it('stores nothing if there are no requests', async () => {
    service.addPendingRequests(currentSale);
    await service.sendDueRequests(currentSale, backEnd, { isPaid: true });
    expect(sessionStorage.getItem('owed')).toBeNull();
  });
});
