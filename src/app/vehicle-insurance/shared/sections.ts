/*
 * Turns a motor record into the five sections of the summary, in the order Vehicle, Previous
 * policy, Cover, Papers and Proposer. The record first goes through asInsured, and the facts are
 * then read from that result, partly here and partly by helpers such as vehicleFacts, coverFacts
 * and proposerFacts. Each section also names the screen its facts belong to. A value that doesn't
 * apply becomes an empty text, so the rows of a section keep their places.
 */
import { OWN_SHARE } from '../../../environments/insurer/vehicles';
import { withinSentence } from '../../common/fields/control-state';
import { maskTail } from '../../common/fields/masks';
import { rupees } from '../../common/fields/money';
import { addressOf, joined, proposerFacts } from '../../common/summary/facts';
import { SummarySection } from '../../common/summary/summary-settings';
import { asInsured, coversInFull, whyNoOwnerCover } from './covers';
import { accessoriesInWords, coverFacts, vehicleFacts } from './facts';
import { MotorEdition } from './motor-edition';
import { MotorRecord } from './motor.model';
import { bonusOf, dayOf, hadPolicy } from './motor.rules';

/** Can be missing in a saved quote, or corrected, without another consent. */
const NEEDS_NO_CONSENT = { agreed: '' };

/** What the customer should check. */
export function motorSections(
  known: MotorRecord,
  { correctsBody, product }: MotorEdition,
): SummarySection[] {
  // Everything below reads this record, not the one passed in. Mixing the two could show covers
  // that asInsured has changed.
  const record = asInsured(known);
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  const { tppdLimit: limit, voluntaryDeductible: share } = vehicle;
  // The flag is stored as text, so it is compared with 'true'. A plain truthiness test would also
  // accept the text 'false'.
  const isInspected = vehicle.vehicleInspectionReport === 'true';
  const bonus = bonusOf(record);
  const uncovered = whyNoOwnerCover(record);
  // The defaults turn a missing answer into '', which the rows below pass on as an empty text. For
  // claims, '' stays '', 'Yes' becomes "There was a claim", and another answer becomes "None".
  const { claimsMadeInPreviousPolicy: claims = '', vechileOwnerShipChanged: newOwner = '' } =
    vehicle;
  // Without a previous policy its section stays in the list with no facts, and the previous
  // insurer under Papers is empty too. A bonus of 20 reads "20 %". The limit goes through Number()
  // before rupees formats it, while the voluntary share is passed as it is. Body and Report carry
  // NEEDS_NO_CONSENT; Body has a text only if the edition corrects it, and Report only after an
  // inspection.
  return [
    {
      heading: 'Vehicle',
      screen: 'get-quote',
      facts: [
        ...vehicleFacts(record, product),
        ['Registered', joined([vehicle.carRegisteredCity, vehicle.vehicleRegDate])],
      ],
    },
    {
      heading: 'Previous policy',
      screen: 'get-quote',
      facts: hadPolicy(record)
        ? [
            ['Until', dayOf(vehicle.previousPolicyExpiryDate)],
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
        [OWN_SHARE, share ? rupees(share) : ''],
        ['Others’ property', limit ? `Up to ${rupees(Number(limit))}` : ''],
        ['Extra covers', coversInFull(record)],
        ['Accident cover', uncovered && `None for the owner: ${withinSentence(uncovered)}`],
        ['Accessories', accessoriesInWords(vehicle)],
      ],
    },
    {
      heading: 'Papers',
      screen: 'vehicle-details',
      facts: [
        [
          'Registered at',
          addressOf(
            [proposer.ResidenceAddressOne, proposer.ResidenceAddressTwo],
            vehicle.carRegisteredCity,
            proposer.ResidencePinCode,
          ),
        ],
        ['Engine', vehicle.engineNumber ?? ''],
        ['Chassis', vehicle.chassisNumber ?? ''],
        ['Body', (correctsBody && vehicle.typeOfBody) || '', NEEDS_NO_CONSENT],
        ['Previous insurer', hadPolicy(record) ? (vehicle.previousInsurerName ?? '') : ''],
        ['Liability insurer', record.existingTPPolicyDetails.tpInsurer],
        ['Financier', vehicle.financierName ?? ''],
        ['Inspection', isInspected ? joined([vehicle.serviceProvider, vehicle.vIRStatus]) : ''],
        ['Report', (isInspected && vehicle.VIRNumber) || '', NEEDS_NO_CONSENT],
      ],
    },
    {
      heading: 'Proposer',
      screen: 'proposer-details',
      facts: [
        ...proposerFacts(product.customer(record), {
          aadhaar: proposer.aadharNumber,
          address: addressOf(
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
        ['GST number', maskTail(proposer.GSTIN), 'masked'],
      ],
    },
  ];
}
