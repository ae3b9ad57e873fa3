/*
 * Builds the customer's summary from a motor record as a fixed list of five sections, each with a
 * heading, a screen and its facts. Covers that don't apply are removed first, and the reduced
 * record then feeds both the local rows and the helpers for vehicle, cover and proposer facts. The
 * edition decides whether the body type is shown and supplies the product that picks the
 * customer's data. Nothing is stored here; the result depends on the record and the edition passed
 * in.
 */
import { OWN_SHARE } from '../../../environments/insurer/vehicles';
import { formatLabelForSentence } from '../../common/fields/control-state';
import { maskNumber } from '../../common/fields/masks';
import { formatRupees } from '../../common/fields/money';
import { createProposerFacts, formatAddress, joinTexts } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';
import {
  formatChosenCovers,
  getOwnerCoverDeclineReason,
  withoutInapplicableCovers,
} from './covers';
import { MotorEdition } from './motor-edition';
import { MotorRecord } from './motor.model';
import { getValidNoClaimBonus, hadPreviousPolicy, withoutTime } from './motor.rules';
import { formatAccessories, getMotorCoverFacts, getVehicleFacts } from './summary-facts';

/**
 * Marks a fact that isn't part of the customer's consent, so that the consent stays valid if a saved quote omits it.
 */
const NEEDS_NO_CONSENT = { agreed: '' };

export function createMotorSummarySections(
  originalRecord: MotorRecord,
  { canChangeBodyType, product }: MotorEdition,
): SummarySection[] {
  // Must come before the facts are derived: the bonus, the decline reason and the chosen covers
  // are all worked out from this reduced record. Use originalRecord for nothing further down.
  const record = withoutInapplicableCovers(originalRecord);
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { tppdLimit: propertyLimit, voluntaryDeductible: deductible } = vehicle;
  // The record keeps this flag as text, and 'false' would count as true without the comparison.
  const hasInspectionReport = vehicle.vehicleInspectionReport === 'true';
  const bonus = getValidNoClaimBonus(record);
  // An empty reason leaves the "Accident cover" row empty; otherwise the reason is worded to
  // follow "None for the owner:".
  const ownerCoverDeclineReason = getOwnerCoverDeclineReason(record);
  // Missing answers become '' so that their rows hold a text. The claim row needs three outcomes:
  // '' for no answer, "There was a claim" for 'Yes', and "None" for other answers.
  const {
    claimsMadeInPreviousPolicy: claimAnswer = '',
    vechileOwnerShipChanged: newOwnerAnswer = '',
  } = vehicle;
  // Facts are pairs of label and text, with an optional third entry such as 'masked' or
  // NEEDS_NO_CONSENT. That marker is on Body and Report, whose texts depend on the edition and on
  // an inspection. A property limit of '6000' becomes the number 6000 before formatting, and an
  // empty one gives ''. The registration address joins street lines and PIN code from the proposer
  // with the city from the vehicle; the permanent address comes from the proposer alone. The GST
  // number is masked before it enters the list.
  return [
    {
      heading: 'Vehicle',
      screen: 'get-quote',
      facts: [
        ...getVehicleFacts(record, product),
        ['Registered', joinTexts([vehicle.carRegisteredCity, vehicle.vehicleRegDate])],
      ],
    },
    {
      heading: 'Previous policy',
      screen: 'get-quote',
      facts: hadPreviousPolicy(record)
        ? [
            ['Until', withoutTime(vehicle.previousPolicyExpiryDate)],
            ['New owner', newOwnerAnswer],
            ['No-claim bonus', bonus && `${bonus} %`],
            ['Claims', claimAnswer && (claimAnswer === 'Yes' ? 'There was a claim' : 'None')],
          ]
        : [],
    },
    {
      heading: 'Cover',
      screen: 'premium-and-plans',
      facts: [
        ...getMotorCoverFacts(record),
        [OWN_SHARE, deductible ? formatRupees(deductible) : ''],
        ['Others’ property', propertyLimit ? `Up to ${formatRupees(Number(propertyLimit))}` : ''],
        ['Extra covers', formatChosenCovers(record)],
        [
          'Accident cover',
          ownerCoverDeclineReason &&
            `None for the owner: ${formatLabelForSentence(ownerCoverDeclineReason)}`,
        ],
        ['Accessories', formatAccessories(vehicle)],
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
        [
          'Inspection',
          hasInspectionReport ? joinTexts([vehicle.serviceProvider, vehicle.vIRStatus]) : '',
        ],
        ['Report', (hasInspectionReport && vehicle.VIRNumber) || '', NEEDS_NO_CONSENT],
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
