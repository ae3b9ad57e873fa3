/*
 * Answers requests for master lists, receipts and policy documents, with the same handlers under
 * both base paths. The document routes share `policyDocument`, which checks the request and builds
 * the PDF, and throws a `Refusal` if it can't. `refusing` takes the function that shapes the reply
 * to such a refusal, so the routes report the same problem in different forms.
 */
import { Call, need, refuse, Refusal, refusing, Routes } from '../core';
import { pdf } from '../quotes/pdf';
import { BANKS, receiptsOf } from '../quotes/receipts';
import { agent } from '../users';
import { HolderSearch, policiesOf, policyOf } from './policy-holders';

const SERVICES = 'orvexpolicyservices';

const SALES_PERSONS = [
  { certificateNo: 'SF30114', name: 'Meena Rao' },
  { certificateNo: 'SF30127', name: 'Farhan Qureshi' },
];

/** A PAN that begins with these letters already belongs to another customer. */
const KNOWN_PAN = 'ZZ';

interface ReceiptSearch {
  partyCode: string;
  startCount: number;
  endCount: number;
  receiptNumber: string;
}

/**
 * `expiryDate` is compared as text with the policy's own date, so it has to be in the format of
 * `writeDate`.
 */
interface PolicyRequest {
  /** Set if a seller requests the document. Policy holders' requests don't have this field. */
  emailUpdate?: string;
  documentType: string;
  policyNumber: string;
  expiryDate: string;
}

/**
 * Routes for lists of banks and receipts, and for policy documents. They exist under two base
 * paths, one for the agent portal and one for the public.
 */
export const POLICY_SERVICES: Routes = {
  ...servicesAt(`/api/portal/${SERVICES}`),
  ...servicesAt(`/api/public/${SERVICES}`),
};

function servicesAt(base: string): Routes {
  return {
    [`POST ${base}/getBanks`]: ({ body }: Call<{ mastername: string }>) => {
      if (body.mastername !== 'BankMaster') throw new Refusal('Unknown master list');
      return { BANKS: { BANK: BANKS.map((NAME) => ({ NAME })) } };
    },

    [`POST ${base}/getPayementModes`]: ({ body }: Call<{ partyCode: string }>) => {
      need(body as Record<string, string>, 'transactionType', 'subline');
      return agent(body.partyCode) ? ['Receipt', 'cheque'] : [];
    },

    [`POST ${base}/getAllReceiptsForPolicies`]: ({ body }: Call<ReceiptSearch>) => {
      const { partyCode, startCount, endCount, receiptNumber } = need(body, 'endCount');
      // A missing receipt number becomes an empty string, which is part of any text, so the
      // agent's receipts all stay. Only the search text is put in upper case, not the stored
      // number.
      const found = receiptsOf(partyCode).filter((one) =>
        one.receiptNumber.includes((receiptNumber ?? '').toUpperCase()),
      );
      // Both counts are positions that start at 1, and the end is included: 11 and 20 become
      // `slice(10, 20)`, which gives ten receipts. A start of 0 is raised to the first receipt.
      // `totalRecords` counts the matches before the cut, so a caller can work out the number of
      // pages.
      return {
        totalRecords: found.length,
        receipts: found
          .slice(Math.max(startCount - 1, 0), endCount)
          .map((one) => ({ receiptNumber: one.receiptNumber, balanceAmount: one.balanceAmount })),
      };
    },

    [`POST ${base}/fetchSFNamesMaster`]: () => SALES_PERSONS,

    [`POST ${base}/sendprintPolicyDocument`]: refusing(
      ({ message }) => ({ errorMsg: message }),
      ({ body }: Call<PolicyRequest>) => ({ errorMsg: null, byteFormat: policyDocument(body) }),
    ),

    [`POST ${base}/policyDocumentObject`]: refusing(
      () => ({ file: '' }),
      ({ body }: Call<PolicyRequest>) => ({ file: policyDocument(body) }),
    ),

    [`POST ${base}/policyDocumentToMail`]: refusing(report, ({ body }: Call<PolicyRequest>) => {
      // Called for its checks only; the PDF is dropped. Once it has returned, the policy is known
      // to exist, which the `!` below relies on.
      policyDocument(body);
      refuse({
        'No e-mail address is known for this policy': !policyOf(body.policyNumber)!.emailId,
      });
      // A seller gets the success message in the same shape as an error; a policy holder gets a
      // plain word.
      return body.emailUpdate
        ? report({ message: 'The policy document has been sent by e-mail' })
        : 'Accepted';
    }),

    [`POST ${base}/searchPolicyForMail`]: refusing(report, ({ body }: Call<HolderSearch>) =>
      policiesOf(body),
    ),

    // 'true' means that a duplicate was found, so a PAN that begins with ZZ gets 'true'. The
    // values are strings, not booleans.
    [`POST ${base}/dedupeCheckCustomerId`]: ({ body }: Call<{ panNumber: string }>) =>
      need(body, 'panNumber').panNumber.startsWith(KNOWN_PAN)
        ? { isValid: 'true', msg: 'Another customer has this PAN' }
        : { isValid: 'false' },

    [`POST ${base}/getTokenForOSTRELByUserId`]: ({ body }) => {
      need(body, 'userName', 'agentCode', 'emailId');
      return { token: Buffer.from(String(body['userName'])).toString('base64url') };
    },
  };
}

function report({ message }: { message: string }) {
  return { errorCodes: { errorCode: [message] } };
}

function policyDocument(request: PolicyRequest): string {
  need(request, 'documentType', 'policyNumber', 'expiryDate');
  const policy = policyOf(request.policyNumber);
  // Also catches an unknown policy number: `policy?.expiryDate` is then undefined and differs from
  // the date in the request. Below this line `policy` is defined.
  if (policy?.expiryDate !== request.expiryDate) throw new Refusal('There is no such policy');
  // `lines` is undefined while a document isn't ready, as for PVN310420 among the bank's policy
  // holders.
  if (!policy.lines) throw new Refusal('The policy is not printed yet');
  return pdf(policy.title, policy.lines);
}
