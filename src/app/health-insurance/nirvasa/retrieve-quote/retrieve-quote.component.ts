import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { OpenQuoteComponent } from '../../../common/pending-quotes/open-quote.component';
import { SavedNirvasa } from '../nirvasa-replies';
import { NIRVASA } from '../nirvasa.product';
import { NirvasaService } from '../nirvasa.service';

@Component({
  selector: 'app-retrieve-quote',
  imports: [MatButton, OpenQuoteComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-open-quote [product]="product" [backEnd]="backEnd" [mobileOf]="mobileOf">
      <a matButton [routerLink]="product.root + '/search-pending-quotes'">
        Search by mobile number or status
      </a>
    </ui-open-quote>
  `,
})
export default class RetrieveQuoteComponent {
  protected readonly product = NIRVASA;
  protected readonly backEnd = inject(NirvasaService);
  protected readonly mobileOf = ({ parts }: SavedNirvasa) => parts.proposerDetails?.mobileNumber;
}
