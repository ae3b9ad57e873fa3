import { OWN_SHARE } from '../../../environments/insurer/vehicles';
import { formatLabelInSentence } from '../../common/fields/control-state';
import { maskNumber } from '../../common/fields/masks';
import { formatRupees } from '../../common/fields/money';
import { createProposerFacts, formatAddress, joinTexts } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';
import { chosenCoversText, getOwnerCoverDeclineReason, withoutInapplicableCovers } from './covers';
import { MotorEdition } from './motor-edition';
import { MotorRecord } from './motor.model';
import { getValidBonus, hadPreviousPolicy, withoutTime } from './motor.rules';
import { accessoriesText, coverFacts, vehicleFacts } from './summary-facts';

/**
 * Marks a fact that isn't part of the consent, which therefore stays valid if, for example, a saved quote omits the
 * fact.
 */
const NEEDS_NO_CONSENT = { agreed: '' };

export function motorSummarySections(
  originalRecord: MotorRecord,
  { canChangeBodyType, product }: MotorEdition,
): SummarySection[] {
  const record = withoutInapplicableCovers(originalRecord);
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { tppdLimit: propertyLimit, voluntaryDeductible: deductible } = vehicle;
  const isInspected = vehicle.vehicleInspectionReport === 'true';
  const bonus = getValidBonus(record);
  const noOwnerCover = getOwnerCoverDeclineReason(record);
  const { claimsMadeInPreviousPolicy: claims = '', vechileOwnerShipChanged: newOwner = '' } =
    vehicle;
  return [
    {
      heading: 'Vehicle',
      screen: 'get-quote',
      facts: [
        ...vehicleFacts(record, product),
        ['Registered', joinTexts([vehicle.carRegisteredCity, vehicle.vehicleRegDate])],
      ],
    },
    {
      heading: 'Previous policy',
      screen: 'get-quote',
      facts: hadPreviousPolicy(record)
        ? [
            ['Until', withoutTime(vehicle.previousPolicyExpiryDate)],
            ['New owner', newOwner],
            ['No-claim bonus', bonus && `${bonus} %`],
            ['Claims', claims && (claims === 'Yes' ? 'There was a claim' : 'None')],
          ]
        : [],
    },
    {
      heading: 'Cover',
      screen: 'premium-and-plans',
      facts: [
        ...coverFacts(record),
        [OWN_SHARE, deductible ? formatRupees(deductible) : ''],
        ['Others’ property', propertyLimit ? `Up to ${formatRupees(Number(propertyLimit))}` : ''],
        ['Extra covers', chosenCoversText(record)],
        [
          'Accident cover',
          noOwnerCover && `None for the owner: ${formatLabelInSentence(noOwnerCover)}`,
        ],
        ['Accessories', accessoriesText(vehicle)],
      ],
    },
    {
      heading: 'Papers',
      screen: 'vehicle-details',
      facts: [
        [
          'Registered at',
          formatAddress(
            [proposer.ResidenceAddressOne, proposer.ResidenceAddressTwo],
            vehicle.carRegisteredCity,
            proposer.ResidencePinCode,
          ),
        ],
        ['Engine', vehicle.engineNumber ?? ''],
        ['Chassis', vehicle.chassisNumber ?? ''],
        ['Body', (canChangeBodyType && vehicle.typeOfBody) || '', NEEDS_NO_CONSENT],
        ['Previous insurer', hadPreviousPolicy(record) ? (vehicle.previousInsurerName ?? '') : ''],
        ['Liability insurer', record.existingTPPolicyDetails.tpInsurer],
        ['Financier', vehicle.financierName ?? ''],
        ['Inspection', isInspected ? joinTexts([vehicle.serviceProvider, vehicle.vIRStatus]) : ''],
        ['Report', (isInspected && vehicle.VIRNumber) || '', NEEDS_NO_CONSENT],
      ],
    },
    {
      heading: 'Proposer',
      screen: 'proposer-details',
      facts: [
        ...createProposerFacts(product.customer(record), {
          aadhaar: proposer.aadharNumber,
          address: formatAddress(
            [proposer.permanentAddress1, proposer.permanentAddress2],
            proposer.permanentCity,
            proposer.permanentPincode,
          ),
          nominee: {
            firstName: proposer.nomineeName,
            dateOfBirth: proposer.nomineeDob,
            relation: proposer.relationshipWithNominee,
          },
        }),
        ['GST number', maskNumber(proposer.GSTIN), 'masked'],
      ],
    },
  ];
}
