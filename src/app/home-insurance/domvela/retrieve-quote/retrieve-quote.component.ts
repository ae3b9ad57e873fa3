import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenQuoteComponent } from '../../../common/pending-quotes/open-quote.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';

@Component({
  selector: 'app-retrieve-quote',
  imports: [OpenQuoteComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-open-quote [product]="product" [backEnd]="backEnd" [mobileOf]="mobileOf" />`,
})
export default class RetrieveQuoteComponent {
  protected readonly product = DOMVELA;
  protected readonly backEnd = inject(DomvelaService);
  protected readonly mobileOf = ({ proposer }: Domvela) => proposer.mobileNumber;
}
