import { textForUser } from '../session/text-for-user';

// Customers with a link are the proposer themselves. Both are for fields of a component.

export function relationLabel(): string {
  return `Relationship to ${textForUser('you', 'the proposer')}`;
}

export function nomineeHint(): string {
  return `Receives the money if ${textForUser('you die', 'the proposer dies')}`;
}
