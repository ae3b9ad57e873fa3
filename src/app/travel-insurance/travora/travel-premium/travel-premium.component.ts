/*
 * Lets the customer choose sums insured and extra covers for a trip and shows the price that
 * results. The choices are defined once, outside the component, as functions that read and change
 * whichever record they are given. The quote editor connects them to the sale: it gets the price
 * from the service, handles sharing and knows the next screen. That screen depends on how complete
 * the travellers' details are.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { COVERS as WORDS } from '../../../../environments/insurer/travel';
import { assignKnownFields } from '../../../common/assign-to';
import { formatRupees } from '../../../common/fields/money';
import { CoversComponent } from '../../../common/quote/covers.component';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { Cover, PricedChoice } from '../../../common/quote/priced-choice';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { CurrentSale } from '../../../common/record/current-sale';
import { hasDraftAt } from '../../../common/record/drafts';
import { joinTexts } from '../../../common/summary/facts';
import { isTravellerComplete } from '../../shared/travellers';
import {
  COVER_KEYS,
  COVERS,
  getCoverSum,
  isCoverSelected,
  setCoverSelectionAndSum,
} from '../covers';
import { listPlanCoverKeys } from '../plans';
import { SUM_FIELDS, SUMS_INSURED } from '../sums';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { applyPrice, getTravellers } from '../travora.rules';
import { TravoraService } from '../travora.service';

/**
 * Selections are texts while the record holds numbers, so a sum of 500000 is read as the text
 * "500000" and converted back when chosen. A missing sum is an empty text.
 */
const SUM_INSURED_CHOICES = SUM_FIELDS.map((field) => {
  const choice: PricedChoice<TravoraModel, number> = {
    options: () => SUMS_INSURED[field].amounts,
    selection: ({ product }) => String(product[field] ?? ''),
    choose: ({ product }, sum) => {
      product[field] = Number(sum);
    },
  };
  // Adds the choice to the heading and hint of the same field, so that the template needs only one
  // list.
  return { ...SUMS_INSURED[field], choice };
});

/**
 * Covers all keys, whatever the plan. `isOffered` is evaluated per record, so the same list serves
 * each plan.
 */
const OFFERED_COVERS = COVER_KEYS.map((key): Cover<TravoraModel> => ({
  name: COVERS[key].name,
  // The sum is looked up in the record that is passed in, so the hint can't be a fixed text.
  getHint: ({ product }) =>
    joinTexts([WORDS[key], `Sum insured: ${formatRupees(getCoverSum(product, key))}`], '\n'),
  isOffered: ({ product }) => listPlanCoverKeys(product).includes(key),
  isOn: ({ product }) => isCoverSelected(product, key),
  // Selection and sum are changed together, so that the record doesn't keep a sum that contradicts
  // the selection.
  setOn: ({ product }, on) => setCoverSelectionAndSum(product, key, on),
}));

@Component({
  selector: 'app-travel-premium',
  imports: [CoversComponent, PricedSumComponent, PricePageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" [quoteEditor]="quoteEditor">
      @for (sum of sumInsuredChoices; track sum.heading) {
        <ui-priced-sum
          [heading]="sum.heading"
          [hint]="sum.hint"
          [quoteEditor]="quoteEditor"
          [sumChoice]="sum.choice"
        />
      }
      @if (listPlanCoverKeys(currentSale.value().product).length) {
        <ui-covers [quoteEditor]="quoteEditor" [covers]="offeredCovers" />
      }
    </ui-price-page>
  `,
})
export default class TravelPremiumComponent {
  private readonly travoraService = inject(TravoraService);

  protected readonly sumInsuredChoices = SUM_INSURED_CHOICES;
  protected readonly offeredCovers = OFFERED_COVERS;
  /**
   * Makes the imported function available to the template, which leaves out the covers if the plan
   * has none.
   */
  protected readonly listPlanCoverKeys = listPlanCoverKeys;
  protected readonly currentSale = new CurrentSale(TRAVORA);
  /**
   * Must come after `currentSale` and `travoraService`, because field initialisers run in order
   * and this one reads the sale straight away.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      send: (record) => this.travoraService.calculatePremium(record),
      applyReply: applyPrice,
    },
    // The only term is the duration of the trip. If there were no terms, `QuoteEditor` would clear the prices of the
    // extra covers after each change.
    termChoice: {
      // The single option and `selection` both use an empty text, so that the option counts as the
      // selected one. Its price is the premium in the record.
      options: (record) => [{ years: '', price: TRAVORA.premium(record), note: '' }],
      selection: () => '',
      choose: () => undefined,
    },
    sharing: {
      applyRecipient: ({ proposerDetails }, { mobile: mobileNumber, email: emailId }) =>
        assignKnownFields(proposerDetails, { mobileNumber, emailId }),
      link: {
        backEnd: this.travoraService,
        // Marks the record as a price calculation before the link is sent. The empty list means
        // that this step reports no problems.
        prepareAndValidate: (record) => {
          record.processType = 'calculatePremium';
          return [];
        },
      },
    },
    next: getScreenUrlAfterPrice(this.currentSale),
  });
}

/** Skips the travellers' form if it is complete, for example when the customer has only changed a sum insured. */
function getScreenUrlAfterPrice({ localState, value }: CurrentSale<TravoraModel>): string {
  // A draft for the travellers' screen means that entries there haven't been completed, so the
  // customer goes there even if the record itself is complete. The address is worked out once,
  // when the page is created.
  const travellersScreenUrl = `${TRAVORA.root}/insured-details`;
  const hasAllTravellerDetails = getTravellers(value()).every(isTravellerComplete);
  return hasAllTravellerDetails && !hasDraftAt(localState, travellersScreenUrl)
    ? `${TRAVORA.root}/proposer-details`
    : travellersScreenUrl;
}
