import { environment } from '../../../environments/environment';

/** The company of the insurer's group whose employees buy in the name of this agent. */
export function groupCompanyOf(agentId?: string): string | undefined {
  const companies = Object.entries(environment.groupCompanies);
  return companies.find(([, code]) => code === agentId)?.[0];
}
