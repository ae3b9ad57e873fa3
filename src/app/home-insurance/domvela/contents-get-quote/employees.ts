/*
 * Defines the fields for plan, terrorism and employees, and translates them between the form's
 * texts and the record's contents section. The answer about employees and their number decide
 * which controls are enabled, and later how many birth dates are written to the record. ownEntries
 * and enterOwn both assume that homeContent isn't null.
 */
import { FormArray, FormGroup } from '@angular/forms';
import { assignTo } from '../../../common/assign-to';
import { isYes } from '../../../common/backend/reply-values';
import { enable } from '../../../common/fields/enable';
import { textControl } from '../../../common/fields/text-control';
import { filled, realDate, rule } from '../../../common/fields/validators';
import { ADULT, ageWithin } from '../../../common/people/ages';
import { Domvela } from '../domvela.model';

const MOST = 99;

type Entries = ReturnType<ReturnType<typeof ownForm>['getRawValue']>;

/** What only Domvela asks of the contents. */
export function ownForm() {
  const form = new FormGroup({
    planType: textControl(filled('Choose the plan')),
    terrorism: textControl(),
    employees: textControl(),
    count: textControl(
      filled('Enter the number of employees'),
      rule(
        (count) => Number(count) >= 1 && Number(count) <= MOST,
        `Enter a number from 1 to ${MOST}`,
      ),
    ),
    // All are there from the start, so that another number keeps the dates already entered.
    births: new FormArray(
      Array.from({ length: MOST }, () =>
        textControl(
          filled('Enter the date of birth'),
          realDate,
          ageWithin(() => ADULT),
        ),
      ),
    ),
  });
  const { births, count, employees } = form.controls;
  // Runs on each change of the answer or the number. With "Yes" and "3", the first three dates
  // take part in validation and the other 96 are disabled.
  const follow = () => {
    const isOn = employees.value === 'Yes';
    enable(count, isOn);
    births.controls.forEach((date, at) => enable(date, isOn && at < Number(count.value)));
    // Recalculates the group from its children without emitting another change event from the
    // form.
    form.updateValueAndValidity({ emitEvent: false });
  };
  employees.valueChanges.subscribe(follow);
  count.valueChanges.subscribe(follow);
  follow();
  return form;
}

/**
 * Fills the list up to MOST dates, because a FormArray's setValue accepts only a list of its own
 * length.
 */
export function ownEntries({ homeProduct }: Domvela): Entries {
  const section = homeProduct.homeContent!;
  const known = section.listEmployeeCompensation ?? [];
  return {
    planType: section.homeContentPlanType ?? '',
    terrorism: isYes(section.terrorism) ? 'Yes' : 'No',
    employees: isYes(section.employeesCompensation) ? 'Yes' : 'No',
    count: String(section.noEmployeesCompensation || ''),
    births: Array.from({ length: MOST }, (_, at) => known[at]?.dateofBirth ?? ''),
  };
}

export function enterOwn({ homeProduct }: Domvela, entries: Entries): void {
  const hasEmployees = entries.employees === 'Yes';
  const count = hasEmployees ? Number(entries.count) : 0;
  // Employees are matched by position: a date that moves to another place in the list is saved
  // without the other details, unless the same date was already there.
  const known = homeProduct.homeContent!.listEmployeeCompensation ?? [];
  assignTo(homeProduct.homeContent!, {
    homeContentPlanType: entries.planType,
    terrorism: entries.terrorism === 'Yes' ? 'yes' : 'No',
    employeesCompensation: hasEmployees ? 'Yes' : 'No',
    noEmployeesCompensation: count,
    listEmployeeCompensation: entries.births
      .slice(0, count)
      // Other channels may have told more of somebody.
      .map((dateofBirth, at) =>
        known[at]?.dateofBirth === dateofBirth ? known[at] : { dateofBirth },
      ),
  });
}
