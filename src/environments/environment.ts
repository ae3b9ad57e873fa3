/**
 * All that differs between deployments, but for the choices that forms offer (lists.ts). A deployment
 * puts its own file in the place of this one. As it stands, the app asks the stand-in back end.
 */

/** Addresses of the insurer's services. `Globals` puts them together. */
export interface EnvironmentBlock {
  /** Whether the services expect sign-in fields to be encrypted. */
  enableEncDecLogin: boolean;
  enableVivodEncDecLogin: boolean;
  BACKEND_URL_PREFIX: string;
  ZERUDIR_URL_PREFIX: string;
  ZERUDIR_SERVICES_CONTEXT: string;
  VIVOD_URL_PREFIX: string;
  VIVOD_CONTEXT_PATH: string;
  VIVOD_SERVICES: string;
  DUZ_URL_PREFIX: string;
  commercialRoute: string;
  ekycCONTEXT_Ekyc_PATH: string;
  Domvela_PATH: string;
  CONTEXT_AB_PATH: string;
  CONTEXT_THP_PATH: string;
  CONTEXT_VTP_PATH: string;
  CONTEXT_KF_PATH: string;
  CONTEXT_NVP_PATH: string;
  CONTEXT_HMV_PATH: string;
  CONTEXT_TRV_PATH: string;
  CONTEXT_SVKBV_PATH: string;
  CONTEXT_MASTER_PATH: string;
  CONTEXT_CARINS_PATH: string;
  CONTEXT_TWINS_PATH: string;
  prequote_pdf: string;
}

export interface LocalBlock extends EnvironmentBlock {
  MSG_REDIRECTION_URL_PREFIX: string;
  /** Used by every environment. */
  DEVUDUD_PATH: string;
}

export interface CloudBlock extends EnvironmentBlock {
  CONTEXT_SPB_PATH: string;
  CONTEXT_EMI_PATH: string;
  DUZ_COMMON_PATH: string;
  CONTEXT_PG_PATH: string;
  /** The payment gateway of Domvela and Olvane */
  CONTEXT_DV_PG_PATH: string;
  UI_CLOUD_URL_PREFIX: string;
  ZERUDIR_POLICY: string;
  Vivod_commercial: string;
  chatBotService: string;
  BACKEND_DV_PREFIX: string;
  /** Where registration documents go; only the test environment has this service. */
  RC_BACKEND_URL_PREFIX?: string;
}

const shared: EnvironmentBlock = {
  enableEncDecLogin: false,
  enableVivodEncDecLogin: false,
  BACKEND_URL_PREFIX: '/api/backend/',
  ZERUDIR_URL_PREFIX: '/api/portal/',
  ZERUDIR_SERVICES_CONTEXT: 'portalservices',
  VIVOD_URL_PREFIX: '/api/vivod/',
  VIVOD_CONTEXT_PATH: 'vivodservices',
  VIVOD_SERVICES: '/api/vivod/previousInsurers',
  DUZ_URL_PREFIX: '/api/duz/',
  commercialRoute: '/api/pages/commercial',
  ekycCONTEXT_Ekyc_PATH: '/api/ekyc',
  Domvela_PATH: 'Services/Product/Domvela',
  CONTEXT_AB_PATH: 'devazu/Services',
  CONTEXT_THP_PATH: 'tessel/Services',
  CONTEXT_VTP_PATH: 'vareltopup/Services',
  CONTEXT_KF_PATH: 'kinfold/Services',
  CONTEXT_NVP_PATH: 'nirvasa/Services',
  CONTEXT_HMV_PATH: 'hemavara/Services',
  CONTEXT_TRV_PATH: 'travora/Services',
  CONTEXT_SVKBV_PATH: 'brevola/Services',
  CONTEXT_MASTER_PATH: 'masterservice/Services',
  CONTEXT_CARINS_PATH: 'privatecarnew/Services',
  CONTEXT_TWINS_PATH: 'twowheeler/Services',
  prequote_pdf: 'prequote',
};

const cloud: CloudBlock = {
  ...shared,
  CONTEXT_SPB_PATH: 'sampara/Services',
  CONTEXT_EMI_PATH: 'repayoplan/Services',
  DUZ_COMMON_PATH: 'common',
  CONTEXT_PG_PATH: 'web/pg',
  CONTEXT_DV_PG_PATH: 'web/pg',
  UI_CLOUD_URL_PREFIX: '/api/pages/',
  ZERUDIR_POLICY: 'policy',
  Vivod_commercial: '/api/portal/',
  chatBotService: '/api/ChatBotServices', // requests with this name in their address show no loading line
  BACKEND_DV_PREFIX: '/api/domvela/',
};

export interface Environment {
  selectedEnv: 'local' | 'Cloud_LIVE' | 'Cloud_UAT' | 'Cloud_PreLIVE';
  local: LocalBlock;
  Cloud_LIVE: CloudBlock;
  Cloud_UAT: CloudBlock;
  Cloud_PreLIVE: CloudBlock;

  /** Further addresses, the same in every environment. */
  PUBLIC_WEB_URL_PREFIX: string;
  KF_ADMIN_URL_PREFIX: string;
  CAR_OTP_BASE_URL: string;
  TW_OTP_BASE_URL: string;
  OLVANE_PATH: string;
  MESSAGING_PATH: string;

  /** Keys. They stay here, since the session store holds a copy of `Globals`. */
  CLIENT_API_KEY: string;
  KYC_APP_KEY: string;
  cipher: { PASSWORD: string; SALT: string; Key_IV: string; hash: string };

  /** Part of the id of each agent of a partner bank, of a group company or at a point of sale. */
  agentMarks: Record<'ruvivo' | 'ostrel' | 'rozuvu' | 'groupCompany' | 'pointOfSale', string>;
  /** The staff of Ruvivo. Their addresses are no customer's. */
  RUVIVO_EMAIL_DOMAIN: string;
  /** Stands for a customer's address that isn't known yet. Nothing is ever sent there. */
  PLACEHOLDER_EMAIL: string;
  ZOZEZA_PARTY_CODE: string;
  CALL_CENTRE_PARTY_CODE: string;

  /** In whose name the app asks where no agent of the insurer has signed in. */
  PARTNER_USER: string;
  RUVIVO_PARTY_CODE: string;
  COMMERCIAL_AGENT_CODE: string;
  VIVOD_SERVICE_USER: string;
  /**
   * Adds a button to the sign-in that opens the app without a user, for trying it out:
   * `{ agentId: 'RORO', userName: 'mdxkynjjwb' }`
   */
  testSession: false | { agentId: string; userName: string };

  /** Whether a price can be shared before there is a proposal. */
  isothervisible: boolean;
  /** Screens that open without a sign-in, for customers with a link: whole parts of their addresses. */
  getSummaryPage: readonly string[];
}

export const environment: Environment = {
  selectedEnv: 'Cloud_UAT',
  local: {
    ...shared,
    MSG_REDIRECTION_URL_PREFIX: '/api/pages/policy/',
    DEVUDUD_PATH: 'devudud/Services',
  },
  Cloud_LIVE: cloud,
  Cloud_UAT: { ...cloud, CONTEXT_DV_PG_PATH: 'web/test', RC_BACKEND_URL_PREFIX: '/api/rc' },
  Cloud_PreLIVE: cloud,

  PUBLIC_WEB_URL_PREFIX: '/api/public',
  KF_ADMIN_URL_PREFIX: '/api/backend-admin',
  CAR_OTP_BASE_URL: '/api/backend/privatecarnew/Services',
  TW_OTP_BASE_URL: '/api/backend/twowheeler/Services',
  OLVANE_PATH: '/api/olvane',
  MESSAGING_PATH: 'https://api.whatsapp.com',

  CLIENT_API_KEY: 'Hk7pLw2NcTx9Rb5Fq8Mz1Dv6Gs3=',
  KYC_APP_KEY: 'Zorvmek',
  cipher: { PASSWORD: 'stand-in', SALT: 'stand-in', Key_IV: 'stand-in-vector-', hash: 'SHA-1' },

  agentMarks: {
    ruvivo: 'RUVIVO',
    ostrel: 'OSTREL',
    rozuvu: 'PLM',
    groupCompany: 'QG',
    pointOfSale: 'PO',
  },
  RUVIVO_EMAIL_DOMAIN: 'ruvivo.example',
  PLACEHOLDER_EMAIL: 'nobody@vudedev.example',
  ZOZEZA_PARTY_CODE: 'UA487909',
  CALL_CENTRE_PARTY_CODE: 'MF261276',

  PARTNER_USER: 'daroziveru',
  RUVIVO_PARTY_CODE: 'VM204142',
  COMMERCIAL_AGENT_CODE: 'VM204142',
  VIVOD_SERVICE_USER: 'corp',
  testSession: false,

  isothervisible: true,
  getSummaryPage: [
    'otp',
    'ekyc',
    'thank-you',
    'policy-summary',
    'health-summary',
    'quote-summary',
    'quoteSummary',
    'wf-quote-summary',
    'coverage-ready',
    'summary',
    'insurer-details',
    'insured-details',
    'wf-insured-details',
    'insureddetails',
    'medical-questions',
    'additional-medical',
    'proposer-details',
    'wf-proposer-details',
    'proposerDetails',
    'proposerdetails',
    'buildingDetails',
    'vehicle-details',
  ],
};
