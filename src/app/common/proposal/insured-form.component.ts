import {
  ChangeDetectionStrategy,
  Component,
  contentChild,
  DestroyRef,
  inject,
  input,
  OnInit,
  TemplateRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, FormRecord } from '@angular/forms';
import { Router } from '@angular/router';
import { QuoteFlags } from '../common.model';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { renameNominees } from '../people/nominees';
import { OpenRecord } from '../record/open-record';
import { summaryOf } from '../record/place';
import { Step } from '../record/step';
import { InsuredPeopleComponent } from './insured-people.component';
import { followSelf, peopleForm, PersonForm } from './insured-person.form';
import {
  eldestProblems,
  finishedPeople,
  Insured,
  InsuredEntries,
  InsuredQuestions,
} from './insured.rules';

export interface InsuredSettings<R, T>
  extends Omit<Step<R, T>, 'enter' | 'prepare'>, InsuredQuestions {
  entries(record: R): readonly Insured[];
  /** The same people, in the same order */
  enter(record: R, people: readonly Insured[]): void;
  /** The birth date that the price rests on, where it was given before the people. */
  elderMemberDob?(record: R): string;
}

/** Who the insured people are. An <ng-template let-person> inside its tag comes under each of them. */
@Component({
  selector: 'ui-insured-form',
  imports: [InsuredPeopleComponent, PageComponent, QuoteBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [record]="record()" [title]="title()" lead="As written on their identity papers.">
      <ui-insured-people
        #people
        [form]="form.controls.people"
        [questions]="settings()"
        [below]="below()"
        [eldest]="settings().elderMemberDob?.(record().value())"
      />
      <ui-quote-bar
        [record]="record()"
        action="Continue"
        (next)="people.goOn() || record().take(step(), form)"
      />
    </ui-page>
  `,
})
export class InsuredFormComponent<
  R extends QuoteFlags,
  T extends { flags?: Partial<QuoteFlags> } | void,
> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<InsuredSettings<R, T>>();
  readonly title = input('Who are they?');

  protected readonly below = contentChild(TemplateRef);
  private readonly screen = inject(DestroyRef);
  private readonly router = inject(Router);
  protected readonly form = new FormGroup({ people: new FormRecord<PersonForm>({}) });

  ngOnInit(): void {
    const record = this.record();
    const settings = this.settings();
    this.form.setControl('people', peopleForm(settings.entries(record.value()), settings));
    this.form.patchValue(record.draft(this.form.getRawValue(), this.form));
    followSelf(this.form.controls.people);
    const tellsPayment = !!settings.accept; // a mere save doesn't
    if (tellsPayment && record.value().sendLinkToCustomer === 'Yes') this.askForPayment();
  }

  protected step(): Step<R, T> {
    const { entries, enter, elderMemberDob, ...step } = this.settings();
    return {
      ...step,
      enter: (record, { people }: { people: Record<string, InsuredEntries> }) => {
        const before = structuredClone(entries(record));
        enter(record, finishedPeople(before, people));
        renameNominees(this.record().product.nominees?.(record), before, entries(record));
      },
      prepare: (record) =>
        elderMemberDob ? eldestProblems(entries(record), elderMemberDob(record)) : [],
    };
  }

  /** The customer may have paid by the link in the meantime. Then the summary opens. */
  private askForPayment(): void {
    const record = this.record();
    this.settings()
      .send(record.value())
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        if (!outcome.ok || outcome.value?.flags?.isPaymentDone !== 'Yes') return;
        record.change((copy) => {
          copy.isPaymentDone = 'Yes';
        });
        record.save();
        void this.router.navigateByUrl(summaryOf(record.product));
      });
  }
}
