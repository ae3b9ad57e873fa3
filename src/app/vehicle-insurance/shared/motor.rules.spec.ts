/*
 * Checks the motor rules and the readers of back-end replies, mostly with tables whose rows sit on
 * both sides of a limit. Most rules are pure functions that receive the current date, so the tests
 * pass the fixed TODAY and derive other dates from it. Tests of whole proposals start from a
 * complete record and change a few fields, so that a result can be traced to those fields. Tests
 * of saved quotes change a record in place through applySavedQuote and then read it back.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { addDays } from 'date-fns';
import { firstValueFrom, of } from 'rxjs';
import { answered } from '../../../testing/answered';
import { ApiClient } from '../../common/backend/api-client';
import { acceptedOutcome, refusedOutcome } from '../../common/backend/outcome';
import { QuoteSearch, YesNo } from '../../common/common.model';
import { formatDate } from '../../common/fields/dates';
import { findNearestPageWithResults } from '../../common/pending-quotes/find-quotes';
import { SellerService } from '../../common/session/seller.service';
import { getGstinOrNameErrorText } from './gst.rules';
import {
  getInspectionDateErrorText,
  getReportNumberErrorText,
  getInspectionReportErrorText,
} from './inspection.rules';
import {
  applyPreviousPolicyEntries,
  toPreviousPolicyEntries,
  getPreviousLiabilityPolicyToSend,
  SEPARATE_POLICIES,
} from './previous-policy.rules';
import { ModelFacts, readInsurers, readVehicleModelReply } from './motor-look-ups';
import { APPROVED_STATUS, readFoundQuotes, readReferralRequirements } from './motor-replies';
import { CoverType, MotorRecord, newMotorRecord, newVehicleDetails, Vehicle } from './motor.model';
import {
  findDiscountProblem,
  getDiscountFieldsToSend,
  getPayTodayReason,
  findPolicyOverlapProblem,
  hasNoClaimBonusExpired,
  getPlateToSend,
  findRtoOfPlate,
  getPolicyPeriod,
  formatPlate,
  findPlateProblem,
  findRegistrationDateProblem,
  getEarliestStartDate,
  findStartDateProblem,
  findFirstIncompleteScreen,
  findDepreciationWaiverProblem,
} from './motor.rules';
import { applyPriceEntries, toPriceEntries } from './price.rules';
import { applySavedQuote } from './saved-quote';

/**
 * Months count from 0 in this constructor, so this is 23 December 2026. The literal dates in the
 * tables below, such as '24/12/2026' for tomorrow, depend on it.
 */
const TODAY = new Date(2026, 11, 23);
const dateInDays = (from: number) => formatDate(addDays(TODAY, from));

// Both limits are inclusive: a policy can start today (0) and up to 90 days ahead, while -1 and 91
// are refused.
it.each([
  [-1, 'Back dated'],
  [0, ''],
  [90, ''],
  [91, 'more than 90 days'],
])('checks a policy that starts in %i days: "%s"', (from, problem) => {
  // The time is appended because records store the start with one. The rule cuts it off, so a
  // start at 10:15 today isn't back dated.
  expect(findStartDateProblem(`${dateInDays(from)} 10:15:00`, TODAY)).toContain(problem);
  // Every string contains '', so the check above proves nothing for the valid rows. This one
  // requires an exactly empty result.
  if (!problem) expect(findStartDateProblem(dateInDays(from), TODAY)).toBe('');
});

// A policy covers its last day, so one that ends today (0) allows a start tomorrow (1). The
// half-typed '01/0' and the empty date can't be compared: the number of days is NaN, `NaN >= 0` is
// false, and the result is today.
it.each([
  [dateInDays(7), dateInDays(8)],
  [dateInDays(0), dateInDays(1)],
  [dateInDays(-1), dateInDays(0)],
  ['01/0', dateInDays(0)],
  ['', dateInDays(0)],
])('after a policy that ends on "%s", the next one starts on %s', (expiry, start) => {
  expect(getEarliestStartDate(expiry, TODAY)).toBe(start);
});

// The registration must come before the start of the policy, so the same day (0, 0) is refused. In
// the row (1, 5) the registration does precede the start, but it lies in the future, which the
// rule checks first.
it.each([
  [0, 1, ''],
  [0, 0, 'should be less than policy inception'],
  [1, 5, 'system date'],
  [-1, 0, ''],
])(
  'checks a registration in %i days for a policy that starts in %i: "%s"',
  (registered, start, problem) => {
    const found = findRegistrationDateProblem(dateInDays(registered), dateInDays(start), TODAY);
    expect(problem ? found.includes(problem) : found === '').toBe(true);
  },
);

// The bonus survives a gap of exactly 90 days and is lost at 91. Policies overlap if the new one
// starts on the day the old one ends, because that day is still insured; a start one day later is
// the earliest without an error.
it('keeps the no-claim bonus for 90 days, and prevents overlapping policies', () => {
  expect(hasNoClaimBonusExpired(dateInDays(-90), dateInDays(0))).toBe(false);
  expect(hasNoClaimBonusExpired(dateInDays(-91), dateInDays(0))).toBe(true);
  expect(findPolicyOverlapProblem(dateInDays(0), dateInDays(0))).toContain('Dual Insurance');
  expect(findPolicyOverlapProblem(dateInDays(-1), dateInDays(0))).toBe('');
});

// Spaces and case don't matter: 'DL 1 C AB 12' becomes DL1CAB12 and is then split into code,
// series and number. In the BH series the year comes first and letters come last, so 'TN01 BH
// 1234AA' fits neither pattern and gives ''.
it.each([
  ['tn01ab1234', 'TN01 AB 1234'],
  ['TN01 1234', 'TN01 1234'],
  ['DL 1 C AB 12', 'DL1 CAB 12'],
  ['22bh1234aa', '22 BH 1234AA'],
  ['TN01 BH 1234AA', ''],
])('reads the plate %j as %j', (typed, plate) => {
  expect(formatPlate(typed)).toBe(plate);
});

// 'MH' has no hyphen, so the RTO counts as still being typed and nothing is compared. DL1 equals
// DL01 because a zero right after the state letters is ignored, but the zero in DL10 is
// significant. A BH plate is compared with the last two digits of the registration date instead of
// the RTO: 21 doesn't match 2022.
it('checks a number plate by its RTO, or by its year of registration', () => {
  expect(findPlateProblem('MH12AB1', 'TN01-CHENNAI', '')).toContain('start with TN01');
  expect(findPlateProblem('MH12AB1', 'MH', '')).toBe('');
  expect(findPlateProblem('DL1CAB1234', 'DL01-DELHI', '')).toBe('');
  expect(findPlateProblem('DL10CAB1234', 'DL01-DELHI', '')).toContain('start with DL01');
  expect(findPlateProblem('21BH1234AA', 'TN01-CHENNAI', '12/05/2022')).toContain('Invalid');
  expect(findPlateProblem('22BH1234AA', 'TN01-CHENNAI', '12/05/2022')).toBe('');
});

// The RTO decides how a plate is split: DL1SAB1234 is DL1S + AB for the RTO DL1S, but DL1 + SAB
// for DL01. The code is sent as the RTO's name spells it, so DL01S becomes DL1S, and MH12 becomes
// 'MH 12' with its space. The code of a BH plate is a year and stays as it is. An empty third
// column means that the plate belongs to another RTO.
it.each([
  ['DL1SAB1234', 'DL1S-DELHI', 'DL1S AB 1234'],
  ['DL01S 1234', 'DL1S-DELHI', 'DL1S 1234'],
  ['DL1SAB1234', 'DL01-DELHI', 'DL01 SAB 1234'],
  ['mh12ab1234', 'MH 12-PUNE', 'MH 12 AB 1234'],
  ['22BH1234AA', 'DL1S-DELHI', '22 BH 1234AA'],
  ['MH12 123', 'MH01-MUMBAI', ''],
  ['DL1CAB1234', 'DL1S-DELHI', ''],
])('formats the plate %s of the RTO "%s" as "%s"', (typed, rto, sent) => {
  expect(findPlateProblem(typed, rto, '')).toBe(
    sent ? '' : `Registration numbers of this RTO start with ${rto.split('-')[0]}`,
  );
  // getPlateToSend doesn't report a wrong RTO but returns the plate with its own code, so it is
  // checked for the accepted rows alone.
  if (sent) expect(getPlateToSend(typed, rto)).toBe(sent);
});

// DL01 comes first in the list and would also fit DL1SAB1234, so the first result shows that
// unusual codes are tried before ordinary ones. The bare code 'MH12' is read as MH1 with the
// number 2, which matches none of these RTOs.
it('finds the RTO with the most specific code for a number plate', () => {
  const rtos = ['DL01-DELHI', 'DL1S-DELHI SCOOTERS', 'MH 12-PUNE'];
  expect(findRtoOfPlate('DL1SAB1234', rtos)).toBe(rtos[1]);
  expect(findRtoOfPlate('DL1CAB1234', rtos)).toBe(rtos[0]);
  expect(findRtoOfPlate('MH12AB1234', rtos)).toBe(rtos[2]);
  expect(findRtoOfPlate('MH12', rtos)).toBeUndefined();
});

// What is sent is the difference from the technical discount. With -0.35, the insurer already
// gives 35 %: entering -40 adds 5 points as addlDiscount -0.05, while -30 takes 5 points back as
// loading 0.05. With 0.1, entering 15 gives loading 0.05, and -5 gives addlDiscount 0.05. An entry
// of 0 sends neither field if the technical discount isn't negative.
it.each([
  [-40, -0.35, { loading: 0, addlDiscount: -0.05 }],
  [-30, -0.35, { loading: 0.05, addlDiscount: 0 }],
  [15, 0.1, { loading: 0.05, addlDiscount: 0 }],
  [-5, 0.1, { loading: 0, addlDiscount: 0.05 }],
  [0, 0, {}],
])(
  'sends a discount of %d %% with a technical discount of %d as %o',
  (percent, technical, sent) => {
    expect(getDiscountFieldsToSend(percent, technical)).toEqual(sent);
  },
);

// Exactly 100 % is allowed. The sign of the technical discount decides how 200 and 150 are read:
// with -0.35 the minus sign is optional, so 200 is a discount of 200 % and refused; with 0.1 a
// positive entry is a surcharge, which has no upper limit here.
it.each([
  [-100, -0.35, true],
  [200, -0.35, false],
  [-101, 0.1, false],
  [150, 0.1, true],
])(
  'accepts a discount of %d %% with a technical discount of %d: %s',
  (percent, technical, isTaken) => {
    expect(findDiscountProblem(percent, technical) === '').toBe(isTaken);
  },
);

// `idv` and `modifiedIdv` differ so that the test can tell which one is kept. Writing the entries
// back untouched must not reset the choice of 110000, although the price already contains that
// value. Clearing the entry returns to 100000.
it('keeps a chosen value that the insurer has adopted, until another value is entered', () => {
  const record = newMotorRecord();
  Object.assign(record.vehicleDetails, { idv: 100000, modifiedIdv: 110000 });
  record.price = { IDV: 110000 };
  applyPriceEntries(record, toPriceEntries(record));
  expect(record.vehicleDetails.modifiedIdv).toBe(110000);
  applyPriceEntries(record, { ...toPriceEntries(record), value: '' });
  expect(record.vehicleDetails.modifiedIdv).toBe(100000);
});

// The limit is exclusive: 149 cc needs the waiver, 150 cc doesn't. The scooter has only 110 cc and
// is exempt because of its body type. The last row has nothing to keep, as the waiver wasn't
// chosen at first. In all rows the waiver itself stays as newVehicleDetails leaves it, and the
// first row requires that to be off.
it.each([
  ['Motorcycle', '149', true, true],
  ['Motorcycle', '150', true, false],
  ['Electric Scooter', '110', true, false],
  ['Motorcycle', '149', false, false],
])(
  '%s with %s cc, depreciation waiver chosen at first: %s, required now: %s',
  (typeOfBody, cc, wanted, isAsked) => {
    const vehicle = { ...newVehicleDetails(), typeOfCover: 'Comprehensive', typeOfBody } as const;
    const record = {
      ...newMotorRecord(),
      showhdnDepreciation: wanted,
      vehicleDetails: { ...vehicle, engineCapacityAmount: cc },
    };
    expect(!!findDepreciationWaiverProblem(record)).toBe(isAsked);
  },
);

// It is noon, and the inspection took place at 11:00. That is fine for a policy starting at
// midnight, but too late for one that started at 10:00. With the result 'Not Recommended' the same
// late inspection gives no error.
it('checks inspections by their date and result', () => {
  const now = new Date(2026, 11, 23, 12);
  const report = { number: '1', status: 'Approved', date: '23/12/2026 11:00:00' };
  expect(getInspectionReportErrorText(report, '24/12/2026 00:00:00', now)).toBe('');
  expect(getInspectionReportErrorText(report, '23/12/2026 10:00:00', now)).toContain(
    'greater than Inception',
  );
  const refused = { ...report, status: 'Not Recommended' };
  expect(getInspectionReportErrorText(refused, '23/12/2026 10:00:00', now)).toBe('');
  expect(
    getInspectionReportErrorText({ ...report, status: 'No Records Exist' }, '', now),
  ).toContain('not approved');
  // This inspection precedes the start on the 26th but lies after `now`, so the order of the two
  // dates alone isn't enough.
  expect(getInspectionDateErrorText('24/12/2026', '26/12/2026', now)).toContain('Future');
});

// The valid numbers have exactly 12 characters and start with one of the comma-separated prefixes.
// 'QZ1234567890' matches 'qz', so case is ignored, and 'VIR' matches despite the space before it
// in the list.
it.each([
  ['VIR123', 'length must be 12'],
  ['XYZ123456789', 'Invalid VIR Number'],
  ['VIR123456789', ''],
  ['QZ1234567890', ''],
])('checks the report number %s: "%s"', (number, problem) => {
  const inspector = {
    serviceProviderName: 'A',
    prefix: 'qz, VIR',
    length: 12,
    validationFlag: true,
    effectiveStartDate: '01/12/2026 00:00:00',
    effectiveEndDate: '31/12/2026 00:00:00',
  };
  // Both entries have the same name and period. With the prefixes of the first one alone, the
  // numbers starting with VIR and QZ would be refused.
  const before = { ...inspector, prefix: 'OLD' };
  const problemOn = (now: Date) => getReportNumberErrorText(number, 'A', [before, inspector], now);
  const found = problemOn(TODAY);
  expect(problem ? found.includes(problem) : found === '').toBe(true);
  // On 1 February 2027 neither entry is in effect any more, so even the two invalid numbers pass
  // without an error.
  expect(problemOn(new Date(2027, 1, 1))).toBe('');
});

// The list arrives either as one JSON text or as an array with one JSON text per insurer. Both
// must give the same result, without the entry 'Unknown'.
it('reads the list of insurers in both JSON formats', () => {
  const all = [
    { id: '12', value: 'Sagar' },
    { id: '99', value: 'Unknown' },
  ];
  const [sagar] = all;
  expect(readInsurers(JSON.stringify(all))).toEqual([sagar]);
  expect(readInsurers(all.map((one) => JSON.stringify(one)))).toEqual([sagar]);
});

// A message doesn't always mean failure. Without a list price no quote is possible, but a missing
// occupation becomes a fact that the form can ask for, and other text is kept as insurerMessage.
it.each<[string, boolean, Partial<ModelFacts>]>([
  ['List Price details not available for selected Model', false, {}],
  ['Occupation is not selected. Please select and proceed', true, { needsOccupation: true }],
  [
    'The model is discontinued',
    true,
    { needsOccupation: false, insurerMessage: 'The model is discontinued' },
  ],
])('reads the message "%s" about a model; a price can be requested: %s', (errorMsg, ok, facts) => {
  const found = readVehicleModelReply({ errorMsg });
  expect(found.ok).toBe(ok);
  // The condition narrows the outcome to its accepted form, so that `value` can be read. It can't
  // hide a refusal, because `ok` has been compared just before.
  if (found.ok) expect(found.value).toMatchObject(facts);
});

it('requires both names of a person with a GST number', () => {
  const person = { isCompany: false, companyName: '', firstName: '', lastName: 'Mehta' };
  expect(getGstinOrNameErrorText('27ABCPN4321K1Z5', person)).toBe('Please Enter First Name');
  expect(getGstinOrNameErrorText('27ABCPN4321K1Z5', { ...person, lastName: '' })).toContain(
    'or Last Name',
  );
});

// All rows contain Narmada as the liability insurer. It is sent only for separate policies that
// aren't marked as having the same insurer; if they are, the name and address of the damage
// insurer, Sagar in Pune, take its place.
it.each([
  ['Comprehensive', 'Yes', undefined],
  [SEPARATE_POLICIES, 'Yes', 'Sagar'],
  [SEPARATE_POLICIES, undefined, 'Narmada'],
])(
  'after a policy "%s" with the same liability insurer: %s, sends the liability insurer %s',
  (kind, isSame, insurer) => {
    const vehicle: Vehicle = {
      ...newVehicleDetails(),
      previousPolicyType: kind,
      previousInsurerName: 'Sagar',
      previousinsurersCorrectAddress2: 'Pune',
      previousTPInsurer: 'Narmada',
      sameasPreviousODPolicyDetails: isSame as YesNo | undefined,
    };
    // Spreading puts the result over the vehicle, so a field has to be returned as undefined to be
    // cleared. If the key were absent, Narmada would remain in the first row.
    const sent: Vehicle = { ...vehicle, ...getPreviousLiabilityPolicyToSend(vehicle, true) };
    expect(sent.previousTPInsurer).toBe(insurer);
    expect(sent.previousInsurerAddressLine3).toBe(insurer === 'Sagar' ? 'Pune' : undefined);
    expect(getPreviousLiabilityPolicyToSend(vehicle, false)).toHaveProperty(
      'previousTPInsurer',
      undefined,
    );
  },
);

// The policy number N1 marks the liability policy as separate, although the kind is
// 'Comprehensive'. The result must then not contain the key previousTPPolicyNo, because an
// undefined value there would overwrite N1 when spread over the vehicle. Setting `isApart` to
// false clears the number in the vehicle itself.
it('sends a separate liability policy next to another kind of previous policy, until the user removes it', () => {
  const vehicle = {
    ...newVehicleDetails(),
    previousPolicyType: 'Comprehensive',
    previousTPPolicyNo: 'N1',
  };
  const typed = toPreviousPolicyEntries(vehicle);
  expect(typed.isApart).toBe(true);
  applyPreviousPolicyEntries(vehicle, typed);
  expect(getPreviousLiabilityPolicyToSend(vehicle, true)).not.toHaveProperty('previousTPPolicyNo');
  applyPreviousPolicyEntries(vehicle, { ...typed, isApart: false });
  expect(vehicle.previousTPPolicyNo).toBeUndefined();
});

// Flags arrive as booleans, letters, numbers or words. The same value is used for the referral and
// for the PAN card, so each row checks both readings at once.
it.each([
  [true, true],
  ['Y', true],
  [1, true],
  ['Required', true],
  [false, false],
  ['N', false],
  [0, false],
  [null, false],
])('asks for a document whose flag is %j: %s', (panCardEligibility, isAsked) => {
  const policyDetail = {
    duzRefferalRequired: panCardEligibility,
    summaryPageDetails: { panCardEligibility },
  };
  // provideHttpClientTesting has to follow provideHttpClient, whose back end it replaces, so that
  // no request leaves the test.
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const asked = TestBed.inject(ApiClient).post(
    { base: 'TWINS_PATH', path: '' },
    {},
    readReferralRequirements,
  );
  expect(answered(asked, { policyDetail })).toEqual(
    acceptedOutcome({ isNeeded: isAsked, documents: isAsked ? ['Pan Card'] : [] }),
  );
});

it('returns no quotes for an empty search reply', () => {
  const search = { mobileNumber: '', quoteId: '', status: '', pageNumber: 0 };
  const nothing = acceptedOutcome({ rows: [], pages: 0, total: 0 });
  for (const reply of [undefined, {}, { AgentPendingQuotesResponse: {} }]) {
    expect(readFoundQuotes(reply, search)).toEqual(nothing);
  }
});

// The search asks for approved quotes, but Q1 isn't approved and is removed from the rows. Later
// pages may still have matches, so the page count stays: 5 as reported, or Infinity if the reply
// doesn't give one. hasRemovedRows tells this apart from a search without results.
it.each([
  [5, 5],
  [undefined, Infinity],
])(
  'keeps the pager for a page without approved quotes; available pages: %s',
  (availablePages, pages) => {
    const reply = { data: [{ quoteId: 'Q1', status: 'Q' }], availablePages };
    const search = { mobileNumber: '', quoteId: '', status: APPROVED_STATUS, pageNumber: 0 };
    const found = readFoundQuotes({ AgentPendingQuotesResponse: reply }, search);
    expect(found).toEqual(acceptedOutcome({ rows: [], pages, hasRemovedRows: true }));
  },
);

// The fake back end has an approved quote on page 0 and an empty reply for any other page. The
// search starts on page 1, so finding Q1 with pageNumber 0 proves the step back.
it('returns to the previous page if a page of approved quotes has become empty', async () => {
  const page = { data: [{ quoteId: 'Q1', status: 'Q', refferalStatus: 'Approved' }] };
  const backEnd = {
    searchPendingQuotes: (search: QuoteSearch) =>
      of(readFoundQuotes(search.pageNumber ? {} : { AgentPendingQuotesResponse: page }, search)),
    getexpireyDate: () => of(refusedOutcome()),
  };
  const search = { mobileNumber: '', quoteId: '', status: APPROVED_STATUS, pageNumber: 1 };
  const found = await firstValueFrom(findNearestPageWithResults(backEnd, search, 1));
  expect(found).toMatchObject({ value: { pageNumber: 0, rows: [{ quoteId: 'Q1' }] } });
});

type Parts = 'vehicleDetails' | 'proposerDetails' | 'existingTPPolicyDetails';
/**
 * The three parts can be given field by field, other properties as a whole. Without Omit, the
 * intersection would still demand complete parts.
 */
type Changes = { [P in Parts]?: Partial<MotorRecord[P]> } & Partial<Omit<MotorRecord, Parts>>;

/** A complete proposal with the given changes. */
function proposal({
  existingTPPolicyDetails,
  proposerDetails,
  vehicleDetails,
  ...more
}: Changes): MotorRecord {
  const record = newMotorRecord();
  // Changes are spread after the defaults, so a field given as undefined removes its default,
  // which the row about omitted entries needs. `more` comes last and replaces whole properties:
  // `price: {}` leaves no premium.
  return {
    ...record,
    isFinal: true,
    price: { PREMIUM: 4200 },
    vehicleDetails: {
      ...record.vehicleDetails,
      typeOfCover: 'Comprehensive',
      policyStartDate: '24/12/2026 00:00:00',
      engineNumber: 'EN1',
      chassisNumber: 'CH1',
      previousInsurerName: 'Sagar',
      previousPolicyNo: 'SA1',
      ...vehicleDetails,
    },
    proposerDetails: {
      ResidenceAddressOne: '14 Lake View Road',
      ResidencePinCode: '411038',
      firstName: 'Arvind',
      mobileNo: '9822014321',
      emailId: 'arvind@example.com',
      permanentAddress1: '14 Lake View Road',
      nomineeName: 'Sunita',
      ...proposerDetails,
    },
    existingTPPolicyDetails: { ...record.existingTPPolicyDetails, ...existingTPPolicyDetails },
    ...more,
  };
}

const ALONE = { typeOfCover: 'StandAlone' } as const;
/**
 * findFirstIncompleteScreen compares inspections with the real clock, not with TODAY. The date is
 * therefore years back, so that it never lies in the future when the tests run.
 */
const INSPECTED = {
  vehicleInspectionReport: 'true',
  serviceProvider: 'Axion service',
  vehicleInspectionDate: '23/12/2020 10:00:00',
} as const;
const COMPANY = { vehicleRegisteredInTheNameOf: 'company' } as const;

// The permanent address is filled in, so these proposals count as finished: an undefined entry is
// accepted as omitted by the back end, but '' is missing. The policy starts on 24/12/2026, so a
// liability policy has to end on the 25th or later and must not begin after the 24th. In the row
// "the company's name", the first name Arvind is still present, which reveals a change of owner
// type and makes the company's name required.
it.each<[string, Changes, string]>([
  ['nothing', {}, ''],
  ['a confirmed price', { isFinal: false }, 'premium-and-plans'],
  ['a price', { price: {} }, 'premium-and-plans'],
  ['the engine number', { vehicleDetails: { engineNumber: '' } }, 'vehicle-details'],
  ['the PIN code', { proposerDetails: { ResidencePinCode: '' } }, 'vehicle-details'],
  [
    'only entries that saved quotes omit',
    {
      vehicleDetails: {
        ...{ previousInsurerName: undefined, previousPolicyNo: undefined },
        ...{ vehicleInspectionReport: 'true', vehicleInspectionDate: '23/12/2020 10:00:00' },
      },
      proposerDetails: { ResidencePinCode: undefined, mobileNo: undefined, nomineeName: undefined },
    },
    '',
  ],
  [
    'the previous insurer',
    { vehicleDetails: { previousInsurerName: 'UNKNOWN' } },
    'vehicle-details',
  ],
  ['the previous policy number', { vehicleDetails: { previousPolicyNo: '' } }, 'vehicle-details'],
  [
    'a previous insurer because there was none',
    { vehicleDetails: { isPreviousPolicyHolder: 'false', previousInsurerName: 'UNKNOWN' } },
    '',
  ],
  [
    'an inspector',
    { vehicleDetails: { vehicleInspectionReport: 'true', serviceProvider: '' } },
    'vehicle-details',
  ],
  [
    'an inspection before the start of the policy',
    { vehicleDetails: { ...INSPECTED, vehicleInspectionDate: '24/12/2026 10:00:00' } },
    'vehicle-details',
  ],
  ['nothing after an inspection', { vehicleDetails: INSPECTED }, ''],
  [
    'only a positive inspection',
    {
      vehicleDetails: {
        ...INSPECTED,
        vIRStatus: 'Not Recommended',
        vehicleInspectionDate: '24/12/2026 10:00:00',
      },
    },
    '',
  ],
  ['a liability policy', { vehicleDetails: ALONE }, 'vehicle-details'],
  [
    'a liability policy that is still valid',
    {
      vehicleDetails: ALONE,
      existingTPPolicyDetails: { tpInsurer: 'Narmada', tpExpiryDate: '24/12/2026' },
    },
    'vehicle-details',
  ],
  [
    'a liability policy that has started',
    {
      vehicleDetails: ALONE,
      existingTPPolicyDetails: {
        tpInsurer: 'Narmada',
        tpInceptionDate: '25/12/2026 00:00:00',
        tpExpiryDate: '25/12/2026',
      },
    },
    'vehicle-details',
  ],
  [
    'nothing next to a valid liability policy',
    {
      vehicleDetails: ALONE,
      existingTPPolicyDetails: { tpInsurer: 'Narmada', tpExpiryDate: '25/12/2026' },
    },
    '',
  ],
  ["the company's name", { vehicleDetails: COMPANY }, 'proposer-details'],
  [
    'people because a company is the owner',
    {
      vehicleDetails: { ...COMPANY, companyNameForCar: 'Nilgiri Tea' },
      proposerDetails: { firstName: '', nomineeName: '' },
    },
    '',
  ],
  ['the nominee', { proposerDetails: { nomineeName: '' } }, 'proposer-details'],
  ['only an e-mail address', { proposerDetails: { emailId: '' } }, ''],
  ['the mobile number', { proposerDetails: { mobileNo: '' } }, 'proposer-details'],
])('finds the incomplete screen of a proposal that lacks %s', (_, changes, screen) => {
  expect(findFirstIncompleteScreen(proposal(changes))).toBe(screen);
});

const PAY_TODAY = 'The policy starts today, so the customer has to pay today.';
const PAY_TODAY_OR_LATER = `${PAY_TODAY} Or choose a later start date.`;

// A later start is suggested if the policy could also begin tomorrow, the 24th. 'StandAlone' cover
// needs a liability policy that ends after the start: one until the 25th allows the suggestion,
// one until the 24th doesn't.
it.each<[string, CoverType, string, string]>([
  ['24/12/2026 00:00:00', 'Comprehensive', '', ''],
  ['23/12/2026 10:15:00', 'Comprehensive', '', PAY_TODAY_OR_LATER],
  ['23/12/2026 10:15:00', 'StandAlone', '25/12/2026', PAY_TODAY_OR_LATER],
  ['23/12/2026 10:15:00', 'StandAlone', '24/12/2026', PAY_TODAY],
])(
  'for a start on %s, cover "%s" and a liability policy until "%s", the note about a payment link is "%s"',
  (policyStartDate, typeOfCover, tpExpiryDate, told) => {
    const vehicleDetails = { policyStartDate, typeOfCover };
    const existingTPPolicyDetails = { tpInsurer: 'Narmada', tpExpiryDate };
    expect(getPayTodayReason(proposal({ vehicleDetails, existingTPPolicyDetails }), TODAY)).toBe(
      told,
    );
  },
);

// A sent link is remembered only if the same quote is reloaded and the record says 'Yes'. Even a
// known 'No' becomes undefined.
it.each([
  ['Q1', 'Yes', 'Yes'],
  ['Q1', 'No', undefined],
  ['Q2', 'Yes', undefined],
] as const)(
  'after reloading quote %s, with a link for Q1 sent from here: "%s", the link counts as sent: "%s"',
  (quoteId, isSentHere, known) => {
    const record = newMotorRecord();
    Object.assign(record, { quoteId: 'Q1', sendLinkToCustomer: isSentHere });
    const { referral, vehicleDetails } = record;
    const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
    applySavedQuote(record, { parts: { quoteId, referral, vehicleDetails } }, seller);
    expect(record.sendLinkToCustomer).toBe(known); // undefined, because another user may have sent a link
  },
);

it('drops an earlier approval when the insurer reviews the quote again', () => {
  const record = newMotorRecord();
  record.quoteId = 'Q1';
  Object.assign(record.referral, { isNeeded: true, policyId: 'E1', answer: 'Approved' });
  // The saved quote has neither a policyId nor an answer. The earlier E1 must survive the reload,
  // but 'Approved' must not, or the old approval would count for the new review.
  const referral = { ...record.referral, policyId: '', answer: '' };
  const { quoteId, vehicleDetails } = record;
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  applySavedQuote(record, { parts: { quoteId, referral, vehicleDetails } }, seller);
  expect(record.referral).toMatchObject({ policyId: 'E1', answer: '' });
});

// If the saved start equals that of the price, the period remains. If it has moved to 05/01/2027,
// the old price dates must no longer be used, and getPolicyPeriod calculates the end: one year
// later is 05/01/2028, minus one day gives 04/01/2028.
it.each([
  ['02/01/2027 00:00:00', ['02/01/2027', '01/01/2028']],
  ['05/01/2027 00:00:00', ['05/01/2027', '04/01/2028']],
])('shows the first and the last day of a saved quote that starts on %s', (start, period) => {
  const record = newMotorRecord();
  record.quoteId = 'Q1';
  record.price = { POLICY_START_DATE: '02/01/2027', POLICY_EXPIRY_DATE: '01/01/2028' };
  // The clone keeps the new start out of `record`. With shared objects, both sides would change
  // together and applySavedQuote couldn't notice a difference.
  const { quoteId, referral, vehicleDetails } = structuredClone(record);
  vehicleDetails.policyStartDate = start; // another user may have changed the start
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  applySavedQuote(record, { parts: { quoteId, referral, vehicleDetails } }, seller);
  expect(getPolicyPeriod(record)).toEqual(period);
});
