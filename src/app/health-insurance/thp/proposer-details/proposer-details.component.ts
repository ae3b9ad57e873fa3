import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { StoredDocument } from '../../../common/common.model';
import { KycService } from '../../../common/kyc/kyc.service';
import { SectionComponent } from '../../../common/look/section.component';
import { summaryAddress } from '../../../common/product/screen-addresses';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../../common/proposal/proposer-form.component';
import { MessageService } from '../../../common/record/message.service';
import { OpenRecord } from '../../../common/record/open-record';
import { ProofsService } from '../../../common/saved-quote/proofs.service';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { DocumentsComponent } from '../../../common/summary/documents.component';
import { DOCUMENTS_BY_ZONE, PROPOSAL_FORM } from '../../../common/summary/documents.rules';
import { takeHealthProposal } from '../../shared/health-price';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { createProposalRegistration, needsConsent } from '../../shared/proposal-registration';
import { TESSEL_HEALTH } from '../questions';
import { GROUP_EDITION, isBoughtByEmployee, ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { lacksPan, PAN_NEEDED_MESSAGE, requiredPaper } from '../thp.rules';
import { SavedTesselProposal, ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, DocumentsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [record]="record" [settings]="settings">
      @if (asksDeclarations) {
        @if (documentRows().length) {
          <ui-section heading="Documents">
            <ui-documents
              [record]="record"
              [settings]="{ backEnd: thp }"
              [rows]="documentRows()"
              [documents]="documents()"
              (accepted)="noteDocument($event)"
            />
          </ui-section>
        }
        <ui-section heading="Declarations">
          <ui-declarations
            [(ticks)]="ticks"
            [terms]="record.product.terms!"
            [byCustomer]="isCustomer"
          />
        </ui-section>
      }
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  protected readonly thp = inject(ThpserviceService);
  private readonly kyc = inject(KycService);
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly globals = inject(Globals);
  private readonly proofsService = inject(ProofsService);
  private readonly declarations = viewChild(DeclarationsComponent);

  private readonly seller = inject(SellerService);
  protected readonly isCustomer = this.seller.isCustomer();
  protected readonly record = new OpenRecord(THP);
  private readonly registerProposal = createProposalRegistration(
    this.record,
    this.thp,
    ({ referralStatus }) => ({
      referralStatus,
      isOTPVerified: this.seller.auth() ? 'Not' : 'Yes', // as all that goes out from a link
    }),
  );
  /** Employees of the group declare here, and agree next. */
  protected readonly asksDeclarations = isBoughtByEmployee(this.record.value());
  protected readonly ticks = signal<readonly boolean[]>(
    this.record.value().declarations === 'Yes' ? [true, true] : [],
  );
  protected readonly documents = signal<readonly StoredDocument[]>([]);
  /** Types that were accepted here: they are on file, whether or not the list comes anew. */
  private readonly addedTypes = signal<readonly string[]>([]);

  protected readonly settings: ProposerSettings<ThpPolicyModel, SavedTesselProposal> = {
    ...HEALTH_PROPOSER_SETTINGS,
    health: TESSEL_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    requiredPaper,
    action: (record) => (this.asksDeclarations && needsConsent(record) ? 'Agree by code' : ''),
    waiting: 'Saving the proposal',
    prepare: (record) => {
      if (!this.asksDeclarations) return [];
      record.declarations = 'Yes';
      const missing = DOCUMENTS_BY_ZONE.missingMessage(record, this.typesOnFile(), true);
      return missing ? [missing] : (this.declarations()?.problems() ?? []);
    },
    send: (record) => this.thp.saveProposer(record),
    accept: (record, saved) => {
      takeHealthProposal(record, saved);
      record.campaignCode = saved.campaignCode; // what follows rests on it
    },
    next: ({ campaignCode }) =>
      campaignCode === GROUP_EDITION
        ? summaryAddress(THP)
        : this.kyc.check(this.record, { onStay: this.registerProposal }),
  };

  constructor() {
    if (lacksPan(this.record.value())) this.messages.show(PAN_NEEDED_MESSAGE);
    if (this.asksDeclarations) this.getDocumentDetails();
  }

  private getDocumentDetails(): void {
    this.thp
      .getDocumentDetails(this.record.value().quoteId)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        if (outcome.ok) this.documents.set(outcome.value);
        else if (!this.addedTypes().length) this.messages.show(...outcome.messages);
      });
  }

  protected noteDocument(fileType: string): void {
    this.addedTypes.update((types) => [...types, fileType]);
    this.getDocumentDetails();
  }

  private typesOnFile(): string[] {
    const { quoteId } = this.record.value();
    const types = this.documents().map(({ fileType }) => fileType);
    const own = types.filter((type) => !this.proofsService.isOfFormerProposer(quoteId, type));
    return [...own, ...this.addedTypes()];
  }

  protected documentRows() {
    return DOCUMENTS_BY_ZONE.rows(this.record.value(), this.typesOnFile()).filter(
      ({ fileType }) => fileType !== PROPOSAL_FORM,
    );
  }
}
