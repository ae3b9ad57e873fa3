/*
 * Runs both guards through a real router and checks which questions they put to the user. Each
 * case fills the session storage, starts on a sale page, then tries the home screen and the logout
 * in turn. A fake `MatDialog` records the title and text of a question and closes at once without
 * an answer, so a guard that asks also refuses.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { of } from 'rxjs';
import { ConfirmDialogData } from '../common/look/confirm-dialog.component';
import { leaveGuard, logoutGuard } from './leave.guard';

/**
 * Shared by several cases, which spread it together with other models.
 */
const AHEAD = { notes: { 'Q-1': { isUnsaved: true } } };
const REPORT = { product: 'P', upload: { quoteId: 'Q-2' } };
/**
 * The same request twice. The expected text has "quote Q-2 has", so it fits only if the warning
 * names the quote once.
 */
const OWED = { owed: [REPORT, REPORT] };

// The columns are the case, the stored models, the questions before home and the questions before
// the logout. An empty list means that the page must open without a question.
it.each<[string, object, RegExp[], RegExp[]]>([
  ['nothing', {}, [], []],
  [
    'unsaved entries',
    AHEAD,
    [/^Leave .* Quote Q-1 is kept .* will be lost\.$/],
    [/^Leave this sale\?/],
  ],
  [
    'a sale without a quote number',
    { notes: { '': { isUnsaved: true } } },
    [/everything .* will be lost/],
    [/^Leave/],
  ],
  [
    'a quote that only its number can open again',
    { notes: { 'Q-1': { foundBy: 'number' } } },
    [/Quote Q-1 is kept as it was last saved\. You need the quote number .*write it down\.$/],
    [/^Leave/],
  ],
  [
    'a quote that nobody can open again',
    { notes: { 'Q-1': { foundBy: 'nothing' } } },
    [/can't open this quote again, so all entries will be lost\.$/],
    [/^Leave/],
  ],
  [
    'a quote that only the home screen can open again',
    { notes: { 'Q-1': { foundBy: 'home', isUnsaved: true } } },
    [],
    [/^Leave .* can't open this quote again/],
  ],
  [
    'a quote that waits on the home screen',
    { setAside: { 'Q-3': {} } },
    [],
    [/^Log out now\? Quote Q-3 can't be opened again after that\.$/],
  ],
  ['unsaved entries of a sale that has ended', { ...AHEAD, thankyouModel: {} }, [], []],
  [
    'a pending request',
    OWED,
    [],
    [/^Log out now\? .* quote Q-2 has .* of the same product.* lost\.$/],
  ],
  [
    'a pending request that only its own quote can send',
    { owed: [{ ...REPORT, ifPaid: true }] },
    [],
    [/ open that quote\./],
  ],
  [
    'unsaved entries and a pending request',
    { ...AHEAD, ...OWED },
    [/^Leave/],
    [/^Log out now\? .* Quote Q-1 is kept/],
  ],
])('home and the logout ask about %s', async (_, stored, atHome, atLogout) => {
  const asked: string[] = [];
  // Closing with `undefined` is what a dismissed dialog does, so it must not count as consent.
  const open = (_: unknown, { data }: { data: ConfirmDialogData }) => {
    asked.push(`${data.title} ${data.text}`);
    return { afterClosed: () => of(undefined) };
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'sale', children: [] },
        { path: 'home', canActivate: [leaveGuard], children: [] },
        { path: 'logout', canActivate: [logoutGuard], children: [] },
      ]),
      { provide: MatDialog, useValue: { open } },
    ],
  });
  sessionStorage.clear();
  // The storage is filled before the harness starts the router, so the guards meet the models as
  // they would after a reload.
  for (const [key, model] of Object.entries(stored)) {
    sessionStorage.setItem(key, JSON.stringify(model));
  }
  // This first navigation matters for the logout: with a page already open, a refusal keeps the
  // user there instead of redirecting to `/`.
  const harness = await RouterTestingHarness.create('/sale');
  for (const [address, questions] of [
    ['/home', atHome],
    ['/logout', atLogout],
  ] as const) {
    // Empties the array in place because `open` keeps writing to this same one.
    asked.length = 0;
    await harness.navigateByUrl(address).catch(() => undefined); // fails if the guard opens no page
    // Compares the number of questions too, so a second dialog for the same navigation fails the
    // test.
    expect(asked).toEqual(questions.map((question) => expect.stringMatching(question)));
  }
});
