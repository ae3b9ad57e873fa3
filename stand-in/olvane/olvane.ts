/**
 * Simulated back end for Olvane, health cover for students. Each page of the sale sends the whole
 * record to the same path. The proposal is accepted and can be paid when the record is complete and
 * the customer has agreed to the current price.
 */
import { OlvaneModel } from '../../src/app/olvane/olvane.model';
import { OLVANE } from '../../src/app/olvane/olvane.product';
import { Call, refusing, Routes } from '../core';
import { ageOf, fromTomorrow, readDate, writeDate } from '../dates';
import { paise } from '../quotes/money';
import { Product, Quote } from '../quotes/quote';
import { isComplete, keepQuote, yesNo } from '../quotes/store';
import { inTexts } from '../quotes/writing';
import { blockOf } from '../users';
import { checkProposal, checkSent, checkStudent, Sent } from './checks';

export { samples } from './samples';

const AGENT = 'RZ499680';
/** Yearly price in rupees for each 1000 rupees insured, at the age of 18. */
const RATE = 6;
/** Rupees that each further year of age adds to `RATE`. */
const RATE_PER_YEAR = 0.25;
const GST = 0.18;

export const product: Product<OlvaneModel> = {
  name: 'Olvane',
  letters: 'OLV',
  about: { text: 'covers the hospital stays of students', word: 'olvane' },
  tells: { writing: [inTexts] },
  consent: { at: '/api/domvela/Services/OTP', names: ['OLVANE'] },
  block: () => blockOf(AGENT),
  price: (record) => {
    checkStudent(record);
    return {
      ...fromTomorrow(1),
      due: priceOf(record).premium,
      otherPrices: [],
      referral: 'STP',
    };
  },
  checkComplete: checkProposal,
  customer: (record) => ({
    firstName: record.strFirstName,
    lastName: record.strLastName,
    dateOfBirth: record.dateOfBirth,
    gender: record.adult_1Gender,
    mobileNumber: record.strMobileNo,
    emailId: record.strEmail,
    address1: record.contactAddress1,
    city: record.contactCity,
    pinCode: record.contactPincode,
    nomineeFirstName: record.nomineeFirstName,
  }),
  pageModel: (quote) => {
    const { premium, tax } = priceOf(quote.record);
    return {
      ...quote.record,
      ...periodOf(quote),
      quoteId: quote.id,
      premium,
      ...{ SGST: tax, CGST: tax, UGST: 0, IGST: 0 },
      otpVerified: quote.otpVerified,
      isPaymentDone: yesNo(!!quote.paid),
    };
  },
};

export const routes: Routes = {
  'POST /api/olvane/Services/Product/PersonalAccidentService': refusing(
    () => ({ PREMIUMDETAILS: { DATA: null } }), // without an error message
    ({ body }: Call<Sent>) => {
      checkSent(body);
      const quote = keepQuote(product, recordFrom(body));
      quote.accepted = quote.otpVerified && isComplete(quote);
      const { premium, tax } = priceOf(quote.record);
      const { policyStartDate, policyEndDate } = periodOf(quote);
      return {
        PREMIUMDETAILS: {
          DATA: {
            QUOTE_ID: quote.id,
            PREMIUM: premium,
            ...{ SGST: tax, CGST: tax, UGST: 0, IGST: null },
            POLICY_START_DATE: policyStartDate,
            POLICY_EXPIRY_DATE: policyEndDate,
          },
        },
      };
    },
  ),
};

function recordFrom(sent: Sent): OlvaneModel {
  const known = Object.entries(OLVANE.newRecord()).map(([name, none]) => [
    name,
    sent[name] ?? none,
  ]);
  return Object.fromEntries(known) as OlvaneModel;
}

function priceOf({ dateOfBirth, suminsured }: OlvaneModel) {
  const years = ageOf(readDate(dateOfBirth)!) - 18;
  const cover = (Number(suminsured) / 1000) * (RATE + RATE_PER_YEAR * years);
  const tax = paise((cover * GST) / 2);
  return { premium: paise(cover + 2 * tax), tax };
}

function periodOf({ startDate, expiryDate }: Quote<OlvaneModel>) {
  return { policyStartDate: writeDate(startDate), policyEndDate: writeDate(expiryDate) };
}
