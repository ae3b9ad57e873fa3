/*
 * Sets up the shared proposer page for Domvela. The class passes the sale and three functions that
 * take a record: they decide which paper is required, whether the relation of a spouse as nominee
 * is left out, and how the record is sent to the back end.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { findSpouseInSections, isSpouse } from '../../shared/proposer-accident.rules';
import { HomeProposerSettings, ProposerPageComponent } from '../../shared/proposer-page.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { needsPan } from '../quote.rules';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-proposer-page [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class ProposerDetailsComponent {
  private readonly domvelaService = inject(DomvelaService);
  private readonly sellerService = inject(SellerService);

  protected readonly currentSale = new CurrentSale(DOMVELA);
  protected readonly formSettings: HomeProposerSettings<Domvela, void> = {
    // The limit itself is still free: a premium of 50000 gives 'none', and 50001 gives 'PAN'.
    requiredPaper: (record) => (needsPan(record) ? 'PAN' : 'none'),
    // Looks only at the first element that `findSpouseInSections` returns, and leaves the relation
    // out unless `isSpouse` accepts it.
    omitsSpouseNomineeRelation: ({ homeProduct }) =>
      !isSpouse(findSpouseInSections(homeProduct)[0]),
    send: (record) => this.domvelaService.saveProposer(record),
  };
}
