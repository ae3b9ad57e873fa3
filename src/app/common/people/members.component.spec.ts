/*
 * Drives the rendered members list through its labelled buttons and checkboxes, then compares the
 * rows or the form's value with what is expected. A second setValue before the page opens stands
 * for a draft with fewer people, whose removed members the form may still remember. The field
 * known, where a test adds it, is a person's index among the people insured before, with -1 for
 * somebody new. Awaiting whenStable lets the page catch up with the form before it is read.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { ADULT_AGE_LIMITS, AgeLimits } from './ages';
import { MembersComponent } from './members.component';
import { MembersForm } from './members.form';

const CHILD: AgeLimits = { minAgeInDays: 90, hint: '90 days or older', tooYoungText: 'Too young' };

async function open(
  form: MembersForm,
  more: object = {},
): Promise<ComponentFixture<MembersComponent>> {
  const list = TestBed.createComponent(MembersComponent);
  const relations = ['Self', 'Spouse', 'Son', 'Daughter'];
  const inputs = {
    form,
    selectableRelations: relations,
    maxChildren: 10,
    stayingMembersControl: undefined,
    ...more,
  };
  // The inputs are set before the first await, because ngOnInit and the template read required
  // inputs, which throw while they are unset.
  Object.entries(inputs).forEach(([name, value]) => list.componentRef.setInput(name, value));
  await list.whenStable();
  return list;
}

/**
 * Pairs a row's relation label with its first input, which is the date of birth, since a product's
 * own fields come after it.
 */
const rows = ({ nativeElement }: ComponentFixture<unknown>) =>
  [...(nativeElement as HTMLElement).querySelectorAll<HTMLElement>('.member')].map((row) => [
    row.getAttribute('aria-label'),
    row.querySelector('input')!.value,
  ]);

async function press(list: ComponentFixture<unknown>, name: string): Promise<void> {
  const page = list.nativeElement as HTMLElement;
  const tap = new MouseEvent('click', { bubbles: true, detail: 1 }); // 0 would mean a click by keyboard
  // Takes the first match in page order, so with two sons "Remove Son" removes the upper one.
  page.querySelector(`[aria-label="${name}"]`)!.dispatchEvent(tap);
  await list.whenStable();
}

it('keeps each birth date with its person while others are added and removed', async () => {
  const form = new MembersForm((relation) => (relation === 'Son' ? CHILD : ADULT_AGE_LIMITS));
  const member = (relation: string, dateOfBirth: string) => ({ relation, dateOfBirth });
  const list = await open(form);
  form.setValue([
    member('Self', '14/03/1978'),
    member('Son', '01/01/2010'),
    member('Son', '02/02/2012'),
  ]);
  await list.whenStable();
  expect(form.valid).toBe(true);

  await press(list, 'Remove Son');
  await press(list, 'One more: Daughters');
  // The date 01/01/2010 left with the first son, and 02/02/2012 moved up with its own form. The
  // new daughter's empty date then makes the form invalid, as a date is required.
  expect(rows(list)).toEqual([
    ['Self', '14/03/1978'],
    ['Son', '02/02/2012'],
    ['Daughter', ''],
  ]);
  expect(form.valid).toBe(false);
});

it('shows the names of people, or their relations if the names are unknown', async () => {
  const form = new MembersForm(
    () => ADULT_AGE_LIMITS,
    () => ({ known: new FormControl(-1, { nonNullable: true }) }),
  );
  const list = await open(form);
  // The entry at index 1 has no first name, so that son is shown by his relation. The daughter's
  // -1 finds no entry at all, with the same result.
  list.componentRef.setInput('previousMembers', [
    { firstName: 'Arvind' },
    {},
    { firstName: 'Karan' },
  ]);
  const member = (relation: string, known: number) => ({ relation, known, dateOfBirth: '' });
  form.setValue([member('Self', 0), member('Son', 1), member('Son', 2), member('Daughter', -1)]);
  await list.whenStable();
  const page = list.nativeElement as HTMLElement;
  const names = [...page.querySelectorAll('.member strong')].map((name) => name.textContent);
  expect(names).toEqual(['Arvind', 'Son', 'Karan', 'Daughter']);
  await press(list, 'Remove Karan');
  expect(form.family).toEqual(['Self', 'Son', 'Daughter']);
});

it('asks who stays, and restores people after the counter removed them, but not after the trash button', async () => {
  const births = ['14/03/1978', '02/11/1981', '01/01/2010', '02/02/2012'];
  // The position becomes known, from 0 for SELF to 3 for ANIKA. The two daughters share a
  // relation, so known and the date are what tells them apart.
  const [SELF, SPOUSE, ISHA, ANIKA] = ['Self', 'Spouse', 'Daughter', 'Daughter'].map(
    (relation, known) => ({ relation, known, dateOfBirth: births[known] }),
  );
  const names = ['Arvind', 'Sunita', 'Isha', 'Anika'];
  const before = names.map((firstName, at) => ({ firstName, dateOfBirth: births[at] }));
  const staying = new FormControl<string[]>([], { nonNullable: true });
  const form = new MembersForm(
    () => ADULT_AGE_LIMITS,
    () => ({ known: new FormControl(-1, { nonNullable: true }) }),
  );
  form.setValue([SELF, SPOUSE, ISHA, ANIKA]);
  // Nobody in this draft has known -1, so the form forgets no one: SPOUSE and ANIKA leave the
  // controls but stay in membersIncludingRemoved, from where they can return.
  form.setValue([SELF, ISHA]); // a draft
  const list = await open(form, { previousMembers: before, stayingMembersControl: staying });
  const page = list.nativeElement as HTMLElement;
  const tick = async (name: string) => {
    const labels = [...page.querySelectorAll('label')];
    labels.find(({ textContent }) => textContent.trim() === name)!.click();
    await list.whenStable();
  };

  // Two daughters are remembered, but the family has room for one, so the page has to ask.
  expect(page.textContent).toContain('Who should stay covered? Choose 1 daughter');
  expect(staying.valid).toBe(false);
  // The choice makes the component call setFamily with the same relations, which swaps Isha's form
  // for Anika's.
  await tick('Anika');
  expect(staying.valid).toBe(true);
  await tick('Spouse');
  expect(form.getRawValue()).toEqual([SELF, SPOUSE, ANIKA]);
  await press(list, 'One more: Daughters');
  // With room for both daughters, Isha's form returns with its date, and in its old place before
  // Anika's.
  expect(form.getRawValue()).toEqual([SELF, SPOUSE, ISHA, ANIKA]);

  // The trash button makes the form forget Isha. One known daughter is left for one place, so the
  // question goes away, and the next daughter starts empty.
  await press(list, 'Remove Isha');
  expect(page.textContent).not.toContain('Who should stay covered?');
  await press(list, 'One more: Daughters');
  expect(form.getRawValue().at(-1)).toEqual({ relation: 'Daughter', known: -1, dateOfBirth: '' });
});

it('keeps the current people while others join, also after a reload', async () => {
  const [SELF, ELDER, YOUNGER] = ['Self', 'Son', 'Son'].map((relation, known) => ({
    ...{ relation, known },
    dateOfBirth: `01/01/20${10 + known}`,
  }));
  const form = new MembersForm(
    () => ADULT_AGE_LIMITS,
    () => ({ known: new FormControl(-1, { nonNullable: true }) }),
  );
  form.setValue([SELF, ELDER, YOUNGER]);
  form.setValue([SELF, YOUNGER]); // a draft: the elder one was removed
  const staying = new FormControl<string[]>([], { nonNullable: true });
  const list = await open(form, { stayingMembersControl: staying });
  // No one is ticked as staying, and the elder son comes first in membersIncludingRemoved. The
  // younger one must still keep the place, because he is the son in the form now.
  await press(list, 'One more: Daughters');
  expect(form.getRawValue().slice(0, 2)).toEqual([SELF, YOUNGER]);
});

it('keeps a new person in a draft who replaced a removed one', async () => {
  const [SELF, ISHA] = ['Self', 'Daughter'].map((relation, known) => ({
    ...{ relation, known },
    dateOfBirth: '01/01/2010',
  }));
  const added = { ...ISHA, known: -1, dateOfBirth: '05/02/2015' };
  const form = new MembersForm(
    () => ADULT_AGE_LIMITS,
    () => ({ known: new FormControl(-1, { nonNullable: true }) }),
  );
  form.setValue([SELF, ISHA]);
  // The added daughter has known -1, so setValue forgets ISHA, whose index 1 is missing from the
  // draft. Otherwise the next change of the family could put ISHA back in place of the added one.
  form.setValue([SELF, added]); // a draft
  const list = await open(form, {
    previousMembers: [{ firstName: 'Arvind' }, { firstName: 'Isha' }],
  });
  await press(list, 'One more: Sons');
  expect(form.getRawValue()).toContainEqual(added);
});

it('checks each age against the limits for the relation, and requires at least one person', async () => {
  const form = new MembersForm((relation) => (relation === 'Son' ? CHILD : ADULT_AGE_LIMITS));
  const list = await open(form);
  form.markAllAsTouched();
  await list.whenStable();
  expect((list.nativeElement as HTMLElement).textContent).toContain('Choose who should be covered');

  form.setFamily(['Spouse', 'Son']);
  form.controls.forEach(({ controls }) => controls.dateOfBirth.setValue('01/01/2012'));
  // Both have the same birth date, so the different results come from the limits for the relation.
  expect(form.controls.map(({ valid }) => valid)).toEqual([false, true]);
});

@Component({
  imports: [MembersComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-members [form]="form" [selectableRelations]="['Son']" [stayingMembersControl]="undefined">
      <ng-template let-person>
        <ui-text label="Occupation" [control]="person.form.controls.occupation" />
      </ng-template>
    </ui-members>
  `,
})
class TravellersComponent {
  /**
   * A plain field that the limits callback reads at each call, so a new value counts from the next
   * validation on.
   */
  youngest = 18;
  readonly form = new MembersForm(
    () => ({ ...ADULT_AGE_LIMITS, minAgeInYears: this.youngest }),
    () => ({ occupation: textControl() }),
  );
}

it("supports a product's own fields and limits, and keeps people whose relation can't be chosen", async () => {
  const screen = TestBed.createComponent(TravellersComponent);
  const { form } = screen.componentInstance;
  const member = (relation: string, occupation: string) => ({
    relation,
    occupation,
    dateOfBirth: '14/03/1978',
  });
  form.setValue([member('Self', 'Farmer'), member('Son', 'Clerk'), member('Son', 'Nurse')]);
  await screen.whenStable();
  await press(screen, 'Remove Son');
  const page = screen.nativeElement as HTMLElement;
  const occupations = page.querySelectorAll<HTMLInputElement>('.member ui-text input');
  expect([...occupations].map(({ value }) => value)).toEqual(['Farmer', 'Nurse']);
  // Self isn't among the selectable relations, so the row is shown without a trash button.
  expect(page.querySelector('[aria-label="Remove Self"]')).toBeNull();

  screen.componentInstance.youngest = 71;
  // Changing youngest doesn't run the validators by itself. Somebody born on 14/03/1978 turns 71
  // in 2049, so the repeated check fails.
  form.revalidateAges();
  expect(form.valid).toBe(false);
});
