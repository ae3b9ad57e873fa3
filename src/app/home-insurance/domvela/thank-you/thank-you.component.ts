/*
 * Shows the end of a Domvela sale through the shared `ui-sale-end` component. This page supplies
 * the sale, the back end and the settings that differ by product, and has no logic of its own
 * beyond the text for what is covered.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  protected readonly currentSale = new CurrentSale(DOMVELA);
  protected readonly thankYouSettings: ThankYouSettings<Domvela> = {
    backEnd: inject(DomvelaService),
    // Uses only the proposer's first name: 'Ravi' gives "Ravi's home".
    getCoveredText: ({ proposer: { firstName } }) => `${firstName}'s home`,
    arePoliciesIssuedElsewhere: true,
  };
}
