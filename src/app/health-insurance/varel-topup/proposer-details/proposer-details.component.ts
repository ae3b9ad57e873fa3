/*
 * Builds the page on which the seller or customer enters the proposer of a top-up policy. The
 * shared proposer form does the input, and this component adds the price, illness rows and
 * declarations where the sale calls for them. What appears is decided once, from the record at the
 * time the page is created. The fields therefore depend on their order: the sale comes first, then
 * the choices read from it, then the illness form, and last the settings object, which hands all
 * of this to the shared form together with the callbacks for saving.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { PolicyServicesClient } from '../../../common/backend/policy-services-client';
import { formatRupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { IllnessRowsComponent } from '../../../common/medical/illness-rows.component';
import {
  applyIllnesses,
  getInitialIllnessEntries,
  IllnessesByPerson,
  IllnessRows,
} from '../../../common/medical/illness.form';
import {
  ProposerFormComponent,
  ProposerFormSettings,
} from '../../../common/proposal/proposer-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { applySavedHealthProposal } from '../../shared/health-price';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { SavedHealthProposal } from '../../shared/health-replies';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from '../edition';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { VarelTopupService } from '../varel-topup.service';

/**
 * The single key has to match the control name in `illnessesForm`, because the same shape is read
 * from the record and handed back to `applyEntries`.
 */
interface ProposerIllnessEntries {
  illnesses: IllnessesByPerson;
}

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, IllnessRowsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [currentSale]="currentSale" [formSettings]="formSettings">
      @if (showsPriceAndIllnesses) {
        <ui-section first heading="Your price">
          <p>
            <strong>{{ priceText() }}</strong> for
            {{ currentSale.product.termText(currentSale.value()) }}
          </p>
        </ui-section>
      }
      @for (person of illPeople; track person.id) {
        <ui-section [heading]="'Illnesses of ' + person.name">
          <ui-illness-rows
            [personName]="person.name"
            [illnessRows]="illnessesForm.controls.illnesses.controls[person.id]"
          />
        </ui-section>
      }
      @if (asksForDeclarations) {
        <ui-section
          heading="Declarations"
          [hint]="'For ' + currentSale.product.coverText(currentSale.value())"
        >
          <ui-declarations
            [(declarationTicks)]="declarationTicks"
            [extraDeclarations]="extraDeclarations"
            [termsFileName]="currentSale.productWithTermsAndOffers().terms!"
            [isCustomer]="isCustomer"
          />
        </ui-section>
      }
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  private readonly varelTopUpService = inject(VarelTopupService);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly globals = inject(Globals);
  private readonly sellerService = inject(SellerService);
  private readonly topUpEdition = inject(TOP_UP_EDITION);
  /**
   * Stays undefined as long as the template leaves out the declarations block, so its user needs a
   * fallback.
   */
  private readonly declarationsComponent = viewChild(DeclarationsComponent);

  protected readonly isCustomer = this.sellerService.isCustomer();
  protected readonly currentSale = new CurrentSale(inject(TOP_UP_PRODUCT));
  /**
   * Decides both whether the boxes are shown and whether `prepareAndValidate` asks for their
   * errors, so the two can't disagree.
   */
  protected readonly asksForDeclarations = this.topUpEdition.asksDeclarationsWithProposer(
    this.currentSale.value(),
  );
  protected readonly extraDeclarations = this.topUpEdition.getExtraDeclarations(
    this.currentSale.value(),
  );
  /**
   * A record with accepted declarations opens with each box ticked: two fixed ones plus one for
   * each extra declaration, so one extra gives `[true, true, true]`. Any other record starts with
   * an empty list.
   */
  protected readonly declarationTicks = signal<readonly boolean[]>(
    this.currentSale.value().declarations === 'Yes'
      ? [true, true, ...this.extraDeclarations.map(() => true)]
      : [],
  );

  /**
   * Whether this page also shows the price and asks for illnesses. Employees of the bank Tamrin have no separate pages
   * for them.
   */
  protected readonly showsPriceAndIllnesses = !Object.values(this.currentSale.product.steps)
    .flat()
    .includes('additional-medical');
  protected readonly priceText = computed(() =>
    formatRupees(this.currentSale.product.premium(this.currentSale.value())),
  );
  /**
   * The empty object also switches off what follows from it: `illPeople` becomes empty, the form
   * gets no rows and the template shows no illness section.
   */
  private readonly initialIllnessesByPerson = this.showsPriceAndIllnesses
    ? getInitialIllnessEntries(this.topUpEdition.healthQuestions, this.currentSale.value())
    : {};
  /**
   * Keeps the people who have an entry, in the order of `people()`. An entry counts by its key,
   * even if its list of illnesses is empty.
   */
  protected readonly illPeople = this.topUpEdition.healthQuestions
    .people(this.currentSale.value())
    .filter(({ id }) => id in this.initialIllnessesByPerson);
  /**
   * The rows are keyed by person id, because the template looks them up with
   * `controls[person.id]`.
   */
  protected readonly illnessesForm = new FormGroup({
    illnesses: new FormRecord<IllnessRows>(
      Object.fromEntries(
        this.illPeople.map(({ id }) => [id, new IllnessRows(this.initialIllnessesByPerson[id])]),
      ),
    ),
  });

  /**
   * `health` is passed on only if nobody has illness rows on this page. The spread of the
   * call-center part adds no `checkPan` key at all when the flag is off.
   */
  protected readonly formSettings: ProposerFormSettings<
    VarelTopUpPolicyModel,
    SavedHealthProposal,
    ProposerIllnessEntries
  > = {
    ...HEALTH_PROPOSER_SETTINGS,
    productFields: {
      form: this.illnessesForm,
      // Returns the entries that were read when the page was created, the same ones that the rows
      // were built from.
      getRecordedEntries: () => ({ illnesses: this.initialIllnessesByPerson }),
      // Without illness rows there is nothing to write, so the illnesses in the record stay as
      // they are.
      applyEntries: (record, { illnesses }) => {
        if (this.illPeople.length)
          applyIllnesses(this.topUpEdition.healthQuestions, record, illnesses);
      },
    },
    health: this.illPeople.length ? undefined : this.topUpEdition.healthQuestions,
    getRequiredTaxDocument: this.topUpEdition.getRequiredTaxDocument,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    ...(this.sellerService.getSellerFlags().enableCallcenterProducts && {
      // The customer number is undefined for a record without `ruvivoDetails`.
      checkPan: ({ campaignCode, ruvivoDetails }, panNumber, dob) =>
        this.policyServicesClient.checkDedupeValidation({
          panNumber,
          productName: campaignCode,
          dob,
          customerId: ruvivoDetails?.ruvivoCustomerId,
        }),
    }),
    busyText: 'Saving the proposal',
    // A sale that doesn't ask for declarations here returns no errors and keeps the value of
    // `declarations` in its record. Otherwise the result is the list of errors from the
    // declarations block.
    prepareAndValidate: (record) => {
      if (!this.asksForDeclarations) return [];
      record.declarations = 'Yes';
      return this.declarationsComponent()?.getAndShowDeclarationErrors() ?? [];
    },
    send: (record) => this.varelTopUpService.saveProposer(record),
    applyReply: applySavedHealthProposal,
    next: this.topUpEdition.createNextStepAfterProposer(this.currentSale),
  };
}
