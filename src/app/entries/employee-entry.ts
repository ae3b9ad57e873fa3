import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';
import type { LookupClient } from '../common/backend/lookup-client';
import { Outcome } from '../common/backend/outcome';
import { PartnerSession } from '../common/session/seller.model';

/** How a bank's employees come in: by the number that they have there. */
export interface EmployeeEntry {
  bank: string;
  /** What the bank calls the number: "Employee number" */
  number: string;
  /** What can be typed there. */
  only: 'digits' | 'letters-digits';
  /** The name of the employee who has it. */
  findEmployee(lookups: LookupClient, number: string): Observable<Outcome<string>>;
  /** The name of a PDF in assets/pdf. */
  terms: string;
  session: PartnerSession;
}

export const EMPLOYEE_ENTRY = new InjectionToken<EmployeeEntry>('employee entry');
