/*
 * Checks a GST number together with the name of its owner and returns the first problem as text,
 * or an empty string if there is none. The insurer's own numbers are refused before the name is
 * looked at.
 */
import { environment } from '../../../environments/environment';

export interface GstOwner {
  isCompany: boolean;
  firstName: string;
  lastName: string;
  companyName: string;
}

const COMPANY_SUFFIXES =
  /PVT LTD|PRIVATE LIMITED|LIMITED|PUBLIC LTD|CO\. LTD|COMPANY LTD|\(P\) LTD|LTD|PRIVATE|PVT/;

/** Whether the GST number belongs to a person. Its sixth character is "P" for a person and "C" for a company. */
export function isPersonalGstin(gstin: string): boolean {
  return gstin[5]?.toUpperCase() === 'P';
}

export function getGstinOrNameErrorText(gstin: string, owner: GstOwner): string {
  const { companyName, firstName, isCompany, lastName } = owner;
  if (gstin.includes(environment.INSURER_PAN)) return 'Vudedev PAN no. cannot be used';
  if (gstin.includes(environment.INSURER_GSTIN)) return 'Vudedev GSTIN no. cannot be used';
  if (!isCompany) {
    if (!firstName && !lastName) return 'Please Enter First Name or Last Name';
    if (!firstName) return 'Please Enter First Name';
    return lastName ? '' : 'Please Enter Last Name';
  }
  if (!companyName) return 'Please Enter Full Name';
  // The pattern has capitals only, hence the conversion. With "C" as sixth character, "Lake
  // Traders" is refused and "Lake Traders Pvt Ltd" is accepted.
  const hasCompanySuffix = COMPANY_SUFFIXES.test(companyName.toUpperCase());
  return gstin[5].toUpperCase() === 'C' && !hasCompanySuffix
    ? 'Correct GSTN/Full Corporate Entity name is required'
    : '';
}
