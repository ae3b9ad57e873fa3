/*
 * Answers the small look-ups that forms make while they are filled in: cities and states, previous
 * insurers, and the codes of managers, staff and agents. The answers come from fixed tables, and a
 * code that isn't in its table gets a reply with an error code or message in the form of that
 * service, not a `Refusal`. The last route differs, as it takes a saved quote and returns its
 * proposal document or confirms that it was sent.
 */
import { Call, need, Refusal, refusing, Routes } from '../core';
import { CITIES, stateOf } from '../places';
import { proposalDocument } from '../quotes/documents';
import { quoteOf } from '../quotes/store';
import { ZOZEZA_AGENTS } from '../users';

const MASTER = '/api/backend/masterservice/Services/MasterData';

/** Relationship managers of partner banks, by code. */
const MANAGERS: Record<string, string> = { 1001: 'Sunil Patwardhan', 1002: 'Asha Menon' };

/**
 * Names by employee number, shared by both employee routes, which differ in the shape of their
 * replies.
 */
const STAFF: Record<string, string> = { 204417: 'Anil Deshmukh', 204418: 'Revathi Krishnan' };

const PREVIOUS_INSURERS = [
  'Bharat Suraksha General Insurance',
  'Himalaya Health Insurance',
  'Jeevan Raksha Insurance',
  'Narmada General Insurance',
  'Sagar Assurance',
];

export const LOOK_UPS: Routes = {
  'GET /api/duz/common/LookupService/RegistrationCity': () => ({
    data: { registrationCity: CITIES },
  }),

  'GET /api/duz/common/LookupService/SearchState': ({ query }) => {
    // Without a product the state isn't looked up at all, and the reply is the same as for an
    // unknown city.
    const state = query['product'] && stateOf(query['city'] ?? '');
    return state ? { code: 'Found', data: { state } } : { code: 'E-0010' };
  },

  'POST /api/vivod/previousInsurers': ({ body }) => {
    // Tests only that the field is present; an empty value is accepted.
    if (!('lineOfBusiness' in body)) throw new Refusal('Required: lineOfBusiness');
    return {
      PREVIOUSINSURERS: {
        PREVIOUSINSURER: PREVIOUS_INSURERS.map((COMPANY_NAME) => ({ COMPANY_NAME })),
      },
    };
  },

  [`GET ${MASTER}/validateManagerCode`]: ({ query }) => {
    // A missing parameter finds no entry either, so it is answered like an unknown code.
    const lgName = MANAGERS[query['ManagerCode']];
    return lgName ? { statusCode: 'S-0001', data: { lgName } } : { statusCode: 'E-0002' };
  },

  [`GET ${MASTER}/validateEmployeeId`]: ({ query }) => {
    const employeeName = STAFF[query['employeeId']];
    return employeeName
      ? {
          statusCode: 'S-0001',
          message: 'Success',
          data: { employeeName, branchId: '0417', branchName: 'Pune Camp' },
        }
      : { message: 'Unknown employee number' };
  },

  [`POST ${MASTER}/validateTAMRINEmployeeId`]: ({ query }) => {
    const employeeName = STAFF[query['employeeId']];
    return employeeName
      ? { message: 'Employee Id validation successfull', employeeName }
      : { message: 'Unknown employee number' };
  },

  [`POST ${MASTER}/getZozezaAgentCodeDetails`]: ({ query }) => {
    const agentCodeName = ZOZEZA_AGENTS[query['agentCode']];
    return agentCodeName
      ? { zozezaAgentCodeDetailsResponseDto: { zozezaBranchCode: '2041', agentCodeName } }
      : { errorMsg: 'Unknown agent code' };
  },

  'POST /api/backend/prequote/GeneratePreQuotePdfService': refusing(
    ({ message }) => ({ code: 'E-0001', status: message }),
    ({ body }: Call<PreQuote>) => {
      const quote = quoteOf(need(body, 'productName', 'quoteId').quoteId);
      // A download comes before the other choices and needs neither address nor number.
      if (body.download === 'Yes') {
        return { code: 'S-0001', pdfBase64Format: proposalDocument(quote) };
      }
      // `need` is called for its check alone. If both ways of sending are 'Yes', only the e-mail
      // address is asked for. Nothing is sent; the reply just says so.
      if (body.sendPreQuoteEmail === 'Yes') need(body, 'emailId');
      else if (body.sendPreQuoteWatsApp === 'Yes') need(body, 'mobileNo');
      else throw new Refusal('Choose a download, an e-mail or a message');
      return { code: 'S-0001', status: 'It arrives within a few minutes' };
    },
  ),
};

/**
 * The last three fields are choices that count only when they are exactly 'Yes'.
 */
interface PreQuote {
  productName: string;
  quoteId: string;
  emailId: string;
  mobileNo: string;
  download: string;
  sendPreQuoteEmail: string;
  sendPreQuoteWatsApp: string;
}
