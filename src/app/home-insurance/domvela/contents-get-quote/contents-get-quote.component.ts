import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { COVERS } from '../../../../environments/insurer/homes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { formSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { TextComponent } from '../../../common/fields/text.component';
import { SectionComponent } from '../../../common/look/section.component';
import { ADULT_AGES, birthDateRange } from '../../../common/people/ages';
import { CoverComponent } from '../../../common/quote/cover.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { ContentsFormComponent, ContentsSettings } from '../../shared/contents-form.component';
import { CONTENTS_COVERS } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { pricingProblems } from '../quote.rules';
import {
  domvelaContentsEntries,
  domvelaContentsForm,
  enterDomvelaContents,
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
    @let fields = form.controls;
    <app-contents-form [record]="record" [settings]="settings">
      <ui-section first choice heading="Plan">
        <ui-choice hidesLabel label="Plan" [options]="planTypes" [control]="fields.planType" />
      </ui-section>
      <ui-cover name="Terrorism" [note]="words.Terrorism" [control]="fields.terrorism" />
      <ui-cover
        name="Accident cover for employees"
        [note]="words['Accident cover for employees']"
        [control]="fields.employees"
      >
        @if (hasEmployees()) {
          <div class="fields">
            <ui-text label="Number of employees" only="digits" [max]="2" [control]="fields.count" />
            @for (birth of birthDateFields(); track $index) {
              <ui-date
                birth
                [label]="'Employee ' + ($index + 1) + ': date of birth'"
                [hint]="adult.hint"
                [max]="latestBirthDate"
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
  private readonly domvela = inject(DomvelaService);
  private readonly seller = inject(SellerService);

  protected readonly words = COVERS;
  protected readonly planTypes = inject(Globals).Domvela_ContentsPlanTypes;
  protected readonly adult = ADULT_AGES;
  protected readonly latestBirthDate = birthDateRange(ADULT_AGES, new Date()).last;
  protected readonly form = domvelaContentsForm();
  protected readonly hasEmployees = formSignal(
    this.form,
    ({ controls }) => controls.employees.value === 'Yes',
  );
  protected readonly birthDateFields = formSignal(this.form, ({ controls }) =>
    controls.births.controls.slice(0, Number(controls.count.value)),
  );

  protected readonly record = new OpenRecord(DOMVELA);
  protected readonly settings: ContentsSettings<
    Domvela,
    ReturnType<typeof domvelaContentsEntries>
  > = {
    covers: CONTENTS_COVERS,
    limitsInWords: () => '',
    asksForPieces: false,
    own: {
      form: this.form,
      entries: domvelaContentsEntries,
      enter: enterDomvelaContents,
      asksForBirthDates: true,
    },
    prepare: (record) => pricingProblems(record, this.seller),
    getQuoteForBuilding: (record) =>
      this.domvela.getQuoteForBuilding(record, this.record.notes.isPerhapsSent),
  };
}
