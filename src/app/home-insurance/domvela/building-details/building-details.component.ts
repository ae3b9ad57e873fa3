/*
 * Connects the shared property page to the current Domvela sale and to the service that checks PIN
 * codes and saves the building's details. The page gets both through its inputs, and this
 * component keeps no entries itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { PropertyPageComponent, PropertySettings } from '../../shared/property-page.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';

@Component({
  selector: 'app-building-details',
  imports: [PropertyPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-property-page [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class BuildingDetailsComponent {
  private readonly domvelaService = inject(DomvelaService);
  protected readonly currentSale = new CurrentSale(DOMVELA);
  protected readonly formSettings: PropertySettings<Domvela, void> = {
    asksForFloorAndOwner: false,
    // Arrow functions keep `this` bound to the component when the page calls them.
    verifyPinCode: (pinCode) => this.domvelaService.verifyPinCode(pinCode),
    send: (record) => this.domvelaService.saveBuildingDetails(record),
  };
}
