import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { createFormSignal } from '../fields/control-state';
import { SearchSelectComponent } from '../fields/search-select.component';
import { KycService } from '../kyc/kyc.service';
import { ContactComponent, createContactForm } from '../people/contact.component';
import { IdentityComponent } from '../people/identity.component';
import { createIdentityControls } from '../people/identity.form';
import { createOccupationControl } from '../people/occupation';
import { KycDetails } from '../product/product-kyc';
import { CurrentSale } from '../record/current-sale';
import {
  createIdentityNumberControls,
  IdentityNumbersComponent,
} from './identity-numbers.component';
import { TaxForm } from './tax-papers.component';
import { TaxEntries } from './tax-papers.rules';

export function createProposerControls(getOccupations: () => readonly string[]) {
  return {
    ...createIdentityControls(),
    ...createContactForm().controls,
    ...createIdentityNumberControls(),
    occupation: createOccupationControl(getOccupations),
  };
}

export interface RegisterEntries {
  proposer: Record<'firstName' | 'lastName' | 'cKYCNumber', string>;
  tax: TaxEntries;
}

type Fields = ReturnType<typeof createProposerControls>;
type OptionalField = 'gender' | 'occupation' | 'aadharNumber';

/**
 * Fields for the proposer's name, contact details, occupation and identity numbers. With a CKYC number, the KYC
 * register fills in the name and the PAN.
 */
@Component({
  selector: 'ui-proposer',
  imports: [ContactComponent, IdentityComponent, IdentityNumbersComponent, SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let proposer = form().controls.proposer;
    <ui-identity
      isProposer
      [form]="proposer"
      [isNameVerified]="isKycVerified()"
      [registeredMiddleName]="middleName()"
    />
    <ui-contact [form]="proposer" />
    @if (proposer.controls.occupation; as occupation) {
      <ui-search-select label="Occupation" [options]="occupations()" [control]="occupation" />
    }
    <ui-identity-numbers
      [form]="proposer"
      [isKycVerified]="isKycVerified()"
      [needsCkycNumberForCheck]="!currentSale().product.kyc?.isOptional"
      (kycCheckRequested)="fillInFromKycRegister()"
    />
  `,
  host: { class: 'stack' },
})
export class ProposerComponent<R extends object> {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly form = input.required<{
    controls: {
      proposer: { controls: Omit<Fields, OptionalField> & Partial<Pick<Fields, OptionalField>> };
      tax: TaxForm;
    };
  }>();
  readonly occupations = input<readonly string[]>([]);
  /** Writes the form's entries into the record, from which the KYC check reads them. */
  readonly applyEntries = input.required<(record: R) => void>();
  /** Returns the form's entries from the record, after the KYC register's reply has been written into it. */
  readonly readKycRegisterEntries = input.required<() => RegisterEntries>();
  /** Emits the details from the KYC register, so that the page can fill in other fields, such as the address. */
  readonly kycDetailsFound = output<KycDetails>();

  private readonly kycService = inject(KycService);
  private readonly birthDate = createFormSignal(
    computed(() => this.form().controls.proposer.controls.dateOfBirth),
    ({ value }) => value,
  );
  private readonly pan = createFormSignal(
    computed(() => this.form().controls.tax),
    ({ controls }) => controls.panNumber.value,
  );
  /**
   * Whether the KYC register has verified the proposer. False after a change of the PAN or date of birth, because the
   * form may now be about another person.
   */
  protected readonly isKycVerified = computed(() => {
    this.birthDate(); // tracks what `applyEntries` reads, because the form isn't a signal
    this.pan();
    const editedRecord = structuredClone(this.currentSale().value());
    this.applyEntries()(editedRecord);
    return this.kycService.isKycVerified(this.currentSale(), editedRecord);
  });

  protected readonly middleName = computed(() => {
    const { product, value } = this.currentSale();
    return product.customer(value()).middleName ?? '';
  });

  protected fillInFromKycRegister(): void {
    const { proposer, tax } = this.form().controls;
    const { firstName, lastName, cKYCNumber } = proposer.controls;
    const readKycRegisterEntries = this.readKycRegisterEntries();
    this.currentSale().applyEntries(this.applyEntries());
    this.kycService.verifyekyc(this.currentSale(), cKYCNumber.value, (details) => {
      const registerEntries = readKycRegisterEntries();
      firstName.setValue(registerEntries.proposer.firstName);
      lastName.setValue(registerEntries.proposer.lastName);
      cKYCNumber.setValue(registerEntries.proposer.cKYCNumber);
      // If the register has no PAN, keep the user's choice between PAN and Form 60.
      const paper = registerEntries.tax.panNumber
        ? registerEntries.tax.paper
        : tax.controls.paper.value;
      tax.setValue({ ...registerEntries.tax, paper });
      this.kycDetailsFound.emit(details);
    });
  }
}
