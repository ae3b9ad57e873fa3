/*
 * Checks how the look-up validator handles late, missing, refused and outdated replies. Fake
 * timers control the typing pause and the time limit, and each test sends the replies by hand
 * through subjects. The field's status shows what the user would face, while `kept` shows what the
 * form would receive.
 */
import { FormControl } from '@angular/forms';
import { Subject } from 'rxjs';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../../common/backend/outcome';
import { revalidateFieldsNeedingRecheck } from '../../common/fields/repeat-checks';
import { createLookUpValidator } from './look-up-validator';

describe('lookUpValidator', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function open(isNeeded = false) {
    const answers: Record<string, Subject<Outcome<string>>> = {};
    const kept: (string | undefined)[] = [];
    const field = new FormControl('', { nonNullable: true });
    // Each request stores a new subject under its entry, so a repeated request replaces the
    // earlier one. `kept` records every call of `onResult`, including those with undefined.
    field.addAsyncValidators(
      createLookUpValidator(
        (entry) => entry,
        (entry) => (answers[entry] = new Subject()),
        (found) => kept.push(found),
        { isReplyRequired: () => isNeeded },
      ),
    );
    const enter = async (entry: string) => {
      field.setValue(entry);
      // 500 ms is longer than the typing pause of 400 ms, so the request has been sent when
      // `enter` resolves.
      await vi.advanceTimersByTimeAsync(500);
    };
    return { answers, enter, field, kept };
  }

  it.each([
    ['an optional look-up leaves the field valid', false, 'VALID'],
    ['a required look-up makes the field invalid', true, 'INVALID'],
  ])(
    'after 3 seconds without a reply, %s, and a late reply is still used',
    async (_, isNeeded, status) => {
      const { answers, enter, field, kept } = open(isNeeded);
      await enter('MH12');
      expect(field.status).toBe('PENDING');
      await vi.advanceTimersByTimeAsync(3_000);
      expect([field.status, kept]).toEqual([status, [undefined]]);
      answers['MH12'].next(acceptedOutcome('Pune'));
      expect([field.status, kept.at(-1)]).toEqual(['VALID', 'Pune']);
    },
  );

  it('repeats the request in the next step if there was no reply', async () => {
    const { answers, enter, field, kept } = open();
    await enter('MH12');
    answers['MH12'].next(NO_REPLY);
    expect(field.valid).toBe(true);
    revalidateFieldsNeedingRecheck(field);
    await vi.advanceTimersByTimeAsync(500);
    // Read from `answers` again, because the repeated request has created another subject.
    answers['MH12'].next(refusedOutcome('Unknown'));
    expect([field.errors, kept.at(-1)]).toEqual([{ refused: 'Unknown' }, undefined]);
  });

  it('uses only the reply for the latest entry, even after a failed request', async () => {
    const { answers, enter, field, kept } = open();
    await enter('MH12');
    // Held here because entering MH12 again later replaces it in `answers`.
    const first = answers['MH12'];
    await enter('KA01');
    first.next(acceptedOutcome('Pune'));
    expect([field.status, kept]).toEqual(['PENDING', []]);
    answers['KA01'].next(NO_REPLY);
    // The outdated reply was not stored as finished, so this entry needs a new request.
    await enter('MH12');
    answers['MH12'].next(acceptedOutcome('Pune'));
    expect([field.status, kept]).toEqual(['VALID', [undefined, 'Pune']]);
  });
});
