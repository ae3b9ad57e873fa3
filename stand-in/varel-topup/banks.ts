import { isProposer } from '../../src/app/common/record-people/people';
import type { VarelTopUpPolicyModel } from '../../src/app/health-insurance/varel-topup/varel-topup.model';
import type { HealthPolicyModel } from '../../src/app/health/health.model';
import { need, Refusal, refuse } from '../core';
import { readDate } from '../dates';
import { isChild } from '../quotes/people';
import type { Proposal } from '../quotes/proposals';
import { quoteOf } from '../quotes/store';

/**
 * The beginnings of the health questions that each bank asks, by campaign code. Requests with other
 * questions are refused.
 */
const QUESTIONS = {
  ruvivo1: [
    'Within the last 5 years',
    'Do you or any of the proposed person suffer from High',
    'Do you or any of the proposed person suffer from any Nervous',
    'Do you or any of the proposed person take tablets',
  ],
  tamrin1: [
    'Do you suffer from High',
    'Do you suffer from any Nervous',
    'Are there any pre - exist',
  ],
};
const TAMRIN_AGENT = 'NH647740';

type Member = {
  MedicalQuestionAndAnswer?: { question: string; answer: string; questionNumber: string }[];
};

function campaignOf({ campaignCode = '' }: VarelTopUpPolicyModel): keyof typeof QUESTIONS | '' {
  const code = campaignCode.toLowerCase();
  return code === 'ruvivo1' || code === 'tamrin1' ? code : '';
}

export function isOfBank(record: VarelTopUpPolicyModel): boolean {
  return !!campaignOf(record);
}

export function isOfTamrin(record: VarelTopUpPolicyModel): boolean {
  return campaignOf(record) === 'tamrin1';
}

/**
 * Returns the people whose ages affect the price. These are usually all insured people. If an
 * employee of the bank Tamrin is insured, only the employee's age matters.
 */
export function pricedBy(
  record: VarelTopUpPolicyModel,
): VarelTopUpPolicyModel['insuredDetailsData'] {
  const { insuredDetailsData: members, usertype } = record;
  const isEmployee = isOfTamrin(record) && usertype !== 'TAMRINUser';
  const employee = isEmployee ? members.filter(isProposer) : [];
  return employee.length ? employee : members;
}

/**
 * Throws a `Refusal` if a bank sells the policy and the record breaks the bank's rules, for example
 * with more than two children.
 */
export function checkEdition(record: VarelTopUpPolicyModel): void {
  const campaign = campaignOf(record);
  if (!campaign) return;
  const { calculatePremiumData: data, insuredDetailsData: members, usertype } = record;
  const { bankinfo } = record as HealthPolicyModel;
  const births = pricedBy(record).map(({ dateOfBirth }) => readDate(dateOfBirth));
  const eldest = Math.min(...births.filter((birth) => !!birth).map(Number));
  const isTamrin = isOfTamrin(record);
  refuse({
    'These are no direct customers': record.isdirectCustomer !== 'No',
    'At most two children can join': members.filter(isChild).length > 2,
    'Self or the spouse must be insured': !members.some((one) =>
      ['Self', 'Spouse'].includes(one.relationshipWithProposer),
    ),
    'The eldest member has another birth date': eldest !== Number(readDate(data.elderMemberDob)),
    'Employees of Tamrin get 1500000 above 200000':
      isTamrin && (data.sumInsured !== '1500000' || data.deductibleAmount !== '200000'),
    'The details of the bank are missing':
      usertype === 'MicroSite' && bankinfo?.bankDetails?.[0]?.propertyName !== 'employeeId',
  });
  const expectedQuestions = QUESTIONS[campaign];
  for (const member of members as unknown as Member[]) {
    const answers = member.MedicalQuestionAndAnswer;
    const fits =
      answers?.length === expectedQuestions.length &&
      answers.every(
        ({ question, questionNumber }, at) =>
          question.startsWith(expectedQuestions[at]) && questionNumber === String(at + 1),
      );
    refuse({ 'These are not the questions of this bank': answers && !fits });
  }
}

/**
 * Returns the agent's data from a request about a proposal. Most requests need a `referralStatus`.
 * Those that submit a proposal of the bank Tamrin need the bank's agent id instead.
 */
export function blockForProposal(sent: Proposal): Proposal['authenticationData'] {
  const { record } = quoteOf<VarelTopUpPolicyModel>(sent.quoteId);
  if (sent.offline === 'Yes' && !campaignOf(record) && sent.sendLinktoCustomer !== 'Yes') {
    throw new Refusal('Nothing was asked for that the customer could agree to');
  }
  const isOpen = sent.sendProposerForm === undefined && sent.ruvivoPayment !== 'Yes';
  const isInBanksName = isOfTamrin(record) && isOpen;
  if (!isInBanksName) need(sent, 'referralStatus');
  else if (sent.authenticationData?.agentId !== TAMRIN_AGENT) {
    throw new Refusal('Only the agent of the bank can ask for this');
  }
  return sent.authenticationData;
}
