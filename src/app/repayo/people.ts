import { Person } from '../common/record/product-people';
import { own } from '../common/record/who';
import { newPerson } from '../personalaccident-insurance/shared/accident.model';
import { accidentPeople } from '../personalaccident-insurance/shared/people';
import { Borrower, Repayo } from './repayo.model';

/** The borrower, and whom other apps have insured besides. */
export function peopleIn(record: Repayo): Person[] {
  const { bankinfo, insuredDetails } = record;
  const account = bankinfo?.bankDetails?.find(({ propertyName }) => propertyName === 'Account No');
  return accidentPeople(
    record,
    insuredDetails,
    [
      own(record, { existingInsurerData: [] }, 'existingInsurerData'),
      own(account ?? { propertyValue: '' }, {}, 'propertyValue'),
    ],
    newBorrower,
  );
}

/** Not every saved quote tells the answers: only those of somebody else are none. */
function newBorrower(relation: string): Borrower {
  return { ...newPerson(relation), medicalDetails: {} };
}
