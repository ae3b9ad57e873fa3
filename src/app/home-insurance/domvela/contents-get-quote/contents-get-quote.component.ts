/*
 * Extends the shared contents form with Domvela's own fields: the plan, terrorism cover and
 * accident cover for employees. These fields live in a separate form, created here and shown
 * inside the shared one. The shared form receives it in `formSettings`, together with the
 * functions that read its entries from the record and write them back. Two signals derived from it
 * control which employee fields are visible.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { COVERS } from '../../../../environments/insurer/homes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { TextComponent } from '../../../common/fields/text.component';
import { SectionComponent } from '../../../common/look/section.component';
import { ADULT_AGE_LIMITS, getBirthDateRange } from '../../../common/people/ages';
import { CoverComponent } from '../../../common/quote/cover.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { ContentsFormComponent, ContentsSettings } from '../../shared/contents-form.component';
import { CONTENTS_COVERS } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { getBuildingEntryErrors } from '../quote.rules';
import {
  applyDomvelaContentsEntries,
  createDomvelaContentsForm,
  getDomvelaContentsEntries,
} from './domvela-contents.form';

@Component({
  selector: 'app-contents-get-quote',
  imports: [
    ChoiceComponent,
    ContentsFormComponent,
    CoverComponent,
    DateComponent,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = domvelaContentsForm.controls;
    <app-contents-form [currentSale]="currentSale" [formSettings]="formSettings">
      <ui-section first hasSingleOptionGroup heading="Plan">
        <ui-choice hidesLabel label="Plan" [options]="planTypes" [control]="fields.planType" />
      </ui-section>
      <ui-cover name="Terrorism" [coverHint]="coverHints.Terrorism" [control]="fields.terrorism" />
      <ui-cover
        name="Accident cover for employees"
        [coverHint]="coverHints['Accident cover for employees']"
        [control]="fields.employees"
      >
        @if (coversEmployees()) {
          <div class="fields">
            <ui-text
              label="Number of employees"
              format="digits"
              [maxLength]="2"
              [control]="fields.count"
            />
            @for (birth of employeeBirthDateFields(); track $index) {
              <ui-date
                isBirthDate
                [label]="'Employee ' + ($index + 1) + ': date of birth'"
                [hint]="adultAgeLimits.hint"
                [max]="latestAdultBirthDate"
                [control]="birth"
              />
            }
          </div>
        }
      </ui-cover>
    </app-contents-form>
  `,
})
export default class ContentsGetQuoteComponent {
  private readonly domvelaService = inject(DomvelaService);
  private readonly sellerService = inject(SellerService);

  /**
   * The template looks up a hint by the cover's name, so the keys must match the names used there.
   */
  protected readonly coverHints = COVERS;
  protected readonly planTypes = inject(Globals).Domvela_ContentsPlanTypes;
  protected readonly adultAgeLimits = ADULT_AGE_LIMITS;
  /**
   * Calculated once, when the page is created, as the last birth date that the age limits for
   * adults allow.
   */
  protected readonly latestAdultBirthDate = getBirthDateRange(ADULT_AGE_LIMITS, new Date()).last;
  /**
   * Must be created before the signals and settings below, because fields are initialized in order
   * and these use the form.
   */
  protected readonly domvelaContentsForm = createDomvelaContentsForm();
  /**
   * Any value other than "Yes", including no choice yet, hides the number of employees and their
   * birth dates.
   */
  protected readonly coversEmployees = createFormSignal(
    this.domvelaContentsForm,
    ({ controls }) => controls.employees.value === 'Yes',
  );
  /**
   * A count of 3 shows the first three birth date fields. An empty count becomes 0 and shows none.
   * A count above the number of fields in the form, such as 99, shows those that exist, because
   * `slice` stops at the end.
   */
  protected readonly employeeBirthDateFields = createFormSignal(
    this.domvelaContentsForm,
    ({ controls }) => controls.births.controls.slice(0, Number(controls.count.value)),
  );

  protected readonly currentSale = new CurrentSale(DOMVELA);
  /**
   * The type of the entries is taken from the function that reads them, so a field added there
   * reaches these settings without a second declaration.
   */
  protected readonly formSettings: ContentsSettings<
    Domvela,
    ReturnType<typeof getDomvelaContentsEntries>
  > = {
    covers: CONTENTS_COVERS,
    // An empty text, because this product supplies no wording about the limits for sums.
    getSumLimitsText: () => '',
    asksAboutPieceValues: false,
    productFields: {
      form: this.domvelaContentsForm,
      getRecordedEntries: getDomvelaContentsEntries,
      applyEntries: applyDomvelaContentsEntries,
      asksForBirthDates: true,
    },
    // The form for the building uses the same check and the same service call, so a change to
    // either affects both pages.
    getPricingErrors: (record) => getBuildingEntryErrors(record, this.sellerService),
    // `isPerhapsSent` is read when the quote is requested, so the service gets its current value
    // and not the one from when the page opened.
    getQuoteForBuilding: (record) =>
      this.domvelaService.getQuoteForBuilding(record, this.currentSale.localState.isPerhapsSent),
  };
}
