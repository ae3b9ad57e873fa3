import { CAR_EDITION } from './car-insurance/edition';
import { MotorEdition } from './shared/motor-edition';
import { QuoteReply, readSavedMotor } from './shared/motor-replies';
import { asSent } from './shared/motor-request';
import { newMotorRecord } from './shared/motor.model';
import { quoteEntries } from './shared/quote.rules';
import { TWO_WHEELER_EDITION } from './two-wheeler-insurance/edition';

it.each<[string, MotorEdition, string]>([
  ['two-wheeler', TWO_WHEELER_EDITION, ''],
  ['car', CAR_EDITION, 'xxxx'],
])(
  'own damage of a %s: no licence is spoken of, and no placeholder comes back',
  (_, edition, nobody) => {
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
    expect(request).toMatchObject({
      existingTPPolicyDetails: { tpInsurer: nobody, tpPolicyNumber: nobody },
    });
    const response = { PREMIUMDETAILS: { DATA: { PREMIUM: 1 } } };
    const saved = readSavedMotor({ request, quoteId: 'Q1', response }, edition);
    if (!saved.ok) throw new Error(saved.messages.join());
    expect(saved.value.parts.existingTPPolicyDetails).toEqual(
      expect.objectContaining({ tpInsurer: '', tpPolicyNumber: '' }),
    );
    expect(quoteEntries({ ...record, ...saved.value.parts }).licence).toBe('');
  },
);
