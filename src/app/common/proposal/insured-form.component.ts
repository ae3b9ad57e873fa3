import {
  ChangeDetectionStrategy,
  Component,
  contentChild,
  inject,
  input,
  OnInit,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { PeopleDrafts } from '../people/people-drafts';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { InsuredPeopleComponent } from './insured-people.component';
import { PeopleForm, peopleForm, prefillFromProposer } from './insured-person.form';
import {
  eldestProblems,
  Insured,
  InsuredEntries,
  InsuredQuestions,
  peopleToSend,
  wellnessProblems,
} from './insured.rules';

export interface InsuredSettings<R, T> extends Omit<Step<R, T>, 'enter'>, InsuredQuestions {
  entries(record: R): readonly Insured[];
  /** The same people, in the same order. */
  enter(record: R, people: readonly Insured[]): void;
  /** The birth date that the price rests on, where it was given before the people. */
  elderMemberDob?(record: R): string;
}

/** Who the insured people are. Inside its tag: what stands `#below` each of them, and a message above all. */
@Component({
  selector: 'ui-insured-form',
  imports: [InsuredPeopleComponent, PageComponent, QuoteBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      [record]="record()"
      [title]="title()"
      intro="Enter the names as written on the identity documents."
    >
      <ng-content select="ui-message[top]" ngProjectAs="ui-message[top]" />
      @if (form(); as form) {
        <ui-insured-people
          [form]="form.controls.people"
          [questions]="settings()"
          [personTemplate]="personTemplate()"
          [eldestBirthDate]="settings().elderMemberDob?.(record().value())"
          [edited]="record().edited()"
        />
      }
      <ui-quote-bar [record]="record()" action="Continue" (next)="continueSale()" />
    </ui-page>
  `,
})
export class InsuredFormComponent<R extends object, T> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<InsuredSettings<R, T>>();
  readonly title = input('Who are the insured people?');

  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  /** By its name: an @if around the message is a template, too. */
  protected readonly personTemplate = contentChild<TemplateRef<unknown>>('below');
  private readonly people = viewChild(InsuredPeopleComponent);
  protected readonly form = signal<FormGroup<{ people: PeopleForm }> | undefined>(undefined);
  private peopleDrafts!: PeopleDrafts<R, Insured>;

  ngOnInit(): void {
    const record = this.record();
    const settings = this.settings();
    this.peopleDrafts = new PeopleDrafts(record, (one) => settings.entries(one));
    const people = peopleForm(settings.entries(record.value()), settings);
    const form = new FormGroup({ people });
    form.patchValue(record.withDraft(form.getRawValue(), form));
    prefillFromProposer(people, settings.entries(record.value()));
    this.form.set(form);
    if (people.valid) this.showEldestProblems(people.getRawValue());
  }

  /** The eldest's birth date may have been changed since everybody was entered. */
  private showEldestProblems(people: Record<string, InsuredEntries>): void {
    const record = this.record().value();
    this.messages.show(
      ...this.checkEldest(record, peopleToSend(this.settings().entries(record), people)),
    );
  }

  private checkEldest(record: R, members = this.settings().entries(record)): string[] {
    const elderMemberDob = this.settings().elderMemberDob?.(record);
    if (!elderMemberDob) return [];
    const { root, steps } = this.record().product;
    const [[family, [start]]] = Object.entries(steps);
    const advice = this.seller.mayOpen(`${root}/${start}`)
      ? `go back to “${family}”`
      : 'ask the person who sent you the link to correct it, then open the link again';
    return eldestProblems(members, elderMemberDob, advice);
  }

  protected continueSale(): void {
    if (!this.people()?.openNextIncomplete()) this.record().submit(this.step(), this.form());
  }

  private step(): Step<R, T> {
    const { entries, enter, ...step } = this.settings();
    return {
      ...step,
      enter: (record, { people }: { people: Record<string, InsuredEntries> }) =>
        enter(record, peopleToSend(entries(record), people)),
      prepare: (record) => {
        const problems = [...this.checkEldest(record), ...(step.prepare?.(record) ?? [])];
        if (step.asks.includes('wellness')) problems.push(...wellnessProblems(entries(record)));
        if (problems.length) this.people()?.openEldestMismatch();
        return problems;
      },
      accept: (record, value) => {
        step.accept?.(record, value);
        this.peopleDrafts.updateIdsInPlace(record);
      },
    };
  }
}
