import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { usualCalls } from '../../common/backend/calls';
import { accepted, Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { peopleToPrice } from '../shared/health-people';
import {
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { newMedicalDetails } from '../shared/health.model';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote';
import { ANSWERS } from './questions';
import { isEmployee, TesselInsured, THP, ThpPolicyModel } from './thp.model';

const usual = usualCalls('Tessel');
const sent = (record: ThpPolicyModel) => THP.body!(record);

@Injectable()
export class ThpserviceService extends ProductService<
  ThpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<ThpPolicyModel>
> {
  constructor() {
    const pages = inject(ModelDataService);
    super('THP_PATH', {
      ...usual,
      calculatePremium: {
        ...usual.calculatePremium,
        body: (record) => ({
          ...sent({ ...record, insuredDetailsData: peopleToPrice(record) }),
          process: 'calculatePremium',
        }),
        read: readHealthPremium,
      },
      saveProposer: { ...usual.saveProposer, body: sent, read: readSavedProposal },
      retrievequotedetails: {
        ...usual.retrievequotedetails,
        // An old link still opens.
        body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false, sendlinkExpiry: false }),
        read: (reply: OwnReply) =>
          readSavedQuote(reply, {
            company: pages.getPageModel('employeegroupcompanyName'),
            code: pages.getPageModel('employeeCode'),
          }),
      },
      offlinePayments: {
        ...usual.offlinePayments,
        query: (change) => {
          const sent = Object.entries(usual.offlinePayments.query!(change)!);
          return Object.fromEntries(sent.map(([name, value]) => [name, value ?? '']));
        },
      },
      // The service that sends the codes takes this product for Devazu when it is asked about a consent.
      consentState: usualCalls('Devazu').consentState,
      getexpireyDate: { ...usualCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    });
  }

  /** Whether a policy of another company of the group is known. */
  verifyPreviousPolicy(policyNo: string): Observable<Outcome<boolean>> {
    return this.ask(
      {
        base: 'ZERUDIR_URL_PREFIX',
        path: 'DorventUATServices/getPolicyDetails',
        about: 'the policy',
        read: (reply: { newResDto?: { status?: string } }) =>
          accepted(reply.newResDto?.status === 'Success'),
      },
      { policyNo },
    );
  }
}

const OWN = [
  'customerGroupCompanyName',
  'empGroupCompanyName',
  'employeeCode',
  'otherInsurancePolicyNumber',
] as const;

type OwnReply = HealthQuoteReply & Partial<Pick<ThpPolicyModel, (typeof OWN)[number]>>;

/**
 * Of the answers only the list comes back that was recorded. Where employees work may not come back at all:
 * `asked` is what they told on their way in.
 */
function readSavedQuote(
  reply: OwnReply,
  asked: { company?: string; code?: string },
): Outcome<SavedQuote<ThpPolicyModel>> {
  const outcome = readHealthQuote<ThpPolicyModel>(reply);
  if (!outcome.ok) return outcome;
  const { agent, parts } = outcome.value;
  const [tie] = parts.insuredDetailsData?.[0]?.otherInsurancePolicyDetails ?? [];
  const { company, code } = isEmployee(reply) ? asked : {};
  const known = {
    ...reply,
    empGroupCompanyName: reply.empGroupCompanyName || company,
    employeeCode: reply.employeeCode || tie?.employeeNumber || code,
    otherInsurancePolicyNumber: reply.otherInsurancePolicyNumber || tie?.policyNumber,
  };
  const own = OWN.filter((name) => known[name]).map((name) => [name, known[name]]);
  return accepted({
    agent,
    parts: {
      ...parts,
      ...Object.fromEntries(own),
      ...(parts.insuredDetailsData && {
        insuredDetailsData: parts.insuredDetailsData.map(withAnswers),
      }),
    },
  });
}

function withAnswers(person: TesselInsured): TesselInsured {
  const recorded = person.MedicalQuestionAndAnswer ?? [];
  if (recorded.length < ANSWERS.length) return { ...person, medicalDetails: undefined };
  const medicalDetails = newMedicalDetails();
  ANSWERS.forEach((name, at) => {
    const isYes = recorded[at].answer === 'Yes';
    Object.assign(medicalDetails, { [name]: isYes ? 'Yes' : 'No', [`${name}Tem`]: isYes });
  });
  return { ...person, medicalDetails };
}
