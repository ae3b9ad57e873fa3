/**
 * Addresses, keys and codes of a deployment. The default values are for the simulated back end in
 * the folder `stand-in`. README.md lists the other files to change for a deployment.
 */

/** Parts of the addresses of the insurer's services. `Globals` puts them together. */
export interface EnvironmentBlock {
  /**
   * Whether login IDs and passwords for the agent portal are sent encrypted. Otherwise, they are
   * sent in Base64.
   */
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

  // Paths of the services for each product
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
  /** Path of Devudud's services. Although it is set in `local`, all environments use it. */
  DEVUDUD_PATH: string;
}

export interface CloudBlock extends EnvironmentBlock {
  DUZ_COMMON_PATH: string;
  CONTEXT_PG_PATH: string;
  UI_CLOUD_URL_PREFIX: string;
  ZERUDIR_POLICY: string;
  Vivod_commercial: string;
  chatBotService: string;

  /**
   * Address of the service that receives scans of vehicle papers. Some environments lack this
   * service.
   */
  RC_BACKEND_URL_PREFIX?: string;
  BACKEND_DV_PREFIX: string; // Domvela
  /** Path of the payment gateway for Domvela and Olvane. */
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
  chatBotService: '/api/ChatBotServices', // no loading bar for addresses that contain "ChatBotServices"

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

  // Addresses that are the same in every environment
  PUBLIC_WEB_URL_PREFIX: string;
  MESSAGING_PATH: string;
  CAR_OTP_BASE_URL: string;
  KF_ADMIN_URL_PREFIX: string; // Kinfold
  OLVANE_PATH: string;

  /**
   * Keys for the insurer's services. They aren't properties of `Globals`, because session storage
   * contains a copy of `Globals`.
   */
  CLIENT_API_KEY: string;
  KYC_APP_KEY: string;
  cipher: { PASSWORD: string; SALT: string; Key_IV: string; hash: string };

  /**
   * For each partner, the text that all of its agent IDs contain. The app recognises the partner's
   * agents by this text.
   */
  agentMarks: Record<'ruvivo' | 'ostrel' | 'rozuvu' | 'groupCompany' | 'pointOfSale', string>;
  /** E-mail domain of Ruvivo's staff. Forms refuse such an address for a customer. */
  RUVIVO_EMAIL_DOMAIN: string;
  /**
   * E-mail address in requests while the customer's own is unknown, because the services require
   * one. No messages are sent to it.
   */
  PLACEHOLDER_EMAIL: string;
  /** Mobile number in requests while the customer's own is unknown. */
  PLACEHOLDER_MOBILE: string;
  ZOZEZA_PARTY_CODE: string;
  /** Name of the plan for home contents in Domvela's requests. */
  DOMVELA_CONTENTS_PLAN: string;
  CALL_CENTRE_PARTY_CODE: string;
  olvane: {
    /** Agent in whose name all policies of Olvane are sold. */
    agentCode: string;
    /** Whom students can call if Olvane declines them because of their health. */
    healthContacts: readonly string[];
    /** Status that the payment gateway returns for a successful payment. */
    paidStatus: string;
  };
  /** Agent in whose name the app searches for Devudud's quotes. */
  DEVUDUD_SEARCH_AGENT: string;
  /** Currency of Devudud's sums insured, such as "USD". These sums aren't in rupees. */
  DEVUDUD_CURRENCY: string;

  /** User name in requests when nobody has signed in. */
  PARTNER_USER: string;
  /** User name in requests when employees of the insurer's group buy Tessel. */
  THP_EMPLOYEE_USER: string;
  RUVIVO_PARTY_CODE: string;
  TAMRIN_PARTY_CODE: string;
  COMMERCIAL_AGENT_CODE: string;
  /** Agencies whose users see the tile "Vehicle papers" on the home screen. */
  RC_AGENCY_CODES: readonly string[];
  /**
   * The insurer's own agent code. Some services expect this code in all requests, together with the
   * seller's API key.
   */
  OWN_AGENT_CODE: string;
  /** Agent code for sales to the bank Rozuvu's employees and customers, who need no sign-in. */
  ROZUVU_AGENT_CODE: string;
  /** Agent code for sales by Ruvivo's staff without a sign-in. */
  RUVIVO_STAFF_AGENT_CODE: string;
  /** Companies of the insurer's group, with the agent codes under which their employees buy. */
  groupCompanies: Readonly<Record<string, string>>;
  VIVOD_SERVICE_USER: string;
  /** Point-of-sale code in requests for cars and two-wheelers. */
  MOTOR_POS_CODE: string;
  /** The insurer's own tax numbers, which the app refuses as the GST number of a vehicle's owner. */
  INSURER_PAN: string;
  INSURER_GSTIN: string;
  /** Sent in requests for the list of companies that inspect vehicles. */
  INSPECTORS_OF: Readonly<Record<'branchCode' | 'agentCode' | 'oaCode', string>>;
  /**
   * Set this to add a button to the sign-in page that opens the app without a sign-in, for example:
   *
   * `{ agentId: 'RORO', userName: 'mdxkynjjwb' }`
   */
  testSession: false | { agentId: string; userName: string };

  /** Whether users can download or send a price before there is a proposal. */
  isothervisible: boolean;
  /** Whether the name of a company that owns a vehicle must match the name registered for its GST number. */
  enableGstNameValidation: boolean;
  /**
   * Address segments of the screens that customers with a link can open without a sign-in, for
   * example "quote-summary".
   */
  getSummaryPage: readonly string[];
  /**
   * Start pages for users without a sign-in, each with the address of its home screen. Users
   * without a session who open an address below a start page or its home screen are redirected to
   * the start page.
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
