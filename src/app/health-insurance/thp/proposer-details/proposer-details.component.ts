/*
 * Collects the proposer's details, saves the proposal and chooses the next step. The form works
 * through `formSettings`: the record is checked, sent and updated from the reply, and the campaign
 * code in that reply decides where the customer goes. For employees of the group, the page also
 * asks for declarations and documents. The types of stored and newly uploaded documents are kept
 * in two signals, which `listCurrentProposerDocumentTypes` combines for both the document rows and
 * the check before saving.
 */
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
import { getSummaryAddress } from '../../../common/product/screen-addresses';
import {
  ProposerFormComponent,
  ProposerFormSettings,
} from '../../../common/proposal/proposer-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { MessageService } from '../../../common/record/message.service';
import { ProofsService } from '../../../common/saved-quote/proofs.service';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { DocumentsComponent } from '../../../common/summary/documents.component';
import {
  PROPOSAL_FORM,
  REFERRAL_ZONE_DOCUMENT_RULES,
} from '../../../common/summary/documents.rules';
import { applySavedHealthProposal } from '../../shared/health-price';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import {
  createProposalRegistration,
  needsProposalConsent,
} from '../../shared/proposal-registration';
import { TESSEL_HEALTH } from '../questions';
import { GROUP_CAMPAIGN_CODE, isBoughtByGroupEmployee, ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { getRequiredTaxDocument, needsPanForSavedProposer, PAN_NEEDED_MESSAGE } from '../thp.rules';
import { SavedTesselProposal, ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, DocumentsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [currentSale]="currentSale" [formSettings]="formSettings">
      @if (asksForDeclarations) {
        @if (listDocumentRows().length) {
          <ui-section heading="Documents">
            <ui-documents
              [currentSale]="currentSale"
              [summarySettings]="{ backEnd: thpService }"
              [documentRows]="listDocumentRows()"
              [storedDocuments]="storedDocuments()"
              (documentUploaded)="updateDocumentsAfterUpload($event)"
            />
          </ui-section>
        }
        <ui-section heading="Declarations">
          <ui-declarations
            [(declarationTicks)]="declarationTicks"
            [termsFileName]="currentSale.product.terms!"
            [isCustomer]="isCustomer"
          />
        </ui-section>
      }
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  protected readonly thpService = inject(ThpserviceService);
  private readonly kycService = inject(KycService);
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly globals = inject(Globals);
  private readonly proofsService = inject(ProofsService);
  /**
   * Undefined unless the page asks for the declarations, because the template creates the
   * component only then.
   */
  private readonly declarationsComponent = viewChild(DeclarationsComponent);

  private readonly sellerService = inject(SellerService);
  protected readonly isCustomer = this.sellerService.isCustomer();
  protected readonly currentSale = new CurrentSale(THP);
  /**
   * `getAuthData` is called when a proposal is registered, not when the page opens, so a login in
   * between counts.
   */
  private readonly registerProposal = createProposalRegistration(
    this.currentSale,
    this.thpService,
    ({ referralStatus }) => ({
      referralStatus,
      isOTPVerified: this.sellerService.getAuthData() ? 'Not' : 'Yes', // like all proposals from a link
    }),
  );
  /**
   * Whether this page asks for the declarations. Employees of the insurer's group give them here, and then agree to the
   * proposal with a one-time code.
   */
  protected readonly asksForDeclarations = isBoughtByGroupEmployee(this.currentSale.value());
  /**
   * Declarations given earlier come back with both boxes ticked; otherwise the list starts empty.
   */
  protected readonly declarationTicks = signal<readonly boolean[]>(
    this.currentSale.value().declarations === 'Yes' ? [true, true] : [],
  );
  protected readonly storedDocuments = signal<readonly StoredDocument[]>([]);
  /**
   * Types of the documents that were uploaded on this page. They are needed because the list of stored documents can
   * fail to load after an upload.
   */
  private readonly uploadedDocumentTypes = signal<readonly string[]>([]);

  /**
   * The shared settings are spread first, so an entry below replaces a shared one of the same
   * name.
   */
  protected readonly formSettings: ProposerFormSettings<ThpPolicyModel, SavedTesselProposal> = {
    ...HEALTH_PROPOSER_SETTINGS,
    health: TESSEL_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    getRequiredTaxDocument,
    // Uses the same consent check as the other health proposals, but the label changes only on a
    // page that asks for the declarations.
    getButtonLabel: (record) =>
      this.asksForDeclarations && needsProposalConsent(record) ? 'Agree by code' : '',
    busyText: 'Saving the proposal',
    prepareAndValidate: (record) => {
      if (!this.asksForDeclarations) return [];
      record.declarations = 'Yes';
      // Missing documents are reported first. The declarations are checked, and their errors
      // shown, only once no document is missing, so the user sees one kind of problem at a time.
      const missingDocumentMessage = REFERRAL_ZONE_DOCUMENT_RULES.getMissingDocumentsMessage(
        record,
        this.listCurrentProposerDocumentTypes(),
        true,
      );
      // The empty list stands for "no errors" if the declarations aren't on the screen.
      return missingDocumentMessage
        ? [missingDocumentMessage]
        : (this.declarationsComponent()?.getAndShowDeclarationErrors() ?? []);
    },
    send: (record) => this.thpService.saveProposer(record),
    // Runs on the reply to `saveProposer`. The campaign code is copied separately here, and `next`
    // reads it from the record, so without this line `next` would decide by the old code.
    applyReply: (record, savedProposal) => {
      applySavedHealthProposal(record, savedProposal);
      record.campaignCode = savedProposal.campaignCode; // the next steps depend on it
    },
    // A group proposal goes straight to the summary. Others go through the KYC check first, which
    // receives `registerProposal` for the case that the customer stays on this screen.
    next: ({ campaignCode }) =>
      campaignCode === GROUP_CAMPAIGN_CODE
        ? getSummaryAddress(THP)
        : this.kycService.checkKycAndOpenSummary(this.currentSale, {
            onStayOnProposerScreen: this.registerProposal,
          }),
  };

  constructor() {
    // Class fields are set before the constructor body runs, so the sale and the services can be
    // used here.
    if (needsPanForSavedProposer(this.currentSale.value()))
      this.messageService.show(PAN_NEEDED_MESSAGE);
    // Stored documents matter only together with the declarations, so other customers cause no
    // request and their list stays empty.
    if (this.asksForDeclarations) this.getDocumentDetails();
  }

  private getDocumentDetails(): void {
    // `destroyRef` is passed explicitly because this method also runs after an upload, outside an
    // injection context, where `takeUntilDestroyed` couldn't find it by itself. It ends the
    // subscription when the user leaves the page.
    this.thpService
      .getDocumentDetails(this.currentSale.value().quoteId)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // If loading fails, the list keeps its earlier value. The failure is reported only if
        // nothing was uploaded on this page, since otherwise the uploaded types already show what
        // is there.
        if (outcome.ok) this.storedDocuments.set(outcome.value);
        else if (!this.uploadedDocumentTypes().length)
          this.messageService.show(...outcome.messages);
      });
  }

  protected updateDocumentsAfterUpload(fileType: string): void {
    // The type is noted before the list is loaded again, so the document counts at once, even if
    // that request fails.
    this.uploadedDocumentTypes.update((types) => [...types, fileType]);
    this.getDocumentDetails();
  }

  private listCurrentProposerDocumentTypes(): string[] {
    const { quoteId } = this.currentSale.value();
    const types = this.storedDocuments().map(({ fileType }) => fileType);
    // A document of a former proposer doesn't count for the present one. Types uploaded on this
    // page are added after this filter, so they count in any case: with A and B stored, B from a
    // former proposer and B uploaded again here, the result is A and B. A type can appear twice
    // once the list is reloaded.
    const typesOfCurrentProposer = types.filter(
      (type) => !this.proofsService.isDocumentOfFormerProposer(quoteId, type),
    );
    return [...typesOfCurrentProposer, ...this.uploadedDocumentTypes()];
  }

  /**
   * The template calls this, and it reads both signals, so the rows follow an upload or a reload
   * by themselves. The proposal form is left out of the rows, although the rules may list it.
   */
  protected listDocumentRows() {
    return REFERRAL_ZONE_DOCUMENT_RULES.listDocumentRows(
      this.currentSale.value(),
      this.listCurrentProposerDocumentTypes(),
    ).filter(({ fileType }) => fileType !== PROPOSAL_FORM);
  }
}
