/*
 * Collects the proposer's details and the declarations, saves them and then hands over to the KYC
 * check, which leads to the summary. The shared proposer form does the work and is steered by the
 * settings object here. Since the shared health settings expect other field names, the record
 * passes through toHealthRecord whenever they read or change it.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { KycService } from '../../../common/kyc/kyc.service';
import { SectionComponent } from '../../../common/look/section.component';
import { ANY_AGE } from '../../../common/people/ages';
import {
  ProposerFormComponent,
  ProposerFormSettings,
} from '../../../common/proposal/proposer-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { HealthPolicyRecord } from '../../shared/health.model';
import { SavedProposer } from '../nirvasa-replies';
import { getProposerWithNomineeDetails, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { applySavedStartDateAndFlags, updateSpouseGender } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { NIRVASA_HEALTH } from '../questions';

/** Returns the proposer and the insured people under the field names of other health products. */
const toHealthRecord = ({ cKYCNumber, insuredDetails, proposerDetails }: RootObject) =>
  ({
    cKYCNumber,
    insuredDetailsData: insuredDetails,
    proposerDetailsData: proposerDetails,
  }) as HealthPolicyRecord;

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [currentSale]="currentSale" [formSettings]="formSettings">
      <ui-section heading="Declarations">
        <ui-declarations
          [(declarationTicks)]="declarationTicks"
          [termsFileName]="currentSale.product.terms!"
          [isCustomer]="isCustomer"
        />
      </ui-section>
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  private readonly nirvasaService = inject(NirvasaService);
  private readonly kycService = inject(KycService);
  private readonly globals = inject(Globals);
  /**
   * A required view query throws if it is read before the view exists, so it is read only inside
   * prepareAndValidate and not while the fields are being set up.
   */
  private readonly declarationsComponent = viewChild.required(DeclarationsComponent);

  protected readonly isCustomer = inject(SellerService).isCustomer();
  protected readonly currentSale = new CurrentSale(NIRVASA);
  /**
   * Both declarations start ticked. The template binds this signal in both directions, so it
   * follows what the user unticks.
   */
  protected readonly declarationTicks = signal<readonly boolean[]>([true, true]);
  protected readonly formSettings: ProposerFormSettings<RootObject, SavedProposer> = {
    // Reads from a shallow copy whose proposer comes from getProposerWithNomineeDetails, so the
    // record's own proposerDetails property is not replaced merely by showing the form.
    readEntries: (record) =>
      HEALTH_PROPOSER_SETTINGS.readEntries(
        toHealthRecord({ ...record, proposerDetails: getProposerWithNomineeDetails(record) }),
      ),
    // The wrapper is a new object, but its proposer and insured people are the record's own, so
    // changes made inside them reach the record. The cKYCNumber is a plain value in the wrapper,
    // and a new one would be lost without being copied back.
    applyEntries: (record, entries) => {
      const healthRecord = toHealthRecord(record);
      HEALTH_PROPOSER_SETTINGS.applyEntries(healthRecord, entries);
      record.cKYCNumber = healthRecord.cKYCNumber;
    },
    getReadOnlyFields: (record) =>
      HEALTH_PROPOSER_SETTINGS.getReadOnlyFields(toHealthRecord(record)),
    correctionScreen: 'getquote',
    getTaxPapers: (record) => record.proposerDetails,
    getInsuredPeople: (record) => record.insuredDetails,
    health: NIRVASA_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    nomineeAgeLimits: ANY_AGE,
    asksWhichRelative: true,
    acceptsAnyCity: true,
    busyText: 'Saving the proposal',
    // The spouse's gender is updated before the declarations are checked, so the record has
    // changed even when errors are returned.
    prepareAndValidate: (record) => {
      updateSpouseGender(record);
      return this.declarationsComponent().getAndShowDeclarationErrors();
    },
    send: (record) => this.nirvasaService.saveProposer(record),
    applyReply: applySavedStartDateAndFlags,
    next: () => this.kycService.checkKycAndOpenSummary(this.currentSale),
  };
}
