import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { environment } from '../../environments/environment';
import { SellerService } from '../common/session/seller.service';
import { LoginComponent } from './login.component';

@Component({ selector: 'app-any', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class HomeComponent {}

describe('the sign-in', () => {
  const { testSession } = environment;
  afterEach(() => {
    environment.testSession = testSession;
    sessionStorage.clear();
  });

  async function open(address: string): Promise<HTMLElement> {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'login', component: LoginComponent },
          { path: '', component: HomeComponent },
        ]),
      ],
    });
    const harness = await RouterTestingHarness.create(address);
    return harness.routeNativeElement!;
  }

  it('opens without a user only where the environment offers it', async () => {
    const tryOut = (page: HTMLElement) => page.querySelector<HTMLButtonElement>('button.thing');
    expect(tryOut(await open('/login'))).toBeNull();

    TestBed.resetTestingModule();
    environment.testSession = { agentId: 'RORO', userName: 'tester' };
    tryOut(await open('/login'))!.click();
    const seller = TestBed.inject(SellerService);
    expect(seller.auth()).toMatchObject({ agentId: 'RORO', userName: 'tester' });
    expect(seller.flags()).toMatchObject({ enableHealthPolicy: true, enableCarPolicy: false });
  });

  it.each([
    ['/login?from=portal', 'portal'],
    ['/login', null],
  ])('%s says where the user comes from', async (address, from) => {
    sessionStorage.setItem('from', 'earlier');
    await open(address);
    expect(sessionStorage.getItem('from')).toBe(from);
  });
});
