import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { SellerService } from '../common/session/seller.service';

/** Ends the session in this browser, and opens the page where the user can start a new one. */
@Component({
  selector: 'app-logout',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export default class LogoutComponent {
  constructor() {
    const sellerService = inject(SellerService);
    const isForSignIn = inject(ActivatedRoute).snapshot.queryParamMap.get('to') === 'login';
    const entry = isForSignIn ? undefined : sellerService.getPartnerSession()?.entry;
    sellerService.endSession();
    void inject(Router).navigateByUrl(entry ?? '/login');
  }
}
