/*
 * Builds the product description through which the app's shared screens handle a motor policy. The
 * caller supplies the details that differ between products, and the functions here translate
 * between the motor record and the general form for customers, prices and nominees. They read the
 * record they are given at each call, and two of them also change it in place.
 */
import { describePriceTerm, toCustomer } from '../../common/product/describe';
import { getChosenCoverNames } from './covers';
import { MotorProduct } from './motor-edition';
import { newMotorRecord } from './motor.model';
import { calculateTotalGst, getPolicyTermInYears } from './motor.rules';
import { getVehicleOwnerAsList } from './proposer.rules';

type ProductDetailKey =
  'name' | 'kind' | 'recordKey' | 'root' | 'terms' | 'consent' | 'plainLinks' | 'liabilityUse';

export function createMotorProduct(
  productDetails: Pick<MotorProduct, ProductDetailKey>,
): MotorProduct {
  return {
    ...productDetails,
    agentKey: 'authenticationDetails',
    endsAtThankYou: true,
    isEditableAfterLink: true,
    steps: {
      Vehicle: ['get-quote'],
      'Covers and price': ['premium-and-plans'],
      Papers: ['vehicle-details'],
      Proposer: ['proposer-details'],
      'Check and pay': ['quote-summary'],
    },
    priceScreen: 'premium-and-plans',
    summaryScreen: 'quote-summary',
    searchScreens: ['search-pending-quotes'],
    newRecord: newMotorRecord,
    quoteId: (record) => record.quoteId,
    premium: ({ price }) => price.PREMIUM ?? 0,
    termText: (record) => describePriceTerm(getPolicyTermInYears(record)),
    // The premium includes tax, so the first line subtracts it: a premium of 1180 with 180 GST
    // gives 1000 and 180.
    priceLines: ({ price }) => [
      { label: 'Premium', amount: (price.PREMIUM ?? 0) - calculateTotalGst(price) },
      { label: 'Taxes', amount: calculateTotalGst(price) },
    ],
    coverText: ({ vehicleDetails: { modelName, registrationNumber } }) =>
      [modelName, registrationNumber].filter(Boolean).join(', ') || productDetails.name,
    extraCovers: getChosenCoverNames,
    // For a company's vehicle, the company's name replaces the first name and the last name is
    // emptied. The spread must follow `...proposer` to override it.
    customer: ({ proposerDetails: { mobileNo, ...proposer }, vehicleDetails: vehicle }) =>
      toCustomer({
        ...proposer,
        ...(vehicle.vehicleRegisteredInTheNameOf === 'company' && {
          firstName: vehicle.companyNameForCar,
          lastName: '',
        }),
        mobileNumber: mobileNo,
      }),
    people: getVehicleOwnerAsList,
    clearHiddenDetails: ({ proposerDetails }) => void (proposerDetails.aadharNumber = ''),
    nominees: {
      updateEach: ({ proposerDetails: proposer, vehicleDetails: vehicle }, update) => {
        const { nomineeName: firstName, nomineeDob: dateOfBirth } = proposer;
        const { relationshipWithNominee: relation } = proposer;
        if (vehicle.vehicleRegisteredInTheNameOf === 'company') return; // a company has no nominee
        const updated = update({ firstName, dateOfBirth, relation });
        // `undefined` means that there is nothing to change, whereas an empty name continues and
        // clears the nominee.
        if (updated.firstName === undefined) return;
        // The record has one field for the whole name, so both parts are joined, without a stray
        // space if one is missing.
        proposer.nomineeName = [updated.firstName, updated.lastName].filter(Boolean).join(' ');
        proposer.nomineeDob = updated.dateOfBirth;
        proposer.relationshipWithNominee = updated.relation;
        if (!updated.firstName) proposer.guardianDob = undefined;
      },
    },
  };
}
