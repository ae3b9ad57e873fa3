import { asCustomer, termInWords } from '../../common/record/describe';
import { coversOn } from './covers';
import { MotorProduct } from './motor-edition';
import { newMotorRecord } from './motor.model';
import { gstOf, termOf } from './motor.rules';
import { motorPeople } from './proposer.rules';

type Own =
  'name' | 'kind' | 'recordKey' | 'root' | 'terms' | 'consent' | 'plainLinks' | 'liabilityUse';

export function motorProduct(own: Pick<MotorProduct, Own>): MotorProduct {
  return {
    ...own,
    agentKey: 'authenticationDetails',
    endsAtThankYou: true,
    staysOpen: true,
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
    term: (record) => termInWords(termOf(record)),
    priceLines: ({ price }) => [
      { label: 'Premium', amount: (price.PREMIUM ?? 0) - gstOf(price) },
      { label: 'Taxes', amount: gstOf(price) },
    ],
    cover: ({ vehicleDetails: { modelName, registrationNumber } }) =>
      [modelName, registrationNumber].filter(Boolean).join(', ') || own.name,
    extraCovers: coversOn,
    customer: ({ proposerDetails: { mobileNo, ...proposer }, vehicleDetails: vehicle }) =>
      asCustomer({
        ...proposer,
        ...(vehicle.vehicleRegisteredInTheNameOf === 'company' && {
          firstName: vehicle.companyNameForCar,
          lastName: '',
        }),
        mobileNumber: mobileNo,
      }),
    people: motorPeople,
    forgetUnasked: ({ proposerDetails }) => void (proposerDetails.aadharNumber = ''),
    nominees: {
      lead: ({ proposerDetails: proposer, vehicleDetails: vehicle }, follow) => {
        const { nomineeName: firstName, nomineeDob: dateOfBirth } = proposer;
        const { relationshipWithNominee: relation } = proposer;
        if (vehicle.vehicleRegisteredInTheNameOf === 'company') return; // it has none
        const now = follow({ firstName, dateOfBirth, relation });
        if (now.firstName === undefined) return;
        proposer.nomineeName = [now.firstName, now.lastName].filter(Boolean).join(' ');
        proposer.nomineeDob = now.dateOfBirth;
        proposer.relationshipWithNominee = now.relation;
        if (!now.firstName) proposer.guardianDob = undefined;
      },
    },
  };
}
