/*
 * Collects the remaining details of the proposal and saves them in the sale. The entries take two
 * paths: address, college, reference number and nominee live in the form and its draft, and reach
 * the record only when saveProposal submits them, whereas a chosen document goes straight into the
 * record. After a submit, the record is sent for a price again, and the policy summary comes next.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { pinCodeValidator, required } from '../../common/fields/validators';
import { ChosenFile } from '../../common/files/document';
import { FilesService } from '../../common/files/files.service';
import { UploadComponent } from '../../common/files/upload.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { AddressComponent } from '../../common/people/address.component';
import { createTwoAddressLineControls } from '../../common/people/address.form';
import { NomineeComponent } from '../../common/proposal/nominee.component';
import { createNomineeControls } from '../../common/proposal/nominee.form';
import { CurrentSale } from '../../common/record/current-sale';
import { STORAGE_FULL_MESSAGE } from '../../common/record/drafts';
import { MessageService } from '../../common/record/message.service';
import { Globals } from '../../common/session/globals';
import { OLVANE } from '../olvane.product';
import {
  applyPriceAndUpdateConsent,
  applyProposalEntries,
  ProposalEntries,
  readProposalEntries,
} from '../olvane.rules';
import { OlvaneService } from '../olvane.service';

/** Form for the student's address, college, nominee and document. */
@Component({
  selector: 'app-proposer-details',
  imports: [
    AddressComponent,
    NomineeComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    TextComponent,
    UploadComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = proposalForm.controls;
    @let file = currentSale.value().fileName;
    <ui-page title="Where does the student live and study?" [currentSale]="currentSale">
      <ui-section heading="Address">
        <ui-address isProposerAddress [form]="fields.address" />
      </ui-section>
      <ui-section heading="Studies">
        <div class="fields">
          <ui-text label="College" [control]="fields.college" />
          <ui-text
            label="Reference number"
            format="letters-digits"
            hint="Student number at Olvane"
            [control]="fields.referenceNumber"
          />
        </div>
      </ui-section>
      <ui-section heading="Nominee" hint="Receives the money if the student dies" data-of="Nominee">
        <ui-nominee
          relationLabel="Relationship to the student"
          [form]="fields.nominee"
          [relations]="nomineeRelations"
          [members]="[]"
        />
      </ui-section>
      <ui-section heading="Document">
        <ui-upload
          label="Supporting document (optional)"
          [maxMegabytes]="2"
          [fileName]="file"
          (fileChosen)="storeSupportingDocument($event)"
          (viewClicked)="filesService.openDocument(currentSale.value().uploadForm, file)"
        />
      </ui-section>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale"
        (buttonClicked)="saveProposal()"
      />
    </ui-page>
  `,
})
export default class ProposerDetailsComponent {
  private readonly olvaneService = inject(OlvaneService);
  private readonly messageService = inject(MessageService);
  protected readonly filesService = inject(FilesService);

  protected readonly currentSale = new CurrentSale(OLVANE);
  /**
   * One list serves three purposes: it fills the choices of the nominee section, is available to
   * the nominee controls, and goes to applyProposalEntries when the entries are applied. Keeping
   * it in one field stops these from drifting apart.
   */
  protected readonly nomineeRelations = inject(Globals).Kinfold_NomineeRelationShipsList;
  /**
   * The nesting must match what readProposalEntries returns, because setValue rejects missing or
   * extra keys at each level. The nominee controls get a function instead of the list, so they
   * read the relations when they call it.
   */
  protected readonly proposalForm = new FormGroup({
    address: new FormGroup({
      ...createTwoAddressLineControls(),
      pinCode: textControl(Validators.required, pinCodeValidator),
      city: textControl(),
    }),
    college: textControl(required('Enter the college')),
    referenceNumber: textControl(required('Enter the reference number')),
    nominee: new FormGroup(createNomineeControls(() => this.nomineeRelations)),
  });

  constructor() {
    // Starts from the entries already in the record, so a user who comes back to this screen finds
    // them again, and lets restoreAndTrackDraft work on them before they reach the form.
    this.proposalForm.setValue(
      this.currentSale.restoreAndTrackDraft(
        readProposalEntries(this.currentSale.value()),
        this.proposalForm,
      ),
    );
  }

  /** Stores the document in the record, but not in the form, whose draft would be a second copy in session storage. */
  protected storeSupportingDocument({ name, data }: ChosenFile): void {
    // Name and data change together. The name is what the upload field and the summary show, and
    // the data is what openDocument receives, so changing just one would pair a name with the
    // content of another file.
    this.currentSale.editRecord((copy) => {
      copy.fileName = name;
      copy.uploadForm = data;
    });
    // The edit above and the storing are separate steps. If storeRecord reports failure, the user
    // is told here, because choosing a file doesn't go through submit and its handling of
    // messages.
    if (!this.currentSale.storeRecord()) this.messageService.show(STORAGE_FULL_MESSAGE);
  }

  /**
   * Submits the form only. The document needs no step here, since storeSupportingDocument has
   * already put it in the record that send receives.
   */
  protected saveProposal(): void {
    this.currentSale.submit(
      {
        busyText: 'Saving the proposal',
        // Unlike the callback of the health form, this one returns its result, so whatever
        // applyProposalEntries returns reaches submit. The cast is unchecked: the form group has
        // to keep the shape of ProposalEntries.
        applyEntries: (record, entries) =>
          applyProposalEntries(record, entries as ProposalEntries, this.nomineeRelations),
        // Makes the same request as the health questions, now with the proposal entries in the
        // record, and the reply goes through the same applyPriceAndUpdateConsent. A change to
        // either function affects both screens.
        send: (record) => this.olvaneService.getCalculatePreminumService(record, 'accepted'),
        applyReply: applyPriceAndUpdateConsent,
        next: () => `${OLVANE.root}/policy-summary`,
      },
      this.proposalForm,
    );
  }
}
