/*
 * Checks what customers see and where they go when they consent to a quote by a code. The tests
 * cover the facts on the summary, the body of the request for a code, the body of the request that
 * checks it, and the address that follows. They take the products from the exported list by
 * consent key and apply a few changes to a new record of each. The sale rules aren't imported but
 * looked up through the app's routes, so a route that doesn't provide them fails here too.
 */
import { provideHttpClient } from '@angular/common/http';
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Routes } from '@angular/router';
import { Product } from './common/product/product';
import { SALE_RULES, SaleRules } from './common/saved-quote/sale-rules';
import { Section } from './common/session/page-models';
import { PaymentChannel } from './common/summary/summary.rules';
import LAYOUT from './layout-Ravodod/layout.routes';
import {
  ConsentRecord,
  createConsentCodeCheckRequest,
  createConsentCodeRequest,
  findAddressAfterConsent,
} from './otp/consent.rules';
import * as PRODUCTS from './products';

const ALL: readonly Product<ConsentRecord>[] = Object.values(PRODUCTS);
/**
 * An unknown key gives undefined in spite of the exclamation mark, and the test then fails at the
 * first access to the product.
 */
const by = (key: string) => ALL.find(({ consent }) => consent.key === key)!;
/**
 * The changes replace whole top-level fields: a changed `proposerDetailsData` keeps nothing of the
 * new record's one. The slash in the quote ID shows whether addresses encode it, as in "Q%2F1".
 */
const record = (key: string, changes: object): ConsentRecord => ({
  ...by(key).newRecord(),
  quoteId: 'Q/1',
  ...changes,
});

/** Returns the sections that the summary and the consent page show. */
async function sectionsOf(key: string, changes: object): Promise<readonly Section[]> {
  // Route paths have no leading slash, so the one of the product's root is cut off.
  const rules = await rulesAt(by(key).root.slice(1), LAYOUT, TestBed.inject(EnvironmentInjector));
  return rules!.summarySections!(record(key, changes));
}

/**
 * Walks down the routes like the router: each matching route gets an injector below that of its
 * parent, and the search ends at the first one that knows the sale rules. A route with a path uses
 * up its part of the address, so "health-insurance" leaves "devazu" of "health-insurance/devazu".
 * A route without a path passes the address on unchanged.
 */
async function rulesAt(
  address: string,
  routes: Routes,
  above: EnvironmentInjector,
): Promise<SaleRules<object> | undefined> {
  for (const { children, loadChildren, path = '', providers = [] } of routes) {
    // The slashes at both ends make sure that whole segments are compared. Without them, the path
    // "health" would also match "health-insurance/devazu".
    if (path && !`${address}/`.startsWith(`${path}/`)) continue;
    const rest = path ? address.slice(path.length + 1) : address;
    const injector = createEnvironmentInjector(providers, above);
    const loaded = (await loadChildren?.()) as { default: Routes } | undefined;
    // The parent's injector is asked through the child's, so rules that are provided higher up
    // count as well. Child routes are searched only if there are none.
    const rules =
      injector.get(SALE_RULES, undefined, { optional: true }) ??
      (await rulesAt(rest, children ?? loaded?.default ?? [], injector));
    // Without a result, the loop goes on to the next sibling, because a route with an empty path
    // matches any address and may lead nowhere.
    if (rules) return rules;
  }
  return undefined;
}

const NAMED = { strFirstName: 'Asha', strLastName: 'Rao', strEmail: 'asha@example.com' };
const PROPOSER = { firstName: 'Asha', lastName: 'Rao', email: 'asha@example.com' };
/**
 * Some products spell this field `userType` and others `usertype`, so the rows below can't all
 * share this constant.
 */
const RUVIVO = { userType: 'ruvivoUser' };

describe('the facts that the customer agrees to', () => {
  // This injector is the topmost parent of those that `rulesAt` creates, so the providers of the
  // routes can inject the HTTP client.
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideHttpClient()] }));

  const ARVIND = { firstName: 'Arvind', gender: 'Male', relationshipWithProposer: 'Self' };
  const SUNITA = { firstName: 'Sunita', gender: 'Female', relationshipWithProposer: 'Spouse' };
  const health = (coverageType: string | undefined, ...insuredDetailsData: object[]) => ({
    calculatePremiumData: { sumInsured: '1000000', coverageType },
    insuredDetailsData,
  });
  const plan = (firstName: string, isPersonalAccidentOptd: string) => ({
    ...{ firstName, isPersonalAccidentOptd, insuredRelationshipWithProposer: 'Self', gender: '' },
    ...{ planType: 'Gold', dailyBenefit: 500 },
  });
  const vehicle = (typeOfCover: string, covers = {}) => ({
    vehicleDetails: { typeOfCover, idv: 386400, addOnsOptedInPreviousPolicy: '', ...covers },
  });

  // The sum gets an addition only if several people are insured and it is known how they share it:
  // one person, or a missing coverage type, leaves just "₹10 lakh". The empty text for a car with
  // liability cover stands for a fact that isn't shown.
  it.each([
    [
      'THP1',
      health('Family Floater', ARVIND, SUNITA),
      'Sum insured',
      '₹10 lakh for the whole family',
    ],
    ['VTU', health('Individual', ARVIND, SUNITA), 'Sum insured', '₹10 lakh for each person'],
    ['VTU', health('Individual', ARVIND), 'Sum insured', '₹10 lakh'],
    ['Health', health(undefined, ARVIND, SUNITA), 'Sum insured', '₹10 lakh'],
    [
      'Sampara',
      { insuredDetails: [ARVIND, SUNITA].map((one) => ({ ...one, sumInsured: 500000 })) },
      'Sum insured',
      '₹5 lakh for each person',
    ],
    [
      'Brevola',
      { insuredDetails: [plan('Arvind', 'No'), plan('Sunita', 'Yes')] },
      'Sunita',
      'Gold, ₹500 a day in hospital, accident cover ₹15 lakh',
    ],
    ['CarInsurance', vehicle('Comprehensive'), 'Value', '₹3,86,400'],
    ['CarInsurance', vehicle('LiabilityOnly'), 'Value', ''],
    [
      'CarInsurance',
      vehicle('Comprehensive', { towingChargesCover: 'Yes' }),
      'Extra covers',
      'Towing (₹100)',
    ],
  ])('%s %j → %s: %s', async (key, changes, label, text) => {
    const sections = await sectionsOf(key, changes);
    // Looks for one pair of label and text among the facts of all sections, whatever else they
    // contain.
    expect(sections.flatMap(({ facts }) => facts)).toContainEqual([label, text]);
  });

  // A saved quote may lack any field. A fact without a value has no text, so that the summary leaves it out.
  it.each(ALL.filter(({ name }) => name !== 'Olvane'))(
    'have no gaps for a $name quote without data',
    async (product) => {
      const sections = await sectionsOf(product.consent.key, {});
      // JSON writes undefined and NaN inside a list as null, so this finds a missing text as well
      // as a text into which such a value was inserted.
      expect(JSON.stringify(sections)).not.toMatch(/undefined|null|NaN/);
    },
  );
});

describe('the request for a consent code', () => {
  it('has the mobile number, the quote and the product name that the service knows', () => {
    const devazu = record('Devazu', { proposerDetailsData: { mobileNumber: '9812044321' } });
    // Comparing the JSON text also fixes the order of the fields and shows that no others are
    // sent.
    expect(JSON.stringify(createConsentCodeRequest(by('Devazu'), devazu))).toBe(
      '{"mobileNo":"9812044321","product":"Devazu","quoteId":"Q/1","requestType":"string",' +
        '"srnumber":"string","type":"generateOtp"}',
    );
  });

  // An expected undefined stands for a field that JSON leaves out of the body. The name of the
  // customer is joined without a space.
  it.each([
    ['Devazu', RUVIVO, { ruvivoOffline: 'Yes' }],
    ['Devazu', { userType: 'ravododUser' }, { ruvivoOffline: undefined }],
    ['HMV', { usertype: 'ruvivoUser' }, { ruvivoOffline: 'Yes' }],
    ['VTU', { usertype: 'RUVIVOUser' }, { product: 'VarelTopUp', ruvivoOffline: undefined }],
    ['THP1', {}, { product: 'THP1' }],
    ['Repayo', {}, { type: 'string' }],
    ['DM', { proposer: PROPOSER }, { product: 'Motor', customerName: 'AshaRao' }],
    ['PersonalAccident', NAMED, { customerName: 'AshaRao', emailId: 'asha@example.com' }],
  ])('%s, from the offline payment: %o → %o', (key, changes, body) => {
    expect(createConsentCodeRequest(by(key), record(key, changes), 'at the bank')).toMatchObject(
      body,
    );
  });
});

describe('the request that checks a code', () => {
  // The product name can differ from that in the request for a code: THP1 is sent as "Devazu"
  // here, and VTU as "VTU" instead of "VarelTopUp". The two requests therefore can't share one
  // name.
  it.each<[string, object, PaymentChannel | undefined, object]>([
    ['Devazu', { offline: 'Yes' }, undefined, { consent: 'Yes', ruvivoOffline: undefined }],
    ['Devazu', { ruvivoOffline: 'Yes' }, undefined, { consent: 'No', ruvivoOffline: 'No' }],
    ['Devazu', RUVIVO, 'at the bank', { ruvivoOffline: 'No' }],
    ['Devazu', RUVIVO, undefined, { ruvivoOffline: undefined }],
    ['VTU', { usertype: 'RUVIVOUser' }, 'at the bank', { product: 'VTU', ruvivoOffline: 'Yes' }],
    ['VTU', { ruvivoOffline: 'Yes' }, undefined, { ruvivoOffline: undefined }],
    ['THP1', {}, undefined, { product: 'Devazu' }],
    ['Brevola', {}, undefined, { consent: 'No' }],
  ])('%s %o, chosen: %s → %o', (key, changes, chosen, body) => {
    const sent = createConsentCodeCheckRequest(by(key), record(key, changes), chosen, '419027');
    expect(sent).toMatchObject({ message: '419027', quoteId: 'Q/1', ...body });
  });
});

describe('the next page after the consent', () => {
  const PAYS_OFFLINE = { declarations: 'Yes', offline: 'Yes' };
  const PAYS_ONLINE = { declarations: 'Yes', offline: 'No' };
  const OPEN = { declarations: 'No' };

  // The addresses differ in more than the product: the status is "afterotp" or "offlinepayment",
  // and Hemavara's "Offlinepayments" has a capital letter, which matters because the router
  // distinguishes case. The Health product recognises its offline sales by the campaign code, not
  // by `usertype`.
  it.each([
    ['Devazu', PAYS_OFFLINE, '/health-insurance/devazu/thank-you?status=afterotp&quoteId=Q%2F1'],
    ['Devazu', PAYS_ONLINE, '/health-insurance/devazu/policy-summary'],
    ['Devazu', { declarations: 'Yes' }, '/health-insurance/devazu/policy-summary'],
    ['Devazu', OPEN, '/health-insurance/devazu/policy-summary'],
    ['Devazu', { ...OPEN, ...RUVIVO }, '/health-insurance/devazu/offlinepayments'],
    ['DevazuTamrin', { ...OPEN, ...RUVIVO }, '/devazu/offlinepayments'],
    ['THP1', PAYS_OFFLINE, '/health-insurance/thp/thank-you?status=afterotp&quoteId=Q%2F1'],
    ['VTU', { ...OPEN, usertype: 'RUVIVOUser' }, '/health-insurance/varel-topup/offlinepayments'],
    ['Health', { ...OPEN, campaignCode: 'ruvivo1' }, '/health/offlinepayments'],
    ['Health', { ...OPEN, usertype: 'RUVIVOUser' }, '/health/policy-summary'],
    ['HMV', PAYS_OFFLINE, '/home-insurance/hemavara/thank-you?status=afterotp&quoteId=Q%2F1'],
    ['HMV', { ...OPEN, usertype: 'ruvivoUser' }, '/home-insurance/hemavara/Offlinepayments'],
    ['HMV', OPEN, '/home-insurance/hemavara/quoteSummary'],
    [
      'Brevola',
      PAYS_OFFLINE,
      '/bv/health-insurance/brevola/thank-you?status=afterotp&quoteId=Q%2F1',
    ],
    ['Brevola', OPEN, '/bv/health-insurance/brevola/summary'],
    [
      'Sampara',
      PAYS_OFFLINE,
      '/personalaccident-insurance/sampara/thank-you?status=offlinepayment&quoteId=Q%2F1',
    ],
    ['Sampara', PAYS_ONLINE, '/personalaccident-insurance/sampara/coverage-ready'],
    ['Repayo', PAYS_OFFLINE, '/repayo/repayo-flow/thank-you?status=offlinepayment&quoteId=Q%2F1'],
    ['Repayo', OPEN, '/repayo/repayo-flow/coverage-ready'],
    [
      'NVP',
      PAYS_OFFLINE,
      '/health-insurance/nirvasa/thank-you?status=offlinepayment&quoteId=Q%2F1',
    ],
    ['NVP', OPEN, '/health-insurance/nirvasa/health-summary'],
    ['Kinfold', PAYS_OFFLINE, '/health-insurance/kinfold/policy-summary'],
    ['TravoraPlan', PAYS_OFFLINE, '/travel-insurance/travora/quote-summary'],
    ['Devudud', PAYS_OFFLINE, '/travel-insurance/devudud/wf-quote-summary'],
    ['CarInsurance', {}, '/vehicle-insurance/car-insurance/quote-summary'],
    ['TwoWheeler', {}, '/vehicle-insurance/two-wheeler-insurance/quote-summary'],
    ['DM', PAYS_OFFLINE, '/home-insurance/domvela/quoteSummary'],
    ['PersonalAccident', {}, '/olvane/policy-summary'],
  ])('%s %o → %s', (key, changes, address) => {
    expect(findAddressAfterConsent(by(key), record(key, changes), true)).toBe(address);
  });

  it.each([
    [OPEN, '/health-insurance/nirvasa/health-summary?quoteid=US8x'],
    [PAYS_ONLINE, '/health-insurance/nirvasa/health-summary'],
  ])('is the Nirvasa summary for a customer without a sign-in: %o → %s', (changes, to) => {
    // The last argument says that nobody is signed in. Only then, and only while the declarations
    // are open, does the address get a `quoteid`.
    expect(findAddressAfterConsent(by('NVP'), record('NVP', changes), false)).toBe(to);
  });
});
