/*
 * Builds the price screen, where plan, sum insured, term, covers and payments of a Devazu quote
 * can be changed. The parts of the template share one `quoteEditor`, which works on the record of
 * `currentSale` and gets new prices through its `priceStep`. Other policies and the manager code
 * are in a separate Angular form, whose entries the price step writes to the record. The
 * constructor fills this form before it lets the editor load missing prices. The edition decides
 * whether the top-up and the renewal question can appear.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SUM_INSURED_HINT } from '../../../../environments/insurer/health';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  createManagerCodeForm,
  getRequiredManagerCodeField,
  ManagerCodeComponent,
} from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import { createOtherPoliciesForm } from '../../../common/quote/other-policies.form';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { TermChoiceComponent } from '../../../common/quote/term-choice.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { withReferralReasonReset } from '../../shared/health-price';
import { TERM_CHOICE_WITH_DATES } from '../../shared/price-choices';
import {
  applyRecipientToProposer,
  getPriceBlockerMessage,
  setDefaultsAndLoadMissingPrices,
  wouldInstalmentsShortenTerm,
} from '../../shared/price-screen';
import { COVERS } from '../covers';
import { applyPrice } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { createPaymentsChoiceRestoringTopUp, PLAN_CHOICE, SUM_INSURED_CHOICE } from './choices';
import {
  applyInstalmentLimits,
  applyPriceScreenEntries,
  getPriceScreenEntries,
  needsManagerCode,
} from './premium.rules';
import { TopUpComponent } from './top-up.component';

@Component({
  selector: 'app-devazu-premium',
  imports: [
    AutoRenewalComponent,
    BenefitsButtonComponent,
    CoversComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PolicyTermsComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermChoiceComponent,
    TopUpComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the plan" linksOnPage="covered, terms" [quoteEditor]="quoteEditor">
      <ui-priced-choice
        heading="Plan"
        hint="Supreme and Elite can be upgraded"
        [quoteEditor]="quoteEditor"
        [pricedChoice]="planChoice"
        [disabled]="quoteEditor.hasLockedPlan()"
      >
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </ui-priced-choice>
      <ui-priced-sum
        [hint]="sumInsuredHint"
        [quoteEditor]="quoteEditor"
        [sumChoice]="sumInsuredChoice"
      />
      <ui-term-choice [quoteEditor]="quoteEditor" />
      <ui-covers [quoteEditor]="quoteEditor" [covers]="covers" />
      @if (devazuEdition.sellsTopUp) {
        <app-top-up [quoteEditor]="quoteEditor" />
      }
      <ui-priced-choice
        heading="Payments a year"
        [quoteEditor]="quoteEditor"
        [pricedChoice]="paymentsPerYearChoice"
        [disabled]="quoteEditor.hasLockedPlan() && wouldInstalmentsShortenTerm(currentSale.value())"
      />

      <ui-section heading="Other policies">
        <ui-other-policies [form]="priceScreenForm.controls.others" />
      </ui-section>
      @if (needsManagerCode) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="priceScreenForm.controls.manager" />
        </ui-section>
      }
      @if (asksAutoRenewal) {
        <app-auto-renewal [quoteEditor]="quoteEditor" />
      }
    </ui-price-page>
  `,
})
export default class DevazuPremiumComponent {
  private readonly devazuBackEnd = inject(BACK_END);
  protected readonly sumInsuredHint = SUM_INSURED_HINT;
  protected readonly devazuEdition = inject(EDITION);

  /**
   * Templates can reach only members of the component, hence these fields for imported constants
   * and functions.
   */
  protected readonly planChoice = PLAN_CHOICE;
  protected readonly sumInsuredChoice = SUM_INSURED_CHOICE;
  protected readonly covers = COVERS;
  protected readonly wouldInstalmentsShortenTerm = wouldInstalmentsShortenTerm;
  /**
   * Created for each screen, because the choice remembers the top-up that instalments removed. A
   * shared constant could carry it over to another quote.
   */
  protected readonly paymentsPerYearChoice = createPaymentsChoiceRestoringTopUp();

  /**
   * The order of the fields matters from here on: those below read `currentSale`, and
   * `quoteEditor` also needs the form and `needsManagerCode`.
   */
  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  /**
   * Both have to hold: the edition asks about renewal, and a bank's user is in session.
   */
  protected readonly asksAutoRenewal =
    this.devazuEdition.asksAutoRenewal && this.currentSale.isBankUser();
  protected readonly priceScreenForm = new FormGroup({
    others: createOtherPoliciesForm(),
    manager: createManagerCodeForm([]),
  });
  /**
   * Evaluated once, when the screen opens. Later changes to the record neither show nor hide the
   * section.
   */
  protected readonly needsManagerCode = needsManagerCode(this.currentSale.value());
  /**
   * The manager code is required to continue only if its section is shown; otherwise a field that
   * is not on the screen would stop the user.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the prices',
      applyEntries: applyPriceScreenEntries,
      // Changes the record before it is sent. For example, a direct customer with 3 years and 4
      // payments a year gets the price for 1 year without the top-up.
      prepareAndValidate: (record) => {
        applyInstalmentLimits(record);
        return [];
      },
      send: (record) => this.devazuBackEnd.calculatePremium(record),
      applyReply: withReferralReasonReset(applyPrice),
    },
    getMissingChoiceMessage: getPriceBlockerMessage,
    termChoice: TERM_CHOICE_WITH_DATES,
    form: this.priceScreenForm,
    requiresCompleteFormToShare: this.devazuEdition.requiresCompleteFormToShare,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      document: {
        productName: 'devazu',
        methods: ['message', 'email', 'download'],
        acceptsStaffEmail: true,
      },
      link: {
        backEnd: this.devazuBackEnd,
        // The edition chooses the premium for the link, which need not be the price shown on this
        // screen.
        getProposalDetails: (record) => ({
          premium: this.devazuEdition.getPremiumForLink(record),
          isOfflinePaymentDone: record.isOfflinePaymentDone,
        }),
      },
    },
    fieldsRequiredToContinue: this.needsManagerCode
      ? [getRequiredManagerCodeField(this.priceScreenForm.controls.manager)]
      : [],
    next: `${this.currentSale.product.root}/insurer-details`,
  });

  constructor() {
    const { priceScreenForm, currentSale } = this;
    // A disabled group does not count for the validity of the form, so the hidden code cannot make
    // it invalid.
    if (!this.needsManagerCode) priceScreenForm.controls.manager.disable();
    // `setValue` throws if the value of a control is missing, so the entries have to include the
    // manager even when that group is disabled.
    priceScreenForm.setValue(
      currentSale.restoreAndTrackDraft(getPriceScreenEntries(currentSale.value()), priceScreenForm),
    );
    // Has to come after the form is filled: a price request first writes the form's entries to the
    // record, and an empty form would replace the saved answers. It gets the edition's setting and
    // not the narrower field above, so the default for renewal does not depend on a bank's user.
    setDefaultsAndLoadMissingPrices(this.quoteEditor, this.devazuEdition.asksAutoRenewal);
  }
}
