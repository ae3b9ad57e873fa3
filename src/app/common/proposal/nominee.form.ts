import { textControl } from '../fields/text-control';
import { oneOfValidator, required } from '../fields/validators';
import { AgeLimits } from '../people/ages';
import { createIdentityFields } from '../people/identity.form';
import { relationText } from '../people/relations';

/** Creates the controls for a nominee. `relations` returns the possible relations, as the back end names them. */
export function createNomineeFields(relations: () => readonly string[], ages?: () => AgeLimits) {
  return {
    relation: textControl(
      required('Choose the relationship'),
      oneOfValidator(() => relations().map(relationText), 'Choose a relationship from the list'),
    ),
    ...createIdentityFields(ages),
  };
}
