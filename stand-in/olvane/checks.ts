/*
 * Checks an Olvane request at three points. `checkSent` looks at the raw texts before a record is
 * made from them, `checkStudent` runs before the price is calculated, and `checkProposal` tells
 * whether the proposal is complete. The pages send the same fields each time, so details that are
 * still empty must pass the first check and are refused later.
 */
import { toPriceRequest } from '../../src/app/olvane/olvane-request';
import { OlvaneModel } from '../../src/app/olvane/olvane.model';
import { OLVANE } from '../../src/app/olvane/olvane.product';
import { need, refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { authorise } from '../users';

export type Sent = Record<string, string>;

/**
 * Taken from the app's own request for a new record, so the list follows the app when its fields
 * change.
 */
const FIELDS = [...toPriceRequest(OLVANE.newRecord()).keys()];

/**
 * Only an absent field counts as not sent; empty text passes. Likewise, a health question without
 * an answer passes here, while a "Yes" is refused at once.
 */
export function checkSent(sent: Sent): void {
  const missing = FIELDS.filter((name) => sent[name] === undefined);
  const answers = [
    sent['undergoneInvestigation1'],
    sent['isOMTreatment1'],
    sent['consultedDoctor1'],
  ];
  refuse({
    [`Not sent: ${missing.join(', ')}`]: missing.length,
    'Proposer and insured are not the same student':
      sent['dateOfBirth'] !== sent['adult_1dob'] ||
      sent['strFirstName'] !== sent['adult_1FirstName'],
    'The reference number is missing': !sent['olvaneReferenceNumber'],
    'Our doctors have to look at this student first': answers.includes('Yes'),
  });
  authorise({ agentId: sent['agentId'], apikey: sent['apikey'] });
}

/**
 * Without a birth date, the age check is skipped and just the missing date is reported.
 */
export function checkStudent(record: OlvaneModel): void {
  need(record, 'strFirstName', 'strLastName', 'adult_1Gender', 'strMobileNo', 'strEmail');
  const birth = readDate(record.dateOfBirth);
  refuse({
    'The birth date is missing': !birth,
    'Students must be 18 or older': birth && ageOf(birth) < 18,
  });
}

/**
 * Demands "No" for each health question, so an unanswered one is refused too. The PIN code must be
 * six digits and nothing else: "411038" passes, "411 038" doesn't.
 */
export function checkProposal(record: OlvaneModel): void {
  const { consultedDoctor1, isOMTreatment1, undergoneInvestigation1 } = record;
  need(record, 'contactAddress1', 'contactCity', 'adult_1College_Name');
  need(record, 'nomineeFirstName', 'nomineeRelationship');
  refuse({
    'The health questions are not answered': [
      consultedDoctor1,
      isOMTreatment1,
      undergoneInvestigation1,
    ].some((answer) => answer !== 'No'),
    'The PIN code must have 6 digits': !/^\d{6}$/.test(record.contactPincode),
  });
}
