/** A deployment's addresses, keys and codes; README.md names its other files. As delivered, they lead to the stand-in. */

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
  CONTEXT_MASTER_PATH: string;
  prequote_pdf: string;

  // Products, by name
  CONTEXT_SVKBV_PATH: string; // Brevola
  CONTEXT_CARINS_PATH: string; // car
  CONTEXT_AB_PATH: string; // Devazu
  Domvela_PATH: string;
  CONTEXT_HMV_PATH: string; // Hemavara
  CONTEXT_KF_PATH: string; // Kinfold
  CONTEXT_NVP_PATH: string; // Nirvasa
  CONTEXT_THP_PATH: string; // Tessel
  CONTEXT_TRV_PATH: string; // Travora
  CONTEXT_TWINS_PATH: string; // two-wheeler
  CONTEXT_VTP_PATH: string; // VarelTopUp
}

export interface LocalBlock extends EnvironmentBlock {
  MSG_REDIRECTION_URL_PREFIX: string;
  /** Used by every environment. */
  DEVUDUD_PATH: string;
}

export interface CloudBlock extends EnvironmentBlock {
  DUZ_COMMON_PATH: string;
  CONTEXT_PG_PATH: string;
  UI_CLOUD_URL_PREFIX: string;
  ZERUDIR_POLICY: string;
  Vivod_commercial: string;
  chatBotService: string;

  // Products, by name
  /** Where registration documents of vehicles go. Not every environment has this service. */
  RC_BACKEND_URL_PREFIX?: string;
  BACKEND_DV_PREFIX: string; // Domvela
  /** The payment gateway of Domvela and Olvane */
  CONTEXT_DV_PG_PATH: string;
  CONTEXT_EMI_PATH: string; // Repayo
  CONTEXT_SPB_PATH: string; // Sampara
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
  CONTEXT_MASTER_PATH: 'masterservice/Services',
  prequote_pdf: 'prequote',

  CONTEXT_SVKBV_PATH: 'brevola/Services',
  CONTEXT_CARINS_PATH: 'privatecarnew/Services',
  CONTEXT_AB_PATH: 'devazu/Services',
  Domvela_PATH: 'Services/Product/Domvela',
  CONTEXT_HMV_PATH: 'hemavara/Services',
  CONTEXT_KF_PATH: 'kinfold/Services',
  CONTEXT_NVP_PATH: 'nirvasa/Services',
  CONTEXT_THP_PATH: 'tessel/Services',
  CONTEXT_TRV_PATH: 'travora/Services',
  CONTEXT_TWINS_PATH: 'twowheeler/Services',
  CONTEXT_VTP_PATH: 'vareltopup/Services',
};

const cloud: CloudBlock = {
  ...shared,
  DUZ_COMMON_PATH: 'common',
  CONTEXT_PG_PATH: 'web/pg',
  UI_CLOUD_URL_PREFIX: '/api/pages/',
  ZERUDIR_POLICY: 'policy',
  Vivod_commercial: '/api/portal/',
  chatBotService: '/api/ChatBotServices', // requests with this name in their address show no loading line

  BACKEND_DV_PREFIX: '/api/domvela/',
  CONTEXT_DV_PG_PATH: 'web/pg',
  CONTEXT_EMI_PATH: 'repayoplan/Services',
  CONTEXT_SPB_PATH: 'sampara/Services',
};

export interface Environment {
  selectedEnv: 'local' | 'Cloud_LIVE' | 'Cloud_UAT' | 'Cloud_PreLIVE';
  local: LocalBlock;
  Cloud_LIVE: CloudBlock;
  Cloud_UAT: CloudBlock;
  Cloud_PreLIVE: CloudBlock;

  /** Further addresses, the same in every environment. */
  PUBLIC_WEB_URL_PREFIX: string;
  MESSAGING_PATH: string;
  CAR_OTP_BASE_URL: string;
  KF_ADMIN_URL_PREFIX: string; // Kinfold
  OLVANE_PATH: string;

  /** Keys. They stay here, since the session store holds a copy of `Globals`. */
  CLIENT_API_KEY: string;
  KYC_APP_KEY: string;
  cipher: { PASSWORD: string; SALT: string; Key_IV: string; hash: string };

  /** Part of the id of each agent of a partner bank, of a group company or at a point of sale. */
  agentMarks: Record<'ruvivo' | 'ostrel' | 'rozuvu' | 'groupCompany' | 'pointOfSale', string>;
  /** The staff of Ruvivo. Their addresses are no customer's. */
  RUVIVO_EMAIL_DOMAIN: string;
  /** They stand for a customer's address and number that aren't known yet. Nothing is ever sent there. */
  PLACEHOLDER_EMAIL: string;
  PLACEHOLDER_MOBILE: string;
  ZOZEZA_PARTY_CODE: string;
  /** What the back end calls Domvela's plan for contents. */
  DOMVELA_CONTENTS_PLAN: string;
  CALL_CENTRE_PARTY_CODE: string;
  olvane: {
    /** In whose name all students are insured. */
    agentCode: string;
    /** Whom students call whose health has to be looked at first. */
    healthContacts: readonly string[];
    /** The status with which the payment gateway reports a payment. */
    paidStatus: string;
  };
  /** In whose name Devudud's quotes are looked for. */
  DEVUDUD_SEARCH_AGENT: string;
  /** Stands before Devudud's sums insured, which are no rupees. */
  DEVUDUD_CURRENCY: string;

  /** In whose name the app asks where no agent of the insurer has signed in. */
  PARTNER_USER: string;
  /** The same, where employees of the insurer's group buy Tessel. */
  THP_EMPLOYEE_USER: string;
  RUVIVO_PARTY_CODE: string;
  TAMRIN_PARTY_CODE: string;
  COMMERCIAL_AGENT_CODE: string;
  /** The agencies that collect the papers of vehicles. */
  RC_AGENCY_CODES: readonly string[];
  /** The insurer's own agent. Some services want it named whoever sells, with the seller's key. */
  OWN_AGENT_CODE: string;
  /** In whose name those sell without a sign-in whom Rozuvu sends, and the staff of Ruvivo. */
  ROZUVU_AGENT_CODE: string;
  RUVIVO_STAFF_AGENT_CODE: string;
  /** Companies of the insurer's group, each with the agent code under which its employees buy. */
  groupCompanies: Readonly<Record<string, string>>;
  VIVOD_SERVICE_USER: string;
  /** On each quote for a car or two-wheeler */
  MOTOR_POS_CODE: string;
  /** The insurer's own tax numbers, which no customer has. */
  INSURER_PAN: string;
  INSURER_GSTIN: string;
  /** Under these the companies that inspect vehicles are listed. */
  INSPECTORS_OF: Readonly<Record<'branchCode' | 'agentCode' | 'oaCode', string>>;
  /**
   * Adds a button to the sign-in that opens the app without a user, for trying it out:
   * `{ agentId: 'RORO', userName: 'mdxkynjjwb' }`
   */
  testSession: false | { agentId: string; userName: string };

  /** Whether a price can be shared before there is a proposal. */
  isothervisible: boolean;
  /** Whether a company that owns a vehicle has to be called as its tax number tells. */
  enableGstNameValidation: boolean;
  /** Screens that open without a sign-in, for customers with a link: whole parts of their addresses. */
  getSummaryPage: readonly string[];
  /**
   * The whole addresses at which people come in who have no sign-in, each with their home. What lies below
   * the entry or beside the home leads whoever has not come in yet to the entry.
   */
  entries: Readonly<Record<string, string>>;
}

export type EntryAddress = keyof typeof entries;

const entries = {
  '/devazu-directcustomer': '/devazu',
  '/group-partner': '/',
  '/health-insurance/ruvivo/devazu': '/',
  '/rozuvu': '/',
  '/rozuvu-dv': '/',
  '/rozuvu-emi': '/',
  '/rozuvu-pa': '/',
  '/tamrintopup': '/tamrin-topup/insured-details',
  '/thp-employee': '/',
  '/vantra-bank-login': '/',
};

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
  MESSAGING_PATH: 'https://api.whatsapp.com',
  CAR_OTP_BASE_URL: '/api/motor/privatecarnew/Services',
  KF_ADMIN_URL_PREFIX: '/api/backend-admin',
  OLVANE_PATH: '/api/olvane',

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
  PLACEHOLDER_MOBILE: '1111111111',
  ZOZEZA_PARTY_CODE: 'UA487909',
  DOMVELA_CONTENTS_PLAN: 'DV01FDP',
  CALL_CENTRE_PARTY_CODE: 'MF261276',
  olvane: {
    agentCode: 'RZ499680',
    healthContacts: ['Rekha Sinha - 020 5550 0117', 'Vivek Nambiar - 020 5550 0118'],
    paidStatus: 'Success',
  },
  DEVUDUD_SEARCH_AGENT: 'YT960142',
  DEVUDUD_CURRENCY: '',

  PARTNER_USER: 'daroziveru',
  THP_EMPLOYEE_USER: 'mdxkynjjwb',
  RUVIVO_PARTY_CODE: 'VM204142',
  TAMRIN_PARTY_CODE: 'NH647740',
  COMMERCIAL_AGENT_CODE: 'VM204142',
  RC_AGENCY_CODES: ['ME000151', 'ME000150'],
  OWN_AGENT_CODE: 'RORO',
  ROZUVU_AGENT_CODE: 'LL557474',
  RUVIVO_STAFF_AGENT_CODE: 'RUVIVO',
  groupCompanies: {
    'Vudedev General Insurance Co Limited': 'ZQ166992',
    'Vudedev Finance Limited': 'AQQPK983',
    'Vudedev Asset Management Company Limited': 'AON96179',
    'Vudedev Home Finance Limited': 'TBXC3344',
  },
  VIVOD_SERVICE_USER: 'corp',
  MOTOR_POS_CODE: 'MHCI71371',
  INSURER_PAN: 'RAZUR4821I',
  INSURER_GSTIN: '33VEZOZ4821O1VI',
  INSPECTORS_OF: { branchCode: 'X0', agentCode: 'UI143543', oaCode: 'CK677698' },
  testSession: false,

  isothervisible: true,
  enableGstNameValidation: false,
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
    'subquestions',
    'additional-medical',
    'additional-covers',
    'proposer-details',
    'wf-proposer-details',
    'wf-student-details',
    'proposerDetails',
    'proposerdetails',
    'buildingDetails',
    'validation',
    'transaction-failed',
  ],
  entries,
};
