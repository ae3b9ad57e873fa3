/*
 * Runs the real router and its preloader with small route tables and records which files are
 * fetched ahead, and in which order. The count of pending requests decides whether the open screen
 * still loads, and session storage decides whether the user is a seller. Each navigation starts a
 * new round of preloads, so the tests open one address after another and look at each round
 * separately.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Route, Router, RouterPreloader, withPreloading } from '@angular/router';
import { LoaderService } from './loader/loader.service';
import { PreloadWhenIdle } from './preload-when-idle';

@Component({ selector: 'app-any', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {}

afterEach(() => {
  vi.unstubAllGlobals();
  sessionStorage.clear();
});

// The lists name the files expected after the home screen and then after the product screen opens.
// Sellers have nothing left for the second round, because the first one fetched it all.
it.each<[string, object, string[], string[], boolean?]>([
  ['a customer', {}, ['otp'], ['price']],
  ['a user of a partner session', { currentVMUser: '1', partnerSession: '{}' }, ['otp'], ['price']],
  [
    'a seller, followed by the other products',
    { currentVMUser: '1' },
    ['otp', 'one', 'start', 'price', 'two', 'other start'],
    [],
  ],
  [
    'a seller who signs in at once',
    { currentVMUser: '1' },
    ['otp', 'one', 'start', 'price', 'two', 'other start'],
    [],
    true,
  ],
])(
  'preloads the screens that may open next for %s',
  async (_, session, fromHome, fromProduct, early) => {
    // Replaces the idle callback by a timer without delay. Where the browser function is lacking,
    // the code would wait a full second each time.
    vi.stubGlobal('requestIdleCallback', (act: () => void) => setTimeout(act));
    const fetched: string[] = [];
    const fetch = <T>(name: string, file: T) => {
      if (!fetched.includes(name)) fetched.push(name); // browsers load a module only once
      return Promise.resolve(file);
    };
    const screen = (path: string, name = path): Route => ({
      path,
      pathMatch: 'full',
      loadComponent: () => fetch(name, ScreenComponent),
    });
    const table = (path: string, name: string, ...routes: Route[]): Route => ({
      path,
      loadChildren: () => fetch(name, routes),
    });
    TestBed.configureTestingModule({
      providers: [
        provideRouter(
          [
            { path: 'login', component: ScreenComponent },
            table(
              '',
              'shell',
              screen('', 'home'),
              screen('otp'),
              {
                path: 'line',
                children: [table('one', 'one', screen('', 'start'), screen('price'))],
              },
              table('two', 'two', screen('', 'other start')),
            ),
          ],
          withPreloading(PreloadWhenIdle),
        ),
      ],
    });
    TestBed.inject(RouterPreloader).setUpPreloading();
    const { pendingRequestCount } = TestBed.inject(LoaderService);
    const pause = () => new Promise((done) => setTimeout(done, 20));
    const open = async (address: string, ahead: string[]) => {
      pendingRequestCount.set(1); // the screen loads its data
      await TestBed.inject(Router).navigateByUrl(address);
      // Forgets the files that the navigation itself loaded, so that only preloads are counted
      // from here on.
      fetched.length = 0;
      await pause();
      expect(fetched).toEqual([]);
      pendingRequestCount.set(0);
      await vi.waitFor(() => expect(fetched).toEqual(ahead));
      // A second look after a pause catches files that are fetched in addition to the expected
      // ones.
      await pause();
      expect(fetched).toEqual(ahead);
    };

    if (early) {
      pendingRequestCount.set(1); // as long as a request runs, the shell isn't preloaded
      await TestBed.inject(Router).navigateByUrl('/login');
    } else await open('/login?from=portal', ['shell', 'home']);
    // The session is filled only after the sign-in page has opened, as in a real sign-in. The
    // preloader reads it anew after each navigation.
    for (const [key, value] of Object.entries(session)) sessionStorage.setItem(key, value);
    await open('/', fromHome);
    await open('/line/one', fromProduct);
  },
);

it('preloads the screens of the open product, although an earlier file hangs', async () => {
  vi.stubGlobal('requestIdleCallback', (act: () => void) => setTimeout(act));
  const hangs = vi.fn(() => new Promise<typeof ScreenComponent>(() => {}));
  const price = vi.fn(() => Promise.resolve(ScreenComponent));
  const start: Route = { path: '', pathMatch: 'full', component: ScreenComponent };
  TestBed.configureTestingModule({
    providers: [
      provideRouter(
        [
          start,
          { path: 'otp', loadComponent: hangs },
          { path: 'one', loadChildren: () => [start, { path: 'price', loadComponent: price }] },
        ],
        withPreloading(PreloadWhenIdle),
      ),
    ],
  });
  TestBed.inject(RouterPreloader).setUpPreloading();
  await TestBed.inject(Router).navigateByUrl('/');
  // The preloader must already be waiting for the file that hangs when the next screen opens.
  // Otherwise the test would not show that the wait is given up.
  await vi.waitFor(() => expect(hangs).toHaveBeenCalled());
  await TestBed.inject(Router).navigateByUrl('/one');
  // The router handles one round of preloads after the other, so this file is fetched only if the
  // end of the navigation has completed the first round.
  await vi.waitFor(() => expect(price).toHaveBeenCalled());
});
