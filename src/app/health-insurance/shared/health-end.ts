import { ThankYouSettings } from '../../common/thank-you/thank-you-settings';
import { HealthPolicyRecord } from './health.model';

/** How the thank-you screen reads the record of a health policy, and what follows a consent. */
export const HEALTH_END = {
  agent: ({ authenticationData }) => authenticationData,
  covered: ({ insuredDetailsData, proposerDetailsData: { firstName } }) =>
    insuredDetailsData.length > 1 ? `${firstName}'s family` : `${firstName}`,
  consent: {
    address: ({ proposerDetailsData }) => proposerDetailsData.address1,
    proposal: ({ referralStatus }) => ({ referralStatus }),
    approved: {},
    afterotp: {},
  },
} satisfies Partial<ThankYouSettings<HealthPolicyRecord>>;
