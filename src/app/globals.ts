/*
 * Keeps URL prefixes, an agent code and the occupation list as fields of one instance that the
 * whole app shares. Some prefixes end in a slash and others do not, so check this before joining a
 * path to one.
 */
import { Injectable } from '@angular/core';

/** Where the insurer's services are. */
@Injectable({ providedIn: 'root' })
export class Globals {
  BACKEND_URL_PREFIX = '/api/backend/';
  ZERUDIR_URL_PREFIX = '/api/portal/';
  AB_PATH = '/api/backend/devazu/Services';
  HMV_PATH = '/api/backend/hemavara/Services';
  MASTER_PATH = '/api/backend/masterservice/Services';
  DUZ_COMMON_PATH = '/api/duz/common';
  VIVOD_SERVICES = '/api/vivod/previousInsurers';
  commerical_Path = '/api/portal/';
  /** Where a chat with a phone number is opened. */
  MESSAGING_PATH = 'https://api.whatsapp.com';
  pdf_generatePath = '/api/backend/prequote';
  /**
   * Has no slash at the end, as the paths that `ServiceService` names with this prefix start with
   * one.
   */
  CHAT_BACKEND_URL_PREFIX = '/api/ChatBotServices';
  commercial_Route = '/api/pages/commercial';
  MSG_REDIRECTION_URL_PREFIX = '/api/pages/policy/';
  COMMERCIAL_AGENT_CODE = 'VM204142';

  /**
   * In alphabetical order, except for the last entry.
   */
  Devazu_MasterOccupationsList: readonly string[] = [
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
  ];
}
