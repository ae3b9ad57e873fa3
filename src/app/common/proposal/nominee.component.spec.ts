import { FormGroup } from '@angular/forms';
import { TestBed } from '@angular/core/testing';
import { Insured } from './insured.rules';
import { NomineeComponent } from './nominee.component';
import { nomineeFields } from './nominee.form';

it('takes nobody to have left the entries empty that another relation has emptied', async () => {
  const relations = ['Daughter', 'Brother'];
  const form = new FormGroup(nomineeFields(() => relations));
  const anika = {
    relationshipWithProposer: 'Daughter',
    firstName: 'Anika',
    dateOfBirth: '01/02/2012',
  };
  const screen = TestBed.createComponent(NomineeComponent);
  const inputs = { form, relations, members: [anika as Insured] };
  for (const [name, value] of Object.entries(inputs)) screen.componentRef.setInput(name, value);
  await screen.whenStable();
  const wrong = () =>
    [...(screen.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('.wrong')].map(
      ({ dataset }) => dataset['label'],
    );

  form.controls.relation.setValue('Daughter');
  await screen.whenStable();
  expect(wrong()).toEqual(['Date of birth']); // she is a child
  form.controls.relation.setValue('Brother');
  await screen.whenStable();
  expect([form.controls.dateOfBirth.value, ...wrong()]).toEqual(['']);
});
