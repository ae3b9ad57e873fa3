import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { KycService } from '../kyc/kyc.service';
import { FactsComponent } from '../look/facts.component';
import { SectionComponent } from '../look/section.component';
import { illnessFacts } from '../medical/illness-facts';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { AddressComponent, addressFields } from '../people/address.component';
import { SameAddressComponent, sameAddressFields } from '../people/same-address.component';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { NomineeComponent, nomineeFields } from './nominee.component';
import { ProposerComponent, proposerFields } from './proposer.component';
import {
  finishedEntries,
  KnownEntries,
  Member,
  ProposerEntries,
  startingEntries,
} from './proposer.rules';
import { taxForm, TaxPapersComponent } from './tax-papers.component';
import { enterTax, TaxEntries, taxEntries, TaxPapers } from './tax-papers.rules';

export interface ProposerSettings<R, T> extends Omit<Step<R, T>, 'enter' | 'prepare'> {
  entries(record: R): KnownEntries;
  enter(record: R, entries: ProposerEntries): void;
  papers(record: R): TaxPapers;
  members(record: R): readonly Member[];
  occupations: readonly string[];
  /** What nominees can be to the proposer, as the back end calls it. */
  relations: readonly string[];
}

interface FormEntries extends ProposerEntries {
  tax: TaxEntries;
}

/** Who buys the policy, and who receives the money. */
@Component({
  selector: 'ui-proposer-form',
  imports: [
    AddressComponent,
    FactsComponent,
    NomineeComponent,
    PageComponent,
    ProposerComponent,
    QuoteBarComponent,
    SameAddressComponent,
    SectionComponent,
    TaxPapersComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let set = settings();
    <ui-page [record]="record()" title="Who is buying?" [lead]="lead()">
      <ui-section heading="Proposer">
        <ui-proposer
          [record]="record()"
          [form]="form"
          [occupations]="occupations()"
          [enter]="enterTyped"
          [entries]="entries"
        />
      </ui-section>

      <ui-section heading="Address">
        <ui-address own [form]="form.controls.proposer" />
      </ui-section>

      <ui-section heading="Tax papers">
        <ui-tax-papers [form]="form.controls.tax" [record]="record()" [papers]="set.papers" />
      </ui-section>

      <ui-section
        heading="Nominee"
        hint="Receives the money if the proposer dies"
        data-of="Nominee"
      >
        <ui-nominee
          [form]="form.controls.nominee"
          [relations]="set.relations"
          [members]="members()"
        />
        <ui-same-address short [form]="form.controls.nominee" />
      </ui-section>

      @if (illnesses().length) {
        <ui-section heading="Illnesses" hint="As told with the health questions">
          <ui-facts [facts]="illnesses()" />
        </ui-section>
      }
      <ui-quote-bar [record]="record()" action="Continue" (next)="record().take(step(), form)" />
    </ui-page>
  `,
})
export class ProposerFormComponent<R extends object, T> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<ProposerSettings<R, T>>();

  private readonly kyc = inject(KycService);
  protected readonly form = new FormGroup({
    proposer: new FormGroup({
      ...proposerFields(() => this.occupations()),
      ...addressFields(),
    }),
    tax: taxForm(),
    nominee: new FormGroup({
      ...nomineeFields(() => this.settings().relations),
      ...sameAddressFields(),
    }),
  });
  private readonly empty = this.form.getRawValue();

  protected readonly occupations = computed(() => [...this.settings().occupations].sort());
  protected readonly members = computed(() => this.settings().members(this.record().value()));
  protected readonly illnesses = computed(() => illnessFacts(this.members()));
  protected readonly verified = computed(() => this.kyc.isVerified(this.record()));
  protected readonly lead = computed(() => {
    const { firstName } = this.entries().proposer;
    return firstName && 'We filled in what we know. Please check it.';
  });

  ngOnInit(): void {
    this.form.setValue(this.record().draft(this.entries(), this.form));
  }

  protected readonly entries = (): FormEntries => {
    const { entries, papers } = this.settings();
    const record = this.record().value();
    return {
      ...startingEntries(this.empty, entries(record), this.members(), this.verified()),
      tax: taxEntries(papers(record)),
    };
  };

  protected readonly enterTyped = (record: R): void => {
    const { proposer, ...typed } = this.form.getRawValue();
    // A filled address would mean that the proposer is saved
    const { address1 } = this.entries().proposer;
    this.enter(record, { ...typed, proposer: { ...proposer, address1 } });
  };

  protected step(): Step<R, T> {
    return {
      ...this.settings(),
      enter: (record, entries: FormEntries) => this.enter(record, entries),
    };
  }

  private enter(record: R, { tax, ...typed }: FormEntries): void {
    const { entries, enter, papers, relations } = this.settings();
    enter(record, finishedEntries(typed, entries(record), relations));
    enterTax(papers(record), tax);
  }
}
