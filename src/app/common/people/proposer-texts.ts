import { textForUser } from '../session/text-for-user';

// Customers who use the app are the proposer themselves, and read "you". Call these in a field of a component.

export function relationLabel(): string {
  return `Relationship to ${textForUser('you', 'the proposer')}`;
}

export function nomineeHint(): string {
  return `Receives the money if ${textForUser('you die', 'the proposer dies')}`;
}
