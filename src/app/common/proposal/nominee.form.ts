/*
 * Combines a required relation, checked against a list, with the identity fields of a nominee.
 */
import { textControl } from '../fields/text-control';
import { oneOfValidator, required } from '../fields/validators';
import { AgeLimits } from '../people/ages';
import { createIdentityControls } from '../people/identity.form';
import { formatRelation } from '../people/relations';

/** `getRelations` returns the possible relations, as the back end names them. */
export function createNomineeControls(
  getRelations: () => readonly string[],
  getAgeLimits?: () => AgeLimits,
) {
  // Both lists and limits come as functions, because `ProposerFormComponent` builds these controls
  // before its inputs are set. The relation must match a formatted name, not the back end's.
  return {
    relation: textControl(
      required('Choose the relationship'),
      oneOfValidator(
        () => getRelations().map(formatRelation),
        'Choose a relationship from the list',
      ),
    ),
    ...createIdentityControls(getAgeLimits),
  };
}
