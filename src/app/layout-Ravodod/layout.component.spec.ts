/*
 * Opens the layout at a real address and checks which agent the session then works for. A wildcard
 * child accepts the rest of the address, so no real screen is involved.
 */
import { provideHttpClient } from '@angular/common/http';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { SellerService } from '../common/session/seller.service';
import { LayoutComponent } from './layout.component';

@Component({ changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class ScreenComponent {}

it.each([
  ['/health-insurance/ruvivo/devazu', 'VM204142'],
  ['/health-insurance/devazu', undefined],
])('opened at %s, it works in the name of agent %s', async (address, agentId) => {
  // A session stored by an earlier row could otherwise supply the agent of this one.
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([
        {
          path: '',
          component: LayoutComponent,
          children: [{ path: '**', component: ScreenComponent }],
        },
      ]),
    ],
  });
  await RouterTestingHarness.create(address);
  // Passes for the second row both without a session and with a session that has no agent.
  expect(TestBed.inject(SellerService).auth()?.agentId).toBe(agentId);
});
