import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { validator } from '../../../common/fields/validators';
import { KycService } from '../../../common/kyc/kyc.service';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { AddressComponent } from '../../../common/people/address.component';
import { contactForm } from '../../../common/people/contact.component';
import { personFields } from '../../../common/people/identity.form';
import { positionOf } from '../../../common/product/screen-addresses';
import { identityNumberFields } from '../../../common/proposal/identity-numbers.component';
import { ProposerComponent } from '../../../common/proposal/proposer.component';
import { taxForm, TaxPapersComponent } from '../../../common/proposal/tax-papers.component';
import { enterTax, TaxEntries, taxEntries } from '../../../common/proposal/tax-papers.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { AccidentUpdate } from '../accident-replies';
import { ACCIDENT_BACK_END, SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentRecord } from '../accident.model';
import { takePrice } from '../accident.rules';
import { enterProposer, ProposerEntries, proposerEntries } from '../proposer.rules';

interface FormEntries {
  proposer: ProposerEntries;
  tax: TaxEntries;
}

/** Who buys the policy. Birth date and occupation were told with the insured people. */
@Component({
  selector: 'app-proposer-details',
  imports: [
    AddressComponent,
    PageComponent,
    ProposerComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
    TaxPapersComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let proposer = form.controls.proposer;
    <ui-page
      title="Who is buying?"
      intro="We have filled in the details that we know. Please check them."
      [record]="record"
    >
      <ui-section heading="Proposer">
        <p class="soft">
          You can’t change the date of birth here.
          <a [routerLink]="peopleAddress">Correct it under “{{ stepName }}”</a>
        </p>
        <ui-proposer [record]="record" [form]="form" [enter]="enterTyped" [entries]="entries" />
      </ui-section>
      <ui-section heading="Address">
        <ui-address isProposer [needsState]="false" [form]="proposer" />
      </ui-section>
      <ui-section heading="Tax details">
        <ui-tax-papers
          [form]="form.controls.tax"
          [record]="record"
          [papers]="papers"
          [requiredPaper]="saleSettings.requiredPaper"
        />
        <ui-text
          capitals
          label="GST number (optional)"
          only="letters-digits"
          [max]="15"
          [control]="proposer.controls.gstNumber"
        />
      </ui-section>
      <ui-quote-bar action="Continue" [record]="record" (next)="record.submit(step, form)" />
    </ui-page>
  `,
})
export default class ProposerDetailsComponent {
  private readonly backEnd = inject(ACCIDENT_BACK_END);
  private readonly kyc = inject(KycService);
  protected readonly saleSettings = inject(SALE_SETTINGS);
  protected readonly record = new OpenRecord(this.saleSettings.product);

  /** Where the birth date is asked. Customers with a link may go there, too. */
  protected readonly peopleAddress = `${this.saleSettings.product.root}/insurer-details`;
  protected readonly stepName = positionOf(this.saleSettings.product, this.peopleAddress).name;
  protected readonly form = new FormGroup({
    proposer: new FormGroup({
      ...personFields(),
      ...contactForm().controls,
      ...identityNumberFields(),
      ...this.saleSettings.address(),
      gstNumber: textControl(
        validator((text) => /^[a-z\d]{15}$/i.test(text), 'Enter the 15 letters and digits'),
      ),
    }),
    tax: taxForm(),
  });
  protected readonly step: Step<AccidentRecord, AccidentUpdate> = {
    waiting: 'Saving the proposal',
    enter: (record, { proposer, tax }: FormEntries) => {
      enterProposer(record, proposer);
      enterTax(record.proposerDetails, tax);
    },
    send: (record) => this.backEnd.saveProposer(record),
    accept: takePrice,
    next: () => this.kyc.check(this.record),
  };

  protected readonly papers = ({ proposerDetails }: AccidentRecord) => proposerDetails;

  protected readonly entries = (): FormEntries => {
    const record = this.record.value();
    return { proposer: proposerEntries(record), tax: taxEntries(record.proposerDetails) };
  };

  /** Not the address: with one, the proposer would count as saved. */
  protected readonly enterTyped = (record: AccidentRecord): void => {
    const { proposer, tax } = this.form.getRawValue();
    const { address1 = '' } = record.proposerDetails;
    enterProposer(record, { ...proposer, address1 });
    enterTax(record.proposerDetails, tax);
  };

  constructor() {
    const { dateOfBirth } = this.form.controls.proposer.controls;
    this.form.patchValue(this.record.withDraft(this.entries(), this.form));
    dateOfBirth.disable();
  }
}
