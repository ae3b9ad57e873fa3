/*
 * Tests the guards of the Rozuvu links with a real router: the redirect for other users, and when
 * a stored sale is kept. The load helper imitates opening a page by faking the browser's
 * navigation type and building a new router. Session storage survives between two loads within a
 * test and is emptied after it.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import ENTRIES from './entries.routes';

it('redirects users whom the bank has not sent to the usual address of the product', async () => {
  await load('navigate', '/rozuvu-dv?status=new');
  expect(TestBed.inject(Router).url).toBe('/home-insurance/domvela?status=new');
});

const LINK = '/rozuvu-dv?from=Rozuvu';

afterEach(() => {
  vi.restoreAllMocks();
  sessionStorage.clear();
});

async function load(type: string, ...addresses: readonly string[]): Promise<void> {
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([
    { type } as unknown as PerformanceEntry,
  ]);
  // A new testing module brings a new router that hasn't navigated yet, as after a real page load.
  TestBed.resetTestingModule();
  // The guards stay, but the lazy children are replaced by an empty list, so no product screens
  // are loaded.
  const entries = ENTRIES.map((route) => ({ ...route, loadChildren: undefined, children: [] }));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        ...entries,
        { path: 'sale', children: [] },
        { path: 'home-insurance/domvela', children: [] },
      ]),
    ],
  });
  await RouterTestingHarness.create();
  for (const address of addresses) await TestBed.inject(Router).navigateByUrl(address);
}

it.each([
  ['opened again', 'navigate', [LINK], false],
  ['reloaded', 'reload', [LINK], true],
  ['reached from inside the app', 'navigate', ['/sale', LINK], true],
])(
  "keeps the last sale or clears it, for a bank's link that is %s",
  async (_, type, addresses, keepsSale) => {
    // The first load stands for the earlier visit. The sale is stored after it, so only the second
    // load can clear it.
    await load('navigate', LINK);
    sessionStorage.setItem('domvela', '{}');
    await load(type, ...addresses);
    expect('domvela' in sessionStorage).toBe(keepsSale);
    expect('partnerSession' in sessionStorage).toBe(true);
  },
);
