import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';
import type { LookupClient } from '../common/backend/lookup-client';
import { Outcome } from '../common/backend/outcome';
import { PartnerSession } from '../common/session/seller.model';

/** How a bank's employees come in: by the number that they have there. */
export interface EmployeeEntrySettings {
  bank: string;
  /** What the bank calls the number: "Employee number" */
  numberLabel: string;
  /** What can be typed there. */
  numberFormat: 'digits' | 'letters-digits';
  /** The name of the employee who has it. */
  findEmployee(lookupClient: LookupClient, employeeNumber: string): Observable<Outcome<string>>;
  /** The name of a PDF in assets/pdf. */
  termsDocument: string;
  session: PartnerSession;
}

export const EMPLOYEE_ENTRY_SETTINGS = new InjectionToken<EmployeeEntrySettings>('employee entry');
