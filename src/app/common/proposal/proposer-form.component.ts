import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { createFormSignal } from '../fields/control-state';
import { IndependentProductFields } from '../fields/form-for';
import { textControl } from '../fields/text-control';
import { KycService } from '../kyc/kyc.service';
import { FactsComponent } from '../look/facts.component';
import { SectionComponent } from '../look/section.component';
import { listIllnessFacts } from '../medical/illness-facts';
import { HealthPart } from '../medical/medical.rules';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { AddressComponent } from '../people/address.component';
import {
  createFullAddressControls,
  createPinCodeAndCityControls,
  createTwoAddressLineControls,
} from '../people/address.form';
import { AgeLimits, LEGAL_AGE } from '../people/ages';
import { getNomineeHint } from '../people/proposer-texts';
import { createSameAddressControls, SameAddressComponent } from '../people/same-address.component';
import { getStepPosition } from '../product/screen-addresses';
import { getQuoteNumberHint } from '../quote/quote-number-hint';
import { CurrentSale } from '../record/current-sale';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { Insured } from './insured.rules';
import { NomineeComponent } from './nominee.component';
import { createNomineeControls } from './nominee.form';
import { createProposerControls, ProposerComponent } from './proposer.component';
import {
  getInitialProposerEntries,
  getProposerEntriesToSend,
  ProposerEntries,
  RecordEntries,
} from './proposer.rules';
import {
  CheckPan,
  createTaxForm,
  RequiredTaxDocument,
  TaxPapersComponent,
} from './tax-papers.component';
import { applyTaxEntries, readTaxEntries, TaxEntries, TaxPapers } from './tax-papers.rules';

export interface ProposerFormSettings<R, T, O = object> extends Omit<Step<R, T>, 'applyEntries'> {
  readEntries(record: R): RecordEntries;
  productFields?: IndependentProductFields<R, O>;
  applyEntries(record: R, entries: ProposerEntries): void;
  /** Returns the fields that the user has filled in on an earlier page and can't edit on this one. */
  getReadOnlyFields?(record: R): readonly (keyof ProposerEntries['proposer'])[];
  /** The screen on which the user can correct this page's read-only fields. By default, the product's first screen. */
  correctionScreen?: string;
  getTaxPapers(record: R): TaxPapers;
  /** By default, the proposer has to provide a PAN or a Form 60. */
  getRequiredTaxDocument?(record: R): RequiredTaxDocument;
  checkPan?: CheckPan<R>;
  getInsuredPeople(record: R): readonly Insured[];
  /** Set if this page lists the illnesses from the health questions. */
  health?: Pick<HealthPart<R>, 'people'>;
  occupations: readonly string[];
  /** The nominee's possible relations to the proposer, as the back end names them. */
  relations: readonly string[];
  /** By default, "Continue". */
  getButtonLabel?(record: R): string;
  /** By default, nominees have to be adults. */
  nomineeAgeLimits?: AgeLimits;
  /** Set if the back end accepts a city without a known state. */
  acceptsAnyCity?: true;
  /**
   * Set if the user has to pick the nominee when several people have the chosen relation, such as two sons. By default,
   * the first of them is filled in.
   */
  asksWhichRelative?: true;
}

interface FormEntries<O> extends ProposerEntries {
  tax: TaxEntries;
  /** The city to which the entered PIN code belongs. */
  pinCodeOf: string;
  own: O;
}

/**
 * Page for the proposer and the nominee. Products can put their own elements between the tags of this component. The
 * attribute `first` places an element at the top, `proposer` in the proposer's section, and `address` below the
 * address.
 */
@Component({
  selector: 'ui-proposer-form',
  imports: [
    AddressComponent,
    FactsComponent,
    NomineeComponent,
    PageComponent,
    ProposerComponent,
    QuoteBarComponent,
    RouterLink,
    SameAddressComponent,
    SectionComponent,
    TaxPapersComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let set = formSettings();
    <ui-page [currentSale]="currentSale()" title="Who is buying?" [intro]="intro()">
      <ng-content select="[first]" />
      <ui-section heading="Proposer">
        @if (form.controls.proposer.controls.dateOfBirth.disabled) {
          <p class="soft">
            The date of birth and gender are taken from the details of the insured people.
            @if (canOpenCorrectionStep()) {
              <a [routerLink]="correctionStep().address"
                >Correct them under “{{ correctionStep().step }}”</a
              >
            } @else {
              Ask the person who sent you the link to correct these details
            }
          </p>
        }
        <ui-proposer
          [currentSale]="currentSale()"
          [form]="form"
          [occupations]="sortedOccupations()"
          [applyEntries]="applyEntriesExceptAddress1"
          [readKycRegisterEntries]="getInitialFormEntries"
        />
        <ng-content select="[proposer]" />
      </ui-section>

      <ui-section heading="Address">
        <ui-address
          isProposerAddress
          [requiresKnownState]="!set.acceptsAnyCity"
          [form]="form.controls.proposer"
        />
        <ng-content select="[address]" />
      </ui-section>

      <ui-section heading="Tax details">
        <ui-tax-papers
          [form]="form.controls.tax"
          [currentSale]="currentSale()"
          [getTaxPapers]="set.getTaxPapers"
          [requiredPaper]="set.getRequiredTaxDocument?.(currentSale().value()) ?? 'PAN or Form 60'"
          [checkPan]="set.checkPan"
          [birthDateControl]="form.controls.proposer.controls.dateOfBirth"
        />
      </ui-section>

      <ui-section heading="Nominee" [hint]="nomineeHint" data-of="Nominee">
        <ui-nominee
          [form]="form.controls.nominee"
          [relations]="set.relations"
          [members]="insuredMembers()"
          [ageLimits]="nomineeAgeLimits()"
          [asksWhichRelative]="!!set.asksWhichRelative"
        />
        <ui-same-address
          [requiresKnownState]="!set.acceptsAnyCity"
          [form]="form.controls.nominee"
        />
      </ui-section>

      @if (illnessFacts().length) {
        <ui-section heading="Illnesses" hint="Taken from the answers to the health questions">
          <ui-facts [facts]="illnessFacts()" />
        </ui-section>
      }
      <ng-content />
      <ui-quote-bar
        [currentSale]="currentSale()"
        [buttonLabel]="set.getButtonLabel?.(currentSale().value()) || 'Continue'"
        (buttonClicked)="currentSale().submit(createProposerStep(), form)"
      />
    </ui-page>
  `,
})
export class ProposerFormComponent<R extends object, T, O extends object> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<ProposerFormSettings<R, T, O>>();

  private readonly kycService = inject(KycService);
  private readonly sellerService = inject(SellerService);
  protected readonly nomineeHint = getNomineeHint();
  protected readonly form = new FormGroup({
    proposer: new FormGroup({
      ...createProposerControls(() => this.sortedOccupations()),
      ...createFullAddressControls(),
    }),
    tax: createTaxForm(),
    pinCodeOf: textControl(),
    nominee: new FormGroup({
      ...createNomineeControls(
        () => this.formSettings().relations,
        () => this.nomineeAgeLimits(),
      ),
      ...createSameAddressControls({
        ...createTwoAddressLineControls(),
        ...createPinCodeAndCityControls(),
      }),
    }),
    own: new FormGroup({}),
  });
  private readonly emptyEntries = this.form.getRawValue();
  readonly proposerOccupation = createFormSignal(
    this.form,
    ({ controls }) => controls.proposer.controls.occupation.value,
  );

  protected readonly sortedOccupations = computed(() =>
    [...this.formSettings().occupations].sort(),
  );
  protected readonly insuredMembers = computed(() =>
    this.formSettings().getInsuredPeople(this.currentSale().value()),
  );
  protected readonly illnessFacts = computed(() =>
    listIllnessFacts(this.formSettings().health?.people(this.currentSale().value()) ?? []),
  );
  protected readonly nomineeAgeLimits = computed(
    () => this.formSettings().nomineeAgeLimits ?? LEGAL_AGE,
  );
  protected readonly correctionStep = computed(() => {
    const { product } = this.currentSale();
    const screens = Object.values(product.steps).flat();
    const screen =
      screens.find((stepScreen) => stepScreen === this.formSettings().correctionScreen) ??
      screens[0];
    const address = `${product.root}/${screen}`;
    return { address, step: getStepPosition(product, address).stepName };
  });
  protected readonly canOpenCorrectionStep = computed(() =>
    this.sellerService.canOpenAddress(this.correctionStep().address),
  );
  protected readonly isKycVerified = computed(() =>
    this.kycService.isKycVerified(this.currentSale()),
  );
  protected readonly intro = computed(() => {
    if (this.sellerService.getPartnerSession()?.isCustomer)
      return getQuoteNumberHint(this.currentSale(), true);
    const { firstName } = this.getInitialFormEntries().proposer;
    return firstName && 'We have filled in the details that we know. Please check them.';
  });

  ngOnInit(): void {
    const currentSale = this.currentSale();
    const { productFields } = this.formSettings();
    if (productFields) this.form.setControl('own', productFields.form);
    const entries: FormEntries<object> = this.getInitialFormEntries();
    this.form.patchValue(currentSale.restoreAndTrackDraft(entries, this.form));
    for (const field of this.formSettings().getReadOnlyFields?.(currentSale.value()) ?? []) {
      const control = this.form.controls.proposer.controls[field];
      control.setValue(entries.proposer[field]); // overwrites a draft from when the field was still editable
      control.disable();
    }
    this.clearOutdatedPinCode();
  }

  /**
   * Clears the PIN code in a draft if the city has changed since the code was entered. To detect this, stores the city
   * together with the code.
   */
  private clearOutdatedPinCode(): void {
    const { pinCodeOf: cityOfPinCode, proposer } = this.form.controls;
    const { city, pinCode } = proposer.controls;
    if (cityOfPinCode.value && cityOfPinCode.value !== city.value) pinCode.reset();
    for (const control of [city, pinCode]) {
      control.valueChanges.subscribe(() => control.dirty && cityOfPinCode.setValue(city.value));
    }
  }

  protected readonly getInitialFormEntries = (): FormEntries<O> => {
    const { readEntries, productFields, getTaxPapers } = this.formSettings();
    const record = this.currentSale().value();
    return {
      ...getInitialProposerEntries(
        this.emptyEntries,
        readEntries(record),
        this.insuredMembers(),
        this.isKycVerified(),
      ),
      tax: readTaxEntries(getTaxPapers(record)),
      pinCodeOf: '',
      own: productFields?.getRecordedEntries(record) ?? ({} as O),
    };
  };

  protected readonly applyEntriesExceptAddress1 = (record: R): void => {
    const { proposer, ...otherEntries } = this.form.getRawValue() as FormEntries<O>;
    // Keeps the recorded first address line instead of the entered one. Otherwise, `getInitialProposerEntries` would
    // assume that the proposer has been saved.
    const { address1 } = this.getInitialFormEntries().proposer;
    this.applyFormEntries(record, { ...otherEntries, proposer: { ...proposer, address1 } });
  };

  protected createProposerStep(): Step<R, T> {
    return {
      ...this.formSettings(),
      applyEntries: (record, entries: FormEntries<O>) => this.applyFormEntries(record, entries),
    };
  }

  private applyFormEntries(
    record: R,
    { tax: taxEntries, own: productEntries, ...personEntries }: FormEntries<O>,
  ): void {
    const { readEntries, applyEntries, productFields, getTaxPapers, relations } =
      this.formSettings();
    applyEntries(record, getProposerEntriesToSend(personEntries, readEntries(record), relations));
    productFields?.applyEntries(record, productEntries);
    applyTaxEntries(getTaxPapers(record), taxEntries);
  }
}
