/*
 * Shows one form for the proposer, the address, the tax papers, the nominees and, if the record
 * has one, a spouse with accident cover. The form is filled from the sale's record and its draft
 * when the page starts. After that the typed entries stay in the form until "Continue" runs the
 * step that writes them into the record, or until a KYC check needs some of them earlier. Such a
 * check can also bring back a registered address, which then replaces the one in the form. The
 * host page supplies the sale and the settings in which products differ.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
  OnInit,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignKnownFields } from '../../common/assign-to';
import { createFormSignal } from '../../common/fields/control-state';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { textControl } from '../../common/fields/text-control';
import { differsFromRegisteredTown, toRegisteredHome } from '../../common/kyc/kyc-home';
import { KycService } from '../../common/kyc/kyc.service';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { createFullAddressControls } from '../../common/people/address.form';
import { IdentityComponent } from '../../common/people/identity.component';
import { createNameAndBirthDateControls } from '../../common/people/identity.form';
import { createOccupationControl } from '../../common/people/occupation';
import { getNomineeHint } from '../../common/people/proposer-texts';
import {
  createSameAddressControls,
  SameAddressComponent,
} from '../../common/people/same-address.component';
import { KycDetails } from '../../common/product/product-kyc';
import { NomineeComponent } from '../../common/proposal/nominee.component';
import { createNomineeControls } from '../../common/proposal/nominee.form';
import {
  createProposerControls,
  ProposerComponent,
} from '../../common/proposal/proposer.component';
import {
  CheckPan,
  createTaxForm,
  RequiredTaxDocument,
  TaxPapersComponent,
} from '../../common/proposal/tax-papers.component';
import {
  applyTaxEntries,
  readTaxEntries,
  TaxEntries,
  TaxPapers,
} from '../../common/proposal/tax-papers.rules';
import { CurrentSale } from '../../common/record/current-sale';
import { MessageService } from '../../common/record/message.service';
import { Step } from '../../common/record/step';
import { Globals } from '../../common/session/globals';
import { getSameAddressLabel, toHomeAddressEntries } from './home-address';
import { deriveSpouseGender, findCoveredSpouse } from './proposer-accident.rules';
import {
  applyHomeProposerEntries,
  getHomeProposerEntries,
  HomeProposerEntries,
  HomeProposerRecord,
} from './proposer.rules';

/**
 * What a host page has to supply for its product. The `send` and `applyReply` given here become
 * part of the step that createProposerStep builds, while the page itself adds how entries are
 * written and what comes next.
 */
export interface HomeProposerSettings<R, T> extends Pick<Step<R, T>, 'send' | 'applyReply'> {
  /**
   * Tax document that the proposer has to give for this record. Without this function, or if it
   * returns undefined, the template asks for "PAN or Form 60".
   */
  requiredPaper?(record: R): RequiredTaxDocument;
  /** Whether the back end has no field for the relation of the spouse's nominee. */
  omitsSpouseNomineeRelation?(record: R): boolean;
  /** Checks at the back end that the PAN doesn't belong to another customer. */
  checkPan?: CheckPan<R>;
}

const ADDRESS_REPLACED_MESSAGE = 'We changed the address to the one in the KYC register';

/**
 * The tax entries have a key of their own because other rules write them: the step splits them off
 * before it passes the rest to applyHomeProposerEntries.
 */
interface ProposerFormEntries extends HomeProposerEntries {
  tax: TaxEntries;
}

/**
 * Takes the Aadhaar control out of the given object itself, not out of a copy, so pass it freshly
 * created controls. Without the control, the form's value has no such key either.
 */
function removeAadhaarField(fields: ReturnType<typeof createProposerControls>) {
  // TypeScript allows `delete` only on an optional property. This wider type makes aadharNumber
  // optional while the other controls stay required.
  const fieldsWithoutAadhaar: Omit<typeof fields, 'aadharNumber'> & Partial<typeof fields> = fields;
  delete fieldsWithoutAadhaar.aadharNumber;
  return fieldsWithoutAadhaar as Omit<typeof fields, 'aadharNumber'>;
}

/** Form for the proposer, a spouse with accident cover, and their nominees. */
@Component({
  selector: 'app-proposer-page',
  imports: [
    IdentityComponent,
    NomineeComponent,
    SameAddressComponent,
    PageComponent,
    ProposerComponent,
    QuoteBarComponent,
    SearchSelectComponent,
    SectionComponent,
    TaxPapersComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = proposerForm.controls;
    <ui-page title="Who is buying?" [currentSale]="currentSale()">
      <ui-section heading="Proposer">
        <ui-proposer
          [currentSale]="currentSale()"
          [form]="proposerForm"
          [occupations]="occupations"
          [applyEntries]="applyDetailsForKyc"
          [readKycRegisterEntries]="readEntriesFromRecord"
          (kycDetailsFound)="fillInKycAddress($event)"
        />
      </ui-section>

      <ui-section heading="Address">
        <ui-same-address [label]="sameAddressLabel()" [form]="fields.home" />
      </ui-section>

      <ui-section heading="Tax details">
        <ui-tax-papers
          [form]="fields.tax"
          [currentSale]="currentSale()"
          [getTaxPapers]="getProposerWithTaxPapers"
          [requiredPaper]="
            formSettings().requiredPaper?.(currentSale().value()) ?? 'PAN or Form 60'
          "
          [checkPan]="formSettings().checkPan"
          [birthDateControl]="fields.proposer.controls.dateOfBirth"
        />
      </ui-section>

      @if (hasCoveredSpouse()) {
        <ui-section heading="Spouse" hint="Also has accident cover" data-of="Spouse">
          <ui-identity [form]="fields.spouse" />
          <ui-search-select
            label="Occupation"
            [options]="occupations"
            [control]="fields.spouse.controls.occupation"
          />
        </ui-section>
        <ui-section
          heading="Nominee of the spouse"
          hint="Receives the money if the spouse dies"
          data-of="Nominee of the spouse"
        >
          <ui-nominee
            relationLabel="Relationship to the spouse"
            [form]="fields.spouse.controls.nominee"
            [relations]="nomineeRelations"
            [members]="nomineeCandidates().forSpouse"
          />
          <ui-search-select
            label="Occupation"
            [options]="occupations"
            [control]="fields.spouse.controls.nominee.controls.occupation"
          />
        </ui-section>
      }

      <ui-section heading="Nominee" [hint]="nomineeHint" data-of="Nominee">
        <ui-nominee
          [form]="fields.nominee"
          [relations]="nomineeRelations"
          [members]="nomineeCandidates().forProposer"
        />
        <ui-search-select
          label="Occupation"
          [options]="occupations"
          [control]="fields.nominee.controls.occupation"
        />
      </ui-section>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale()"
        (buttonClicked)="currentSale().submit(createProposerStep(), proposerForm)"
      />
    </ui-page>
  `,
})
export class ProposerPageComponent<R extends HomeProposerRecord, T> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<HomeProposerSettings<R, T>>();

  protected readonly nomineeHint = getNomineeHint();
  private readonly kycService = inject(KycService);
  private readonly globals = inject(Globals);
  private readonly messageService = inject(MessageService);
  private readonly injector = inject(Injector);
  protected readonly nomineeRelations = this.globals.HMV_NomineeRelationShipsList;
  /**
   * Sorts a copy, because sort() works in place and would otherwise reorder the list in Globals
   * for its other users.
   */
  protected readonly occupations = [...this.globals.Devazu_MasterOccupationsList].sort();

  /**
   * Field initializers run from top to bottom, so the two lists above have to stay above the form,
   * whose controls get callbacks that read them. The nominee form is created twice, because a
   * control can belong to only one parent group. The spouse group has no gender control, as that
   * value is derived from the proposer's gender.
   */
  protected readonly proposerForm = new FormGroup({
    proposer: new FormGroup(removeAadhaarField(createProposerControls(() => this.occupations))),
    home: new FormGroup({
      ...createSameAddressControls(createFullAddressControls()),
      area: textControl(),
    }),
    tax: createTaxForm(),
    spouse: new FormGroup({
      ...createNameAndBirthDateControls(),
      occupation: createOccupationControl(() => this.occupations),
      nominee: this.createNomineeForm(),
    }),
    nominee: this.createNomineeForm(),
  });

  /**
   * Looks in the contents section first and then in the building section. As a computed signal it
   * runs only when it is read, so it may be declared here although the required input has no value
   * until Angular sets it.
   */
  protected readonly hasCoveredSpouse = computed(
    () => !!findCoveredSpouse(this.currentSale().value().homeProduct),
  );
  protected readonly sameAddressLabel = computed(() =>
    getSameAddressLabel(this.currentSale().value()),
  );
  /** People to suggest as nominees: the proposer for the spouse, and an insured spouse for the proposer. */
  protected readonly nomineeCandidates = createFormSignal(this.proposerForm, (form) => {
    // The raw value includes disabled controls. Plain `value` would leave out the spouse group
    // while it is disabled, and its type would make each field optional.
    const { proposer, spouse } = form.getRawValue();
    const relationshipWithProposer = 'Spouse';
    // A "Male" proposer gives a "Female" candidate and the reverse. Any other value, also one that
    // is still empty, gives "Other".
    const gender = deriveSpouseGender(proposer.gender);
    return {
      forSpouse: [{ ...proposer, relationshipWithProposer }],
      forProposer: this.hasCoveredSpouse() ? [{ ...spouse, gender, relationshipWithProposer }] : [],
    };
  });

  /**
   * The required inputs can't be read in the constructor, so the form gets its final shape here.
   * The spouse group is disabled and the relation control removed before the entries are filled in
   * and the draft is tracked.
   */
  ngOnInit(): void {
    const { spouse } = this.proposerForm.controls;
    // A disabled group doesn't count for the validity of the whole form. Without this, fields that
    // the template doesn't show could keep the form invalid with nothing for the user to correct.
    if (!this.hasCoveredSpouse()) spouse.disable();
    if (this.formSettings().omitsSpouseNomineeRelation?.(this.currentSale().value())) {
      // The cast is needed because a typed group lets only optional controls be removed. Later
      // code must cope with the missing relation; getNomineeToSend, for example, treats it as an
      // empty text.
      (spouse.controls.nominee as FormGroup).removeControl('relation');
    }
    // patchValue skips entries that have no control, such as the relation removed above. setValue
    // would throw an error for them.
    this.proposerForm.patchValue(
      this.currentSale().restoreAndTrackDraft(this.readEntriesFromRecord(), this.proposerForm),
    );
  }

  /**
   * Returns the record's own proposer object, not a copy, so whatever is written to it lands in
   * the record. It doesn't use `this`, which is why the template can pass it on as a plain method.
   */
  protected getProposerWithTaxPapers({ proposer }: R): TaxPapers {
    return proposer;
  }

  protected createProposerStep(): Step<R, T> {
    // The settings come first, so the page's own properties below win if a name occurs in both.
    return {
      ...this.formSettings(),
      busyText: 'Saving the proposal',
      applyEntries: (record, { tax, ...entries }: ProposerFormEntries) => {
        applyHomeProposerEntries(record, entries);
        applyTaxEntries(record.proposer, tax);
      },
      next: () => this.kycService.checkKycAndOpenSummary(this.currentSale()),
    };
  }

  /**
   * An arrow function, because the template hands it to the proposer component as a bare function
   * and it would lose `this` as a method. It reads the record anew at each call, so it also
   * returns values that were written after the page was opened.
   */
  protected readonly readEntriesFromRecord = (): ProposerFormEntries => {
    const record = this.currentSale().value();
    return { ...getHomeProposerEntries(record), tax: readTaxEntries(record.proposer) };
  };

  /**
   * Writes the entries that a KYC check needs into the record. Omits the address, because the app considers this form
   * complete as soon as the record has the proposer's address.
   */
  protected readonly applyDetailsForKyc = ({ proposer }: R): void => {
    const { firstName, lastName, dateOfBirth, mobileNumber, emailId } =
      this.proposerForm.controls.proposer.getRawValue();
    // The record spells two of these fields differently from the form: dateOfBirth becomes
    // dateofBirth, and emailId becomes email.
    const nameAndMobile = { firstName, lastName, mobileNumber };
    assignKnownFields(proposer, { ...nameAndMobile, dateofBirth: dateOfBirth, email: emailId });
    applyTaxEntries(proposer, this.proposerForm.controls.tax.getRawValue());
  };

  /**
   * Replaces the address in the form with the one from the KYC details. Leaves the form alone if
   * the product doesn't use that address or the details have no first address line. The record
   * isn't changed here; it gets the new address when the step is submitted.
   */
  protected fillInKycAddress(kycDetails: KycDetails): void {
    const { product, value } = this.currentSale();
    if (!product.kyc!.address || !kycDetails.address1) return;
    const { home } = this.proposerForm.controls;
    const { sameAddress, ...typedAddress } = home.getRawValue();
    // While the box is ticked, the proposer's address is that of the insured home, so the
    // comparison needs the record's address and not the contents of the hidden fields.
    const currentAddress = sameAddress
      ? toHomeAddressEntries(value().homeProduct.propertyDetails)
      : typedAddress;
    const isOtherTown = differsFromRegisteredTown(currentAddress, kycDetails);
    if (!kycDetails.state && isOtherTown) return; // the new city is useless without its state
    const { address1, address2, address3, address4, ...registeredTown } =
      toRegisteredHome(kycDetails);
    // The area is emptied because it belonged to the previous street lines.
    const registeredAddressLines = { address1, address2, address3, address4, area: '' };
    // Later spreads win. With a current address in Pune, a registered address in Pune replaces
    // just the address lines and the area, so the city, state and PIN code stay. One in Nagpur
    // replaces the town's fields as well. The result must have exactly the keys of the address
    // controls, because setValue throws an error if one is missing or unknown.
    const newAddress = {
      ...currentAddress,
      ...registeredAddressLines,
      ...(isOtherTown && registeredTown),
    };
    this.messageService.show(
      isOtherTown
        ? `${ADDRESS_REPLACED_MESSAGE}. Enter the PIN code of this address`
        : ADDRESS_REPLACED_MESSAGE,
    );
    // The city field accepts a city that isn't in its list only as its initial value. The address fields are therefore
    // hidden for a moment, and created again with the new city.
    const fillInAddress = () => home.setValue({ ...newAddress, sameAddress: false });
    // With the box ticked the address fields are already hidden, so unticking it creates them with
    // the new values at once.
    if (sameAddress) return fillInAddress();
    // Ticks the box just to hide the fields. The new address must wait until Angular has rendered
    // this, or the existing city field would stay in place.
    home.controls.sameAddress.setValue(true);
    // The injector has to be passed because this runs in an event handler, outside an injection
    // context.
    afterNextRender(fillInAddress, { injector: this.injector });
  }

  private createNomineeForm() {
    return new FormGroup({
      ...createNomineeControls(() => this.nomineeRelations),
      occupation: createOccupationControl(() => this.occupations),
    });
  }
}
