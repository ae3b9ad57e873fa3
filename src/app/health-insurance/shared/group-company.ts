import { environment } from '../../../environments/environment';

/** Returns the company of the insurer's group whose employees buy under this agent code, if there is one. */
export function findGroupCompanyByAgent(agentId?: string): string | undefined {
  const companies = Object.entries(environment.groupCompanies);
  return companies.find(([, code]) => code === agentId)?.[0];
}
