import { toReader } from '../session/reader';

// Customers with a link are the proposer themselves. Both are for fields of a component.

export function relationToProposer(): string {
  return `Relationship to ${toReader('you', 'the proposer')}`;
}

export function nomineeIs(): string {
  return `Receives the money if ${toReader('you die', 'the proposer dies')}`;
}
