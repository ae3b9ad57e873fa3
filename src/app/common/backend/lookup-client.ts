import { inject, Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AuthenticationData } from '../common.model';
import { ApiClient } from './api-client';
import { acceptedOutcome, Outcome, readRefusal, refusedOutcome } from './outcome';
import { requireValue } from './reply-values';

export interface BankEmployee {
  /** '' if the bank confirms the employee's number but returns no name. */
  employeeName: string;
}

export interface ZozezaAgent {
  zozezaBranchCode: string;
  agentCodeName: string;
}

/** Look-ups that are the same for all products, such as the list of cities. */
@Injectable({ providedIn: 'root' })
export class LookupClient {
  private readonly apiClient = inject(ApiClient);
  private cachedCities: readonly string[] = [];

  getCityList(): Observable<Outcome<readonly string[]>> {
    if (this.cachedCities.length) return of(acceptedOutcome(this.cachedCities));
    return this.apiClient.get(
      {
        base: 'DUZ_COMMON_PATH',
        path: '/LookupService/RegistrationCity',
        about: 'the cities',
      },
      (reply: { data: { registrationCity?: string[] } }) => {
        this.cachedCities = requireValue(reply.data.registrationCity);
        return acceptedOutcome(this.cachedCities);
      },
    );
  }

  /** Most products send "Devazu" as `product`, instead of their own name. */
  getState(city: string, product = 'Devazu'): Observable<Outcome<string>> {
    return this.apiClient.get(
      {
        base: 'DUZ_COMMON_PATH',
        path: '/LookupService/SearchState',
        query: { city, product },
        about: 'the state',
      },
      (reply: { code: string; data: { state?: string } }) =>
        reply.code === 'E-0010'
          ? refusedOutcome('', '', 'unknown-city')
          : acceptedOutcome(requireValue(reply.data.state)),
    );
  }

  /**
   * Returns the credentials of the agent who created a quote. Customers' requests use these, because customers have
   * none.
   */
  getAgentDetails(agentcode: string): Observable<Outcome<AuthenticationData>> {
    return this.apiClient.get(
      {
        base: 'MASTER_PATH',
        path: '/MasterData/getApiKey',
        query: { agentcode },
        about: 'the agent',
      },
      (reply: { agentid: string; apikey: string; userName: string; errMsg?: string }) =>
        reply.apikey
          ? acceptedOutcome({
              agentId: reply.agentid,
              apiKey: reply.apikey,
              userName: reply.userName,
            })
          : readRefusal(reply.errMsg),
    );
  }

  getZozezaAgentDetails(agentCode: string): Observable<Outcome<ZozezaAgent>> {
    return this.apiClient.post(
      {
        base: 'MASTER_PATH',
        path: '/MasterData/getZozezaAgentCodeDetails',
        query: { agentCode },
        about: 'the agent',
      },
      null,
      (reply: { zozezaAgentCodeDetailsResponseDto?: ZozezaAgent; errorMsg?: string }) =>
        reply.zozezaAgentCodeDetailsResponseDto
          ? acceptedOutcome(reply.zozezaAgentCodeDetailsResponseDto)
          : readRefusal(reply.errorMsg),
    );
  }

  /** Returns the names of the insurers from which customers can switch to Vudedev. */
  getPolicyService(lineOfBusiness = ''): Observable<Outcome<readonly string[]>> {
    return this.apiClient.post(
      { base: 'VIVOD_SERVICES', path: '', about: 'the other insurers' },
      { lineOfBusiness },
      (reply: { PREVIOUSINSURERS: { PREVIOUSINSURER: { COMPANY_NAME?: string }[] } }) =>
        acceptedOutcome(
          reply.PREVIOUSINSURERS.PREVIOUSINSURER.flatMap(({ COMPANY_NAME }) => COMPANY_NAME || []),
        ),
    );
  }

  /**
   * Returns the name of the relationship manager with this code. Only the error "E-0002" means that the code is wrong.
   */
  verifyMangaerCode(ManagerCode: string): Observable<Outcome<string>> {
    return this.apiClient.get(
      createMasterDataEndpoint('validateManagerCode', { ManagerCode }),
      ({ data, statusCode }: { statusCode?: string; data?: { lgName: string } }) =>
        statusCode === 'E-0002'
          ? refusedOutcome('No manager was found with this code')
          : acceptedOutcome(requireValue(statusCode === 'S-0001' ? data?.lgName : undefined)),
    );
  }

  ruvivoLogin(employeeId: string): Observable<Outcome<BankEmployee>> {
    return this.apiClient.get(
      createMasterDataEndpoint('validateEmployeeId', { employeeId }, 'the number'),
      (reply: { statusCode: string; message?: string; data?: Partial<BankEmployee> }) =>
        reply.statusCode === 'S-0001' && reply.message === 'Success'
          ? acceptedOutcome({ employeeName: reply.data?.employeeName ?? '' })
          : readRefusal(reply.message, reply.statusCode),
    );
  }

  /** Returns the name of the Tamrin employee with this ID, or '' if the reply has no name. */
  tamrinLogin(employeeId: string): Observable<Outcome<string>> {
    return this.apiClient.post(
      createMasterDataEndpoint('validateTAMRINEmployeeId', { employeeId }, 'the number'),
      {},
      (reply: { message: string; employeeName?: string }) =>
        reply.message === 'Employee Id validation successfull'
          ? acceptedOutcome(reply.employeeName ?? '')
          : readRefusal(reply.message),
    );
  }
}

function createMasterDataEndpoint(
  operation: string,
  query: Record<string, string>,
  replyTopic = 'the code',
) {
  const path = `masterservice/Services/MasterData/${operation}`;
  return { base: 'BACKEND_URL_PREFIX', path, query, about: replyTopic } as const;
}
