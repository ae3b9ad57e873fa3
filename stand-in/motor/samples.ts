/*
 * Builds sample input for tests of a vehicle quote, from an empty record up to a complete
 * proposal. The model supplies the vehicle's own data and its worth, and the rest is fixed text or
 * comes from the person. Each stage returns just the blocks and fields that it fills in. `quoted`
 * holds what a price needs, `vehicle` identifies the vehicle and its previous policy, and
 * `proposer` comes last.
 */
import { startOfTomorrow } from 'date-fns';
import {
  newLiabilityPolicy,
  newVehicleDetails,
} from '../../src/app/vehicle-insurance/shared/motor.model';
import { writeDate } from '../dates';
import { stateOf } from '../places';
import { emailOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';
import { registeredState } from './look-ups';
import type { Model } from './models';
import { SentMotor, worthOf } from './price';

/**
 * Returns sample quotes for a registered vehicle of this model. If `typeOfUsage` is omitted, the
 * user has to choose it in the app.
 */
export function motorSamples(model: Model, typeOfUsage?: string) {
  const { body, cc, code, make, name } = model;
  // Used both as a field and for `idv`, so that the value insured fits the registration date in
  // the quote.
  const vehicleRegDate = '12/05/2022';
  return {
    count: 6,
    // A function rather than a constant, so that quotes don't share one set of empty blocks.
    newRecord: (): SentMotor => ({
      authenticationDetails: {},
      vehicleDetails: newVehicleDetails(),
      proposerDetails: {},
      existingTPPolicyDetails: newLiabilityPolicy(),
    }),
    stages: {
      // The dates are worked out on each call: the old policy ends today and the new one starts
      // tomorrow at midnight, so cover has no gap. `idv` is the worth on that same start date.
      // `agentId` stands after the spread and therefore replaces an agent in `auth`. The
      // registration number ends in 0, which is none of the digits 1 to 5 that give an inspection
      // a special result in the two-wheeler back end.
      quoted: (person, auth) => ({
        authenticationDetails: { ...auth, agentId: 'RORO' },
        vehicleDetails: {
          typeOfCover: 'Comprehensive',
          policyStartDate: `${writeDate(startOfTomorrow())} 00:00:00`,
          vehicleRegDate,
          idv: worthOf(model, vehicleRegDate, startOfTomorrow()),
          rtoName: 'MH12-PUNE',
          registrationNumber: 'MH12 AB 4320',
          carRegisteredCity: 'Pune',
          registrationState: 'Maharashtra',
          vehicleManufacturerName: make,
          vehicleModelCode: code,
          modelName: name,
          engineCapacityAmount: String(cc),
          typeOfBody: body,
          typeOfUsage,
          isPreviousPolicyHolder: 'true',
          previousPolicyExpiryDate: writeDate(new Date()),
          vechileOwnerShipChanged: 'No',
          claimsMadeInPreviousPolicy: 'No',
          hdnDepreciation: false,
          ncbprevious: '20',
          cpaCoverisRequired: 'Yes',
          cpaSumInsured: '1500000',
        },
        proposerDetails: { dateOfBirth: person.dateOfBirth },
      }),
      // `registrationState` occurs here as well as in `quoted`: there it is the plain name, here
      // it is what `registeredState` finds for Pune.
      vehicle: () => ({
        vehicleDetails: {
          registrationState: registeredState('Pune'),
          engineNumber: 'EN5520184',
          chassisNumber: 'CH7730192844',
          previousInsurerName: 'Sagar Assurance',
          previousPolicyNo: 'SA204417',
        },
        proposerDetails: { ResidenceAddressOne: '14 Lake View Road', ResidencePinCode: '411038' },
      }),
      /** Adds the proposer's details, which completes the proposal. */
      proposer: (person: Person) => ({
        proposerDetails: {
          firstName: person.firstName,
          lastName: person.lastName,
          mobileNo: person.mobileNumber,
          emailId: emailOf(person),
          sameAdressReg: 'No',
          permanentAddress1: '14 Lake View Road',
          permanentPincode: '411038',
          permanentCity: person.city,
          permanentState: stateOf(person.city),
          nomineeName: 'Sunita',
          nomineeDob: '02/11/1981',
          relationshipWithNominee: 'Wife',
        },
      }),
    },
  } satisfies Samples<SentMotor>;
}
