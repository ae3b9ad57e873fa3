import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { partnerSession } from './auth.guard';
import { SellerService } from './seller.service';

@Component({ selector: 'ui-any', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {
  readonly agentId = inject(SellerService).auth()?.agentId;
}

it.each([
  ['/partner/start', 'VM204142'],
  ['/start', undefined],
])('opened at %s, the first screen works in the name of agent %s', async (address, agentId) => {
  sessionStorage.clear();
  const children = [{ path: 'start', component: ScreenComponent }];
  const session = { agentId: 'VM204142', flags: {} };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'partner', canActivate: [partnerSession(session)], children },
        ...children,
      ]),
    ],
  });
  const harness = await RouterTestingHarness.create();
  expect((await harness.navigateByUrl(address, ScreenComponent)).agentId).toBe(agentId);
});
