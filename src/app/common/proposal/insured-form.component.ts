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
import { TypedPeople } from '../people/typed-people';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { InsuredPeopleComponent } from './insured-people.component';
import { followSelf, PeopleForm, peopleForm } from './insured-person.form';
import {
  coverProblems,
  eldestProblems,
  finishedPeople,
  Insured,
  InsuredEntries,
  InsuredQuestions,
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
      lead="Enter the names as written on the identity documents."
    >
      <ng-content select="ui-message[top]" ngProjectAs="ui-message[top]" />
      @if (form(); as form) {
        <ui-insured-people
          [form]="form.controls.people"
          [questions]="settings()"
          [below]="below()"
          [eldest]="settings().elderMemberDob?.(record().value())"
          [edited]="record().edited()"
        />
      }
      <ui-quote-bar [record]="record()" action="Continue" (next)="goOn()" />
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
  protected readonly below = contentChild<TemplateRef<unknown>>('below');
  private readonly people = viewChild(InsuredPeopleComponent);
  protected readonly form = signal<FormGroup<{ people: PeopleForm }> | undefined>(undefined);
  private typed!: TypedPeople<R, Insured>;

  ngOnInit(): void {
    const record = this.record();
    const settings = this.settings();
    this.typed = new TypedPeople(record, (one) => settings.entries(one));
    const people = peopleForm(settings.entries(record.value()), settings);
    const form = new FormGroup({ people });
    form.patchValue(record.draft(form.getRawValue(), form));
    followSelf(people, settings.entries(record.value()));
    this.form.set(form);
    if (people.valid) this.tellMisfit(people.getRawValue());
  }

  /** The eldest's birth date may have been changed since everybody was entered. */
  private tellMisfit(people: Record<string, InsuredEntries>): void {
    const record = this.record().value();
    this.messages.show(
      ...this.checkEldest(record, finishedPeople(this.settings().entries(record), people)),
    );
  }

  private checkEldest(record: R, members = this.settings().entries(record)): string[] {
    const elderMemberDob = this.settings().elderMemberDob?.(record);
    if (!elderMemberDob) return [];
    const { root, steps } = this.record().product;
    const [[family, [start]]] = Object.entries(steps);
    const wayOut = this.seller.mayOpen(`${root}/${start}`)
      ? `go back to “${family}”`
      : 'ask the person who sent you the link to correct it, then open the link again';
    return eldestProblems(members, elderMemberDob, wayOut);
  }

  protected goOn(): void {
    if (!this.people()?.goOn()) this.record().take(this.step(), this.form());
  }

  private step(): Step<R, T> {
    const { entries, enter, ...step } = this.settings();
    return {
      ...step,
      enter: (record, { people }: { people: Record<string, InsuredEntries> }) =>
        enter(record, finishedPeople(entries(record), people)),
      prepare: (record) => {
        const problems = [...this.checkEldest(record), ...(step.prepare?.(record) ?? [])];
        if (step.asks.includes('wellness')) problems.push(...coverProblems(entries(record)));
        if (problems.length) this.people()?.openMisfit();
        return problems;
      },
      accept: (record, value) => {
        step.accept?.(record, value);
        this.typed.keepPlaces(record);
      },
    };
  }
}
