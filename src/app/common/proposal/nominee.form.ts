import { textControl } from '../fields/text-control';
import { oneOfValidator, required } from '../fields/validators';
import { AgeLimits } from '../people/ages';
import { identityFields } from '../people/identity.form';
import { relationText } from '../people/relations';

/** `relations`: the back end's names for them. */
export function nomineeFields(relations: () => readonly string[], ages?: () => AgeLimits) {
  return {
    relation: textControl(
      required('Choose the relationship'),
      oneOfValidator(() => relations().map(relationText), 'Choose a relationship from the list'),
    ),
    ...identityFields(ages),
  };
}
