/**
 * Words the greeting by the local hour and first name, and builds portal paths from a product and
 * a task. A missing or empty name leaves just the greeting.
 */
export function createGreetingText(name: string | undefined, now: Date): string {
  const hour = now.getHours();
  const dayPart = hour < 12 ? 'morning' : hour < 17 ? 'afternoon' : 'evening';
  const firstName = name?.split(' ')[0];
  return firstName ? `Good ${dayPart}, ${firstName}` : `Good ${dayPart}`;
}

export type PolicyTask = 'IssuePolicy' | 'Search';

/**
 * A search is decided first, so `GroupCovid` with `Search` gives `health/GroupCovid`.
 */
export function getPortalPagePath(subline: string, task: PolicyTask): string {
  if (task === 'Search') return `health/${subline}`;
  if (subline === 'GroupCovid') return 'health/groupCovidBasicDetailsPage?status=new';
  const query = `status=new&subline=${subline}&businessType=self`;
  return subline === 'Travel'
    ? `health/quickcalc?${query}&travelquickCalc=showquickcal`
    : `health/basicDetails?${query}`;
}
