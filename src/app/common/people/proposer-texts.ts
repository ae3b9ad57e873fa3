import { getTextForUser } from '../session/text-for-user';

// These texts say "you" to a customer, and "the proposer" to a seller. Call the functions in a field initializer,
// because they use `inject`.

export function getRelationToProposerLabel(): string {
  return `Relationship to ${getTextForUser('you', 'the proposer')}`;
}

export function getNomineeHint(): string {
  return `Receives the money if ${getTextForUser('you die', 'the proposer dies')}`;
}
