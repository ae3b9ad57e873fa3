/*
 * Collects illnesses in a form with one control per person, keyed by the person's ID. When the
 * page starts, the controls are built from the sale's record and its draft, and the template then
 * shows a section for each person who has one. Submitting hands the sale a step that writes the
 * entries back into the record.
 */
import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { FormGroup, FormRecord } from '@angular/forms';
import { ILLNESS } from '../../../environments/insurer/health';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { CurrentSale } from '../record/current-sale';
import { Step } from '../record/step';
import { IllnessRowsComponent } from './illness-rows.component';
import {
  applyIllnesses,
  getInitialIllnessEntries,
  IllnessesByPerson,
  IllnessRows,
} from './illness.form';
import { HealthPart } from './medical.rules';

/**
 * Leaves out `applyEntries`, which the page adds itself because it depends on the form's shape,
 * and `prepareAndValidate`.
 */
export interface IllnessFormSettings<R, T> extends Omit<
  Step<R, T>,
  'applyEntries' | 'prepareAndValidate'
> {
  /**
   * Supplies the people, whose IDs have to match the keys of the illness entries, and is also
   * needed to write the entries back.
   */
  health: HealthPart<R>;
  /** Set if the back end accepts illnesses that were diagnosed more than ten years ago. */
  acceptsAnyYear?: true;
}

/** Page that asks for the illnesses of each person who has a "Yes" to a health question. */
@Component({
  selector: 'ui-illness-form',
  imports: [IllnessRowsComponent, PageComponent, QuoteBarComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [currentSale]="currentSale()" title="Tell us more about the illnesses" [intro]="intro">
      @for (person of peopleWithIllnessRows(); track person.id) {
        <ui-section [heading]="person.name">
          <ui-illness-rows
            [personName]="person.name"
            [illnessRows]="illnessRowsByPerson.controls[person.id]"
          />
        </ui-section>
      } @empty {
        <p>There are no illnesses to enter.</p>
      }
      <ui-quote-bar
        [currentSale]="currentSale()"
        buttonLabel="Continue"
        (buttonClicked)="submitIllnesses()"
      />
    </ui-page>
  `,
})
export class IllnessFormComponent<R extends object, T> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<IllnessFormSettings<R, T>>();

  protected readonly intro = ILLNESS.lead;
  private readonly form = new FormGroup({
    illnesses: new FormRecord<IllnessRows>({}),
  });
  /**
   * The same object as in `form`, so rows added here are part of what is submitted.
   */
  protected readonly illnessRowsByPerson = this.form.controls.illnesses;
  /**
   * `contains` is not a signal, so adding a control later would not update this list by itself. It
   * works because the template first reads it after `ngOnInit` has added the controls. A disabled
   * control also counts as not contained.
   */
  protected readonly peopleWithIllnessRows = computed(() =>
    this.formSettings()
      .health.people(this.currentSale().value())
      .filter(({ id }) => this.illnessRowsByPerson.contains(id)),
  );

  /**
   * The controls can't be created in the constructor, because the required inputs have no value
   * there yet.
   */
  ngOnInit(): void {
    const { acceptsAnyYear, health } = this.formSettings();
    const illnesses = getInitialIllnessEntries(health, this.currentSale().value());
    // The form has no rows at this point, so they are built below from the illnesses that this
    // call returns.
    const draftIllnesses = this.currentSale().restoreAndTrackDraft(
      { illnesses },
      this.form,
    ).illnesses;
    // Goes through the people found in the record, not those in the draft, so a person who appears
    // only in the draft gets no rows.
    for (const personId of Object.keys(illnesses)) {
      this.illnessRowsByPerson.addControl(
        personId,
        new IllnessRows(draftIllnesses[personId], false, acceptsAnyYear),
      );
    }
  }

  /**
   * Builds the step anew on each call, so it uses the settings as they are at that moment.
   */
  protected submitIllnesses(): void {
    this.currentSale().submit(this.createIllnessStep(), this.form);
  }

  private createIllnessStep(): Step<R, T> {
    // Takes `health` out of the step, as only the function below needs it.
    const { health, ...step } = this.formSettings();
    return {
      ...step,
      // The name `illnesses` has to match the control in `form`, because the entries are read by
      // that key.
      applyEntries: (record, { illnesses }: { illnesses: IllnessesByPerson }) =>
        applyIllnesses(health, record, illnesses),
    };
  }
}
