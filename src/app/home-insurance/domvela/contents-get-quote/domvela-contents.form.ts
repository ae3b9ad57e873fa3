/*
 * Builds the form for a contents quote's plan, terrorism answer and employees, and carries its
 * values to and from the record. getDomvelaContentsEntries turns the saved contents into text
 * entries in the form's shape, and applyDomvelaContentsEntries writes such entries back. The form
 * and the entries hold MAX_EMPLOYEES birth dates, while the record gets only as many as the count
 * says. Both record functions need homeContent to be set.
 */
import { FormArray, FormGroup } from '@angular/forms';
import { assignKnownFields } from '../../../common/assign-to';
import { isYes } from '../../../common/backend/reply-values';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { createValidator, dateValidator, required } from '../../../common/fields/validators';
import { ADULT_AGE_LIMITS, createAgeValidator } from '../../../common/people/ages';
import { Domvela } from '../domvela.model';

const MAX_EMPLOYEES = 99;

/**
 * Based on getRawValue, which includes disabled controls, so births keeps its full length whatever
 * the count is.
 */
type DomvelaContentsEntries = ReturnType<
  ReturnType<typeof createDomvelaContentsForm>['getRawValue']
>;

/** Creates the form for details that only Domvela asks for, such as the number of employees. */
export function createDomvelaContentsForm() {
  const form = new FormGroup({
    planType: textControl(required('Choose the plan')),
    terrorism: textControl(),
    employees: textControl(),
    count: textControl(
      required('Enter the number of employees'),
      createValidator(
        (count) => Number(count) >= 1 && Number(count) <= MAX_EMPLOYEES,
        `Enter a number from 1 to ${MAX_EMPLOYEES}`,
      ),
    ),
    // A birth date for each possible employee, so that no date is lost when the user changes the number of employees.
    births: new FormArray(
      Array.from({ length: MAX_EMPLOYEES }, () =>
        textControl(
          required('Enter the date of birth'),
          dateValidator,
          createAgeValidator(() => ADULT_AGE_LIMITS),
        ),
      ),
    ),
  });
  const { births, count, employees } = form.controls;
  // With "Yes" and a count of "2", the dates at index 0 and 1 are enabled. An empty count converts
  // to 0, so no date is. Angular leaves disabled controls out of validation, so unused dates can't
  // block the form.
  const updateEnabledFields = () => {
    const hasEmployees = employees.value === 'Yes';
    setEnabled(count, hasEmployees);
    births.controls.forEach((date, index) =>
      setEnabled(date, hasEmployees && index < Number(count.value)),
    );
    form.updateValueAndValidity({ emitEvent: false });
  };
  employees.valueChanges.subscribe(updateEnabledFields);
  count.valueChanges.subscribe(updateEnabledFields);
  // The subscriptions don't fire for the starting values, so this first call sets the matching
  // state.
  updateEnabledFields();
  return form;
}

export function getDomvelaContentsEntries({ homeProduct }: Domvela): DomvelaContentsEntries {
  const contents = homeProduct.homeContent!;
  const savedEmployees = contents.listEmployeeCompensation ?? [];
  // A saved count of 0 or undefined becomes an empty text, and positions without a saved employee
  // get an empty date.
  return {
    planType: contents.homeContentPlanType ?? '',
    terrorism: isYes(contents.terrorism) ? 'Yes' : 'No',
    employees: isYes(contents.employeesCompensation) ? 'Yes' : 'No',
    count: String(contents.noEmployeesCompensation || ''),
    births: Array.from(
      { length: MAX_EMPLOYEES },
      (_, index) => savedEmployees[index]?.dateofBirth ?? '',
    ),
  };
}

export function applyDomvelaContentsEntries(
  { homeProduct }: Domvela,
  entries: DomvelaContentsEntries,
): void {
  // A count of "2" saves the first two of the 99 dates. With "No", the count is 0 and the saved
  // list is empty, even if dates are still in the entries.
  const hasEmployees = entries.employees === 'Yes';
  const count = hasEmployees ? Number(entries.count) : 0;
  const savedEmployees = homeProduct.homeContent!.listEmployeeCompensation ?? [];
  assignKnownFields(homeProduct.homeContent!, {
    homeContentPlanType: entries.planType,
    terrorism: entries.terrorism === 'Yes' ? 'yes' : 'No',
    employeesCompensation: hasEmployees ? 'Yes' : 'No',
    noEmployeesCompensation: count,
    listEmployeeCompensation: entries.births
      .slice(0, count)
      // If an employee's birth date hasn't changed, keeps all saved details, because other sales channels may save more
      // than the date.
      .map((dateofBirth, index) =>
        savedEmployees[index]?.dateofBirth === dateofBirth
          ? savedEmployees[index]
          : { dateofBirth },
      ),
  });
}
