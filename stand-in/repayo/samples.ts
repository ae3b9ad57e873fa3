/*
 * Builds sample Repayo records in stages that follow the sale, from a priced quote to the full
 * proposer. Each stage returns only the fields it contributes. `insured` gives the proposer's
 * identity and `proposer` the address, contact data and PAN, so neither holds the whole proposer.
 */
import { newInsuredPerson } from '../../src/app/personalaccident-insurance/shared/accident.model';
import { Repayo } from '../../src/app/repayo/repayo.model';
import { REPAYO } from '../../src/app/repayo/repayo.product';
import { contactOf, proposerOf } from '../quotes/health-samples';
import { Person } from '../quotes/people';
import { Samples } from '../quotes/samples';
import { ROZUVU } from '../users';
import { isOfBank } from './checks';

export const samples = {
  count: 12,
  shared: [ROZUVU],
  newRecord: () => REPAYO.newRecord(),
  stages: {
    // The bank's rows are present but empty here, because `checkRecord` wants them for a price
    // while `checkManager` wants their values later. A teacher has no extra risk factor, so at age
    // 40 the price is 300 * 4 = 1200, or 1416 with tax.
    quoted: ({ dateOfBirth, gender }, auth) => ({
      authenticationDetails: auth,
      product: { sumInsured: 300000 },
      insuredDetails: [{ ...newInsuredPerson('Self'), dateOfBirth, gender, occupation: 'Teacher' }],
      bankinfo: isOfBank(auth.agentId) ? rowsOf('', '') : {},
    }),
    insured: (person, auth) => ({
      insuredDetails: [borrowerOf(person)],
      proposerDetails: identityOf(person),
      ...(isOfBank(auth.agentId) && { bankinfo: rowsOf('Sunil Patwardhan', 'Pune') }),
    }),
    proposer: (person) => {
      const { address1, address2, panNumber, validatePan } = proposerOf(person);
      return {
        proposerDetails: { address1, address2, ...contactOf(person), panNumber, validatePan },
      };
    },
  },
} satisfies Samples<Repayo>;

/**
 * Borrower and proposer both get this identity, because `checkComplete` refuses a proposal if
 * their first names or birth dates differ.
 */
function identityOf({ firstName, lastName, gender, dateOfBirth }: Person) {
  return { firstName, lastName, gender, dateOfBirth, occupation: 'Teacher' };
}

/**
 * Four answers are the fewest that `checkComplete` accepts. As all are "No", no illness has to be
 * named and the quote needs no underwriter.
 */
function borrowerOf(person: Person): Repayo['insuredDetails'][0] {
  const { nomineeDateOfBirth, nomineeFirstName, nomineeGender, nomineeLastName } =
    proposerOf(person);
  return {
    relationshipWithProposer: 'Self',
    ...identityOf(person),
    nomineeRelationship: 'SPOUSE',
    ...{ nomineeFirstName, nomineeLastName, nomineeDateOfBirth, nomineeGender },
    medicalDetails: {
      medicalQuestionOne: 'No',
      medicalQuestionTwo: 'No',
      medicalQuestionThree: 'No',
      medicalQuestionFour: 'No',
    },
  };
}

/**
 * The order of these keys becomes the order of the rows, which has to equal `BANK_ROWS`.
 */
function rowsOf(name: string, place: string) {
  const values = { 'RM Name': name, 'RM Location': place, 'Account No': '' };
  const rows = Object.entries(values);
  return {
    bankDetails: rows.map(([propertyName, propertyValue]) => ({ propertyName, propertyValue })),
  };
}
