import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { COVERS } from '../../../../environments/insurer/homes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { TextComponent } from '../../../common/fields/text.component';
import { SectionComponent } from '../../../common/look/section.component';
import { ADULT, birthDates } from '../../../common/people/ages';
import { CoverComponent } from '../../../common/quote/cover.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { ContentsFormComponent, ContentsSettings } from '../../shared/contents-form.component';
import { CONTENTS_COVERS } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { priceProblems } from '../quote.rules';
import { enterOwn, ownEntries, ownForm } from './employees';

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
        <ui-choice quiet label="Plan" [options]="planTypes" [control]="fields.planType" />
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
            @for (birth of births(); track $index) {
              <ui-date
                birth
                [label]="'Employee ' + ($index + 1) + ': date of birth'"
                [hint]="adult.hint"
                [max]="latest"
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
  protected readonly adult = ADULT;
  protected readonly latest = birthDates(ADULT, new Date()).last;
  protected readonly form = ownForm();
  protected readonly hasEmployees = follow(
    this.form,
    ({ controls }) => controls.employees.value === 'Yes',
  );
  protected readonly births = follow(this.form, ({ controls }) =>
    controls.births.controls.slice(0, Number(controls.count.value)),
  );

  protected readonly record = new OpenRecord(DOMVELA);
  protected readonly settings: ContentsSettings<Domvela, ReturnType<typeof ownEntries>> = {
    covers: CONTENTS_COVERS,
    limits: () => '',
    asksForPieces: false,
    own: { form: this.form, entries: ownEntries, enter: enterOwn, asksForBirthDates: true },
    prepare: (record) => priceProblems(record, this.seller),
    getQuoteForBuilding: (record) =>
      this.domvela.getQuoteForBuilding(record, this.record.notes.isPerhapsSent),
  };
}
