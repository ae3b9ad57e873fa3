import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';
import type { LookupClient } from '../common/backend/lookup-client';
import { Outcome } from '../common/backend/outcome';
import { PartnerSession } from '../common/session/seller.model';

/** Settings of the start page for a bank's employees, who identify themselves by their staff number. */
export interface EmployeeEntrySettings {
  bankName: string;
  /** What the bank calls its staff numbers, such as "Employee number". */
  numberLabel: string;
  numberFormat: 'digits' | 'letters-digits';
  /** Asks the bank for the name of the employee with this number. */
  findEmployeeName(lookupClient: LookupClient, employeeNumber: string): Observable<Outcome<string>>;
  /** File name of the policy terms in assets/pdf. */
  termsFileName: string;
  session: PartnerSession;
}

export const EMPLOYEE_ENTRY_SETTINGS = new InjectionToken<EmployeeEntrySettings>('employee entry');
