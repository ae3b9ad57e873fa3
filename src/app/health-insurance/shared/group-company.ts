import { environment } from '../../../environments/environment';

/** Returns the name of the group company whose employees buy with this agent id, if there is one. */
export function findGroupCompanyByAgent(agentId?: string): string | undefined {
  const companies = Object.entries(environment.groupCompanies);
  return companies.find(([, code]) => code === agentId)?.[0];
}
