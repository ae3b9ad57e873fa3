const OCCUPATIONS = [
  'Accountant',
  'Architect',
  'Artist',
  'Bank employee',
  'Business owner',
  'Doctor',
  'Driver',
  'Engineer',
  'Factory worker',
  'Farmer',
  'Government employee',
  'Homemaker',
  'Lawyer',
  'Nurse',
  'Office employee',
  'Police or armed forces',
  'Retired',
  'Salesperson',
  'Shopkeeper',
  'Skilled worker',
  'Student',
  'Teacher',
  'Not working',
  'Other',
];
const RELATIVES = [
  'Spouse',
  'Son',
  'Daughter',
  'Father',
  'Mother',
  'Brother',
  'Sister',
  'Grandson',
  'Granddaughter',
  'Grandfather',
  'Grandmother',
  'Father in Law',
  'Mother in Law',
  'Son in Law',
  'Daughter in Law',
  'Brother in Law',
  'Sister in Law',
  'Uncle',
  'Aunt',
  'Nephew',
  'Niece',
  'Cousin',
  'Legal guardian',
];

const FELLOW_TRAVELLERS = [...RELATIVES, 'Friend', 'Colleague'];
const RELATIVES_IN_CAPITALS = RELATIVES.map((relative) => relative.toUpperCase());

/** Destinations of a trip. The keys are the names in requests, the values are what users read. */
const COUNTRY_GROUPS: Record<string, string> = {
  'Excluding America Excluding Schengen': 'Not to America or Schengen countries',
  'Including America Excluding Schengen': 'America, but not Schengen countries',
  'Excluding America Including Schengen': 'Schengen countries, but not America',
  'Including America Including Schengen': 'Anywhere',
};

/** For each company that inspects vehicles, the operation that returns its report. */
const INSPECTION_REPORTS: Record<string, string> = {
  'Axion service': 'getAxionInfo',
  'Adroit service': 'getAxionInfo',
  'AAA Risk Management service': 'getAAAInfo',
  'Camcom service': 'getCamcomInfo',
};

/**
 * Options of the forms, sorted by product, and testimonials of customers. The layout loads these
 * lists into `Globals`.
 */
export const LISTS = {
  IMAGE_FILE_EXTENSION: ['jpg', 'jpeg', 'png', 'gif'],
  PDF_FILE_EXTENSION: ['pdf'],

  // Testimonials of customers, for the first pages of the accident plans and Repayo
  Testimonials: [] as Record<'text' | 'customer', string>[],

  Brevola_DailyBenefits: [500, 1000, 1500, 2000],

  // Used for cars and two-wheelers
  CarInsurance_MasterOccupationsList: [
    'PVT. SECTOR',
    'GOVT. EMPLOYEE',
    'SELF EMPLOYED',
    'KV EMPLOYEE',
    'FILM INDUSTRY',
    'REAL ESTATE',
    'SPORTS PERSON',
    'SENIOR GOVERNMENT/JUDICIAL/MILITARY OFFICERS',
    'SENIOR EXECUTIVES OF STATE-OWNED CORPORATIONS',
    'HEADS OF STATES OR OF GOVERNMENTS',
    'SENIOR POLITICIANS',
    'IMPORTANT POLITICAL PARTY OFFICIAL',
    'TEACHING PROFESSION',
    'RETIRED EMPLOYEE',
    'HOUSEWIFE',
    'STUDENT',
    'COMPANY OWNED',
    'OTHERS',
    'CENTRAL STATE GOVERNMENT EMPLOYEE',
  ],
  integratedVIRServices: INSPECTION_REPORTS,

  Devazu_MasterOccupationsList: OCCUPATIONS,
  Devazu_NomineeRelationShipsList: RELATIVES_IN_CAPITALS,

  devudud_CountryGroups: COUNTRY_GROUPS,
  devudud_ProposerRelationShipList: ['Self', ...FELLOW_TRAVELLERS],
  devudud_TripDurations: [30, 45, 60],

  Domvela_ContentsPlanTypes: ['Silver', 'Gold', 'Platinum'],

  // HMV stands for Hemavara
  HMV_NomineeRelationShipsList: [
    'SPOUSE',
    'WIFE',
    'COUSIN',
    'GRAND DAUGHTER',
    'MOTHER',
    'GRAND FATHER',
    'GRAND SON',
    'SON IN LAW',
    'AUNT',
    'MOTHER IN LAW',
    'SISTER IN LAW',
    'EMPLOYEE',
    'BROTHER IN LAW',
    'DAUGHTER IN LAW',
    'HUSBAND',
    'FATHER IN LAW',
    'BROTHER',
    'DAUGHTER',
    'GRAND MOTHER',
    'NEPHEW',
    'LEGAL GUARDIAN',
    'EMPLOYER',
    'FATHER',
    'NIECE',
    'SON',
    'SISTER',
    'UNCLE',
  ],

  Kinfold_SumsInsured: [3, 4, 5, 7.5, 10, 15, 20, 25, 30, 50, 75, 100].map((lakh) => lakh * 100000),
  Kinfold_NomineeRelationShipsList: RELATIVES_IN_CAPITALS,

  Olvane_SumsInsured: [1, 2, 3, 5].map((lakh) => lakh * 100000),

  // EMI stands for Repayo
  EMI_OccupationList: OCCUPATIONS,

  // TRV stands for Travora
  TRV_MasterOccupationsList: OCCUPATIONS,
  TRV_ModesOfTravel: ['Bus', 'Car', 'Flight', 'Ship or ferry', 'Train', 'Two-wheeler'],
  TRV_NomineeRelationShipsList: RELATIVES,
  TRV_ProposerRelationShipsList: FELLOW_TRAVELLERS,
};

export type Lists = { readonly [L in keyof typeof LISTS]: Readonly<(typeof LISTS)[L]> };
