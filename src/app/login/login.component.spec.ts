/*
 * Drives the sign-in page through its real form and checks what the user sees and what is stored.
 * Each test opens the page with a small router, and those that submit the form replace the calls
 * of LoginService with fixed replies. SignInService stays real, so the tests also cover how a
 * reply becomes an outcome and how that outcome affects the entries.
 */
import { ApplicationRef, ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { environment } from '../../environments/environment';
import { NO_REPLY, refusedOutcome } from '../common/backend/outcome';
import { Globals } from '../common/session/globals';
import { SellerService } from '../common/session/seller.service';
import { LoginComponent } from './login.component';
import { LoginService } from './login.service';

@Component({ selector: 'app-any', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class HomeComponent {}

describe('the sign-in', () => {
  // Kept so that it can be put back after each test, because the environment is one object that
  // all tests here share.
  const { testSession } = environment;
  let hasMouse: boolean;
  beforeEach(() => {
    hasMouse = true;
    // The page asks matchMedia for a precise pointer to choose what to focus. The stub reads the
    // variable at the time of the call, so a test can change it before it opens the page.
    vi.stubGlobal('matchMedia', () => ({ matches: hasMouse }));
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    environment.testSession = testSession;
    sessionStorage.clear();
  });

  // Opens the address and returns the page's element. The empty route gives the app a home screen
  // to go to after a sign-in.
  async function open(address: string, globals: Partial<Globals> = {}): Promise<HTMLElement> {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'login', component: LoginComponent },
          { path: '', component: HomeComponent },
        ]),
      ],
    });
    // Has to come before the navigation, because the page looks for missing rights while it is
    // being created.
    Object.assign(TestBed.inject(Globals), globals);
    const harness = await RouterTestingHarness.create(address);
    return harness.routeNativeElement!;
  }

  it('offers a test session only if the environment has one', async () => {
    const tryOut = (page: HTMLElement) => page.querySelector<HTMLButtonElement>('button.thing');
    expect(tryOut(await open('/login'))).toBeNull();

    // A test module can't be configured again once it has been used, and this test opens the page
    // twice.
    TestBed.resetTestingModule();
    // Set before the page opens, because the component copies the value on creation.
    environment.testSession = { agentId: 'RORO', userName: 'tester' };
    tryOut(await open('/login'))!.click();
    const seller = TestBed.inject(SellerService);
    expect(seller.getAuthData()).toMatchObject({ agentId: 'RORO', userName: 'tester' });
    // A right that the test session doesn't name, such as enableCarPolicy, has to come out as
    // false.
    expect(seller.getSellerFlags()).toMatchObject({
      enableHealthPolicy: true,
      enableCarPolicy: false,
    });
  });

  it.each([
    ['the user name at a desktop', true, 'INPUT'],
    ['the title on a phone, where a keyboard would open', false, 'H1'],
  ])('focuses %s', async (_, isDesktop, focused) => {
    hasMouse = isDesktop;
    await open('/login');
    expect(document.activeElement!.tagName).toBe(focused);
  });

  it.each([
    ['is still signed in', { apikey: 'K1' }, ''],
    ['has to sign in again, as no key was found', undefined, 'VM204142'],
  ])('for a user who %s, fills in the name "%s"', async (_, APIKEYDTO, name) => {
    sessionStorage.setItem('globals', '{}');
    const page = await open('/login', { VMUSERDTO: { loginId: 'VM204142' }, APIKEYDTO });
    expect(page.querySelector('input')!.value).toBe(name);
  });

  it('trims the user name, but not the password', async () => {
    const page = await open('/login');
    // The empty reply ends the sign-in without a session, which is enough here, because only the
    // arguments matter.
    const ask = vi.spyOn(TestBed.inject(LoginService), 'loginMethod').mockResolvedValue({});
    const [name, password] = page.querySelectorAll('input');
    name.value = ' agent ';
    password.value = ' secret ';
    page.querySelector('form')!.requestSubmit();
    // The spaces of a password may belong to it, so they have to reach the service unchanged.
    expect(ask).toHaveBeenCalledWith('agent', ' secret ');
  });

  // Wrong credentials empty both fields. After the other failures the entries may well be right,
  // so the user shouldn't have to type them again.
  it.each([
    ['is refused', { errMsg: 'User name or password is not correct' }, ''],
    ['has no access', { status: 'N' }, 'typed'],
    ['gets no reply', {}, 'typed'],
  ])('for a user who %s, with %o, leaves both entries as "%s"', async (_, reply, left) => {
    const page = await open('/login');
    vi.spyOn(TestBed.inject(LoginService), 'loginMethod').mockResolvedValue(reply);
    const fields = [...page.querySelectorAll('input')];
    for (const field of fields) field.value = 'typed';
    page.querySelector('form')!.requestSubmit();
    // The reply arrives in a promise, and the message is rendered after that.
    await TestBed.inject(ApplicationRef).whenStable();
    expect(page.querySelector('ui-message')).not.toBeNull();
    expect(fields.map(({ value }) => value)).toEqual([left, left]);
  });

  it.each([
    ['clears a wrong one-time code', refusedOutcome('Wrong'), ''],
    ['keeps a one-time code that got no reply', NO_REPLY, 'K7-20x'],
  ])('%s', async (_, outcome, left) => {
    const page = await open('/login');
    // This message makes the page ask for a one-time code instead of showing the password form
    // again.
    const errMsg = 'Password is expired, Please change your password';
    const login = TestBed.inject(LoginService);
    vi.spyOn(login, 'loginMethod').mockResolvedValue({ errMsg });
    vi.spyOn(login, 'validateOTP').mockResolvedValue(outcome);
    // Fills the fields in the order of the page and submits the form. The first call meets two
    // fields and the second call one, because the page has changed to the code by then.
    const enter = async (...texts: string[]) => {
      page.querySelectorAll('input').forEach((input, at) => (input.value = texts[at]));
      page.querySelector('form')!.requestSubmit();
      await TestBed.inject(ApplicationRef).whenStable();
    };
    await enter('expired', 'Welcome@1');
    await enter('K7-20x');
    // A refused code is of no more use, but one that got no reply may still be valid.
    expect(page.querySelector('input')!.value).toBe(left);
  });

  it.each([
    ['/login?from=portal', 'portal'],
    ['/login', null],
  ])('%s stores where the user comes from', async (address, from) => {
    // The address without a source has to remove this older value, not merely leave it.
    sessionStorage.setItem('from', 'earlier');
    await open(address);
    expect(sessionStorage.getItem('from')).toBe(from);
  });
});
