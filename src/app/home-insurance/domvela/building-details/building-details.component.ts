import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { PropertyPageComponent, PropertySettings } from '../../shared/property-page.component';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';

@Component({
  selector: 'app-building-details',
  imports: [PropertyPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-property-page [record]="record" [formSettings]="formSettings" />`,
})
export default class BuildingDetailsComponent {
  private readonly domvelaService = inject(DomvelaService);
  protected readonly record = new OpenRecord(DOMVELA);
  protected readonly formSettings: PropertySettings<Domvela, void> = {
    asksForFloorAndOwner: false,
    verifyPinCode: (pinCode) => this.domvelaService.verifyPinCode(pinCode),
    send: (record) => this.domvelaService.saveBuildingDetails(record),
  };
}
