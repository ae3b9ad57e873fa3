import { textForUser } from '../session/text-for-user';

// These texts say "you" to a customer, and "the proposer" to a seller. Call the functions in a field initializer,
// because they use `inject`.

export function getProposerRelationLabel(): string {
  return `Relationship to ${textForUser('you', 'the proposer')}`;
}

export function getNomineeHint(): string {
  return `Receives the money if ${textForUser('you die', 'the proposer dies')}`;
}
