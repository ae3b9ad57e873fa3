/*
 * Collects the student's identity, contact details and sum insured, has them priced, and leads on
 * to the price page. The constructor fills the form from the sale's record after the sale's draft
 * handling has had its say. On submit, the sale receives four steps as callbacks: copy the entries
 * into the record, send the request, apply the reply, and name the next address. The form's shape
 * has to agree with the functions in `olvane.rules` that read and write the record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { createFormSignal } from '../../common/fields/control-state';
import { formatRupeesShort } from '../../common/fields/money';
import { SelectComponent } from '../../common/fields/select.component';
import { textControl } from '../../common/fields/text-control';
import { required } from '../../common/fields/validators';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { ContactComponent, createContactForm } from '../../common/people/contact.component';
import { IdentityComponent } from '../../common/people/identity.component';
import { createIdentityControls } from '../../common/people/identity.form';
import { openSaleForFirstForm } from '../../common/record/open-first-form';
import { Globals } from '../../common/session/globals';
import { OLVANE } from '../olvane.product';
import {
  applyPriceAndUpdateConsent,
  applyStudentEntries,
  readStudentEntries,
  StudentEntries,
} from '../olvane.rules';
import { OlvaneService } from '../olvane.service';

/** Form for the student, the contact details and the sum insured. */
@Component({
  selector: 'app-get-quote',
  imports: [
    ContactComponent,
    IdentityComponent,
    PageComponent,
    PolicyTermsComponent,
    QuoteBarComponent,
    SectionComponent,
    SelectComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page title="Which student should be covered?" [currentSale]="currentSale">
      <ui-section heading="Student">
        <ui-identity isProposer [form]="studentForm.controls.student" />
      </ui-section>
      <ui-section heading="Student's contact details" hint="We will send the consent code here">
        <ui-contact [form]="studentForm.controls.contact" />
      </ui-section>
      <ui-section heading="Cover">
        <ui-select
          label="Sum insured"
          [options]="sumInsuredOptions"
          [control]="studentForm.controls.sumInsured"
        />
      </ui-section>
      <ui-policy-terms [documentName]="currentSale.product.terms!" />
      <ui-quote-bar
        buttonLabel="See the price"
        linksShownOnPage="terms"
        [currentSale]="currentSale.hasFormChanges() ? undefined : currentSale"
        [priceNote]="sumInsuredText()"
        (buttonClicked)="submitStudentEntries()"
      />
    </ui-page>
  `,
})
export default class GetQuoteComponent {
  private readonly olvaneService = inject(OlvaneService);

  /**
   * Opened in a field initializer, because the constructor body already reads the record from it.
   */
  protected readonly currentSale = openSaleForFirstForm(OLVANE);
  /**
   * The values are text, like the form control and the record's `suminsured`: a sum of 300000
   * becomes the value '300000'.
   */
  protected readonly sumInsuredOptions = inject(Globals).Olvane_SumsInsured.map((sum) => ({
    value: String(sum),
    label: formatRupeesShort(sum),
  }));
  /**
   * The keys and their nesting match `StudentEntries`, because `setValue` throws if a key is
   * missing or unknown. A control added here also needs a line in `readStudentEntries` and
   * `applyStudentEntries`.
   */
  protected readonly studentForm = new FormGroup({
    student: new FormGroup(createIdentityControls()),
    contact: createContactForm(),
    sumInsured: textControl(required('Choose the sum insured')),
  });

  /**
   * Follows the form and not the record, so the note shows a choice before it is submitted.
   */
  protected readonly sumInsuredText = createFormSignal(this.studentForm, ({ controls }) =>
    controls.sumInsured.value
      ? `${formatRupeesShort(controls.sumInsured.value)} sum insured`
      : 'Nothing chosen yet',
  );

  constructor() {
    this.studentForm.setValue(
      this.currentSale.restoreAndTrackDraft(
        readStudentEntries(this.currentSale.value()),
        this.studentForm,
      ),
    );
  }

  /**
   * The request gets a copy of the record with a blank reference number, so a number entered on a
   * later form is not sent from here but stays in the record.
   */
  protected submitStudentEntries(): void {
    this.currentSale.submit(
      {
        busyText: 'Getting the price',
        // The compiler can't check this cast. It holds as long as `studentForm` has the shape of
        // `StudentEntries`.
        applyEntries: (record, entries) => applyStudentEntries(record, entries as StudentEntries),
        // Without a reference number, `toPriceRequest` sends a placeholder, which the service expects from this form.
        send: (record) =>
          this.olvaneService.getCalculatePreminumService({ ...record, olvaneReferenceNumber: '' }),
        applyReply: applyPriceAndUpdateConsent,
        // Has to match a path in the product's routes and its `priceScreen`.
        next: () => `${OLVANE.root}/premium-details`,
      },
      this.studentForm,
    );
  }
}
