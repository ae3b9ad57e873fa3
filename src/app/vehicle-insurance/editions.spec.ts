import { CAR_EDITION } from './car-insurance/edition';
import { MotorEdition } from './shared/motor-edition';
import { QuoteReply, readSavedMotor } from './shared/motor-replies';
import { asSent } from './shared/motor-request';
import { MotorRecord, newMotorRecord } from './shared/motor.model';
import { quoteEntries } from './shared/quote.rules';
import { TWO_WHEELER_EDITION } from './two-wheeler-insurance/edition';

/** As a back end gives back what it was sent. */
function saved(request: object, edition: MotorEdition): MotorRecord {
  const response = { PREMIUMDETAILS: { DATA: { PREMIUM: 1, VEHICLE_AGE: 4 } } };
  const quote = readSavedMotor({ request, quoteId: 'Q1', response }, edition);
  if (!quote.ok) throw new Error(quote.messages.join());
  return { ...newMotorRecord(), ...quote.value.parts };
}

it.each<[string, MotorEdition, string, object]>([
  ['two-wheeler', TWO_WHEELER_EDITION, '', {}],
  ['car', CAR_EDITION, 'xxxx', { tpCity: '', tpInceptionDate: '', tpExpiryDate: '' }],
])(
  'own damage of a %s: no licence is spoken of, and no placeholder comes back',
  (_, edition, nobody, more) => {
    const record = newMotorRecord();
    Object.assign(record.vehicleDetails, {
      typeOfCover: 'StandAlone',
      policyStartDate: '24/12/2026 00:00:00',
      registrationNumber: 'MH12 AB 4320',
      vehicleModelCode: 'M1',
      // As quotes were saved before
      isValidDrivingLicenseAvailable: 'No',
      cpaCoverDetails: { noEffectiveDrivingLicense: true },
    });
    const sent = JSON.stringify(asSent(record, edition));
    expect(sent).not.toMatch(/licen[sc]e/i);

    const request = JSON.parse(sent) as Required<QuoteReply>['request'];
    expect(request!.existingTPPolicyDetails).toEqual({
      tpInsurer: nobody,
      tpPolicyNumber: nobody,
      tpAddress1: '',
      tpAddress2: '',
      tpPincode: '',
      tpPolicyTerm: 1,
      ...more,
    });
    const known = saved(request!, edition);
    expect(known.existingTPPolicyDetails).toEqual(
      expect.objectContaining({ tpInsurer: '', tpPolicyNumber: '' }),
    );
    expect(quoteEntries(known).licence).toBe('');
  },
);

it.each([TWO_WHEELER_EDITION, CAR_EDITION])(
  'a saved $noun can be saved once more, also when the back end has dropped what was empty',
  (edition) => {
    const record = newMotorRecord();
    const fitted = { NameOfElectronicAccessories: 'Fog lamps', Value: '4000' };
    Object.assign(record, { quoteId: 'Q1', price: { VEHICLE_AGE: 4 } });
    Object.assign(record.vehicleDetails, {
      typeOfCover: 'Comprehensive',
      policyStartDate: '24/12/2026',
      vehicleRegDate: '12/05/2022',
      registrationNumber: 'MH12 AB 4320',
      cpaCoverisRequired: 'Yes',
      idv: 100000,
      electricalAccessories: { electronicAccessoriesDetails: [fitted] },
    });
    Object.assign(record.proposerDetails, { firstName: 'Arvind', sameAdressReg: 'Yes' });
    const sent = JSON.stringify(asSent(record, edition));
    expect(JSON.parse(sent).vehicleDetails).toMatchObject({ modifiedIdv: 100000, vehicleAge: 4 });
    const request = JSON.parse(sent.replace('"4000"', '4000')) as Required<QuoteReply>['request'];
    Object.assign(request!.vehicleDetails!, { addOnsOptedInPreviousPolicy: null });

    const again = JSON.stringify(asSent(saved(request!, edition), edition));
    expect(JSON.parse(again)).toEqual(JSON.parse(sent));
  },
);
