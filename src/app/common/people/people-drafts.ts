import { CurrentSale } from '../record/current-sale';
import { createDraftKey, withDraftChanges } from '../record/drafts';
import { DraftChanges, LocalQuoteState } from '../session/page-models';
import { MemberEntries, MembersForm } from './members.form';
import { FamilyMember, toLabelledPeople } from './relations';

/**
 * Keeps the drafts of later pages with the right people when a form changes who is insured. Drafts are stored by person
 * id, which changes with the date of birth.
 */
export class PeopleDrafts<R extends object, P extends FamilyMember> {
  /** The key of the draft for the page that asks for the names of the insured people. */
  private readonly namesDraftKey: string;
  /** The ids that the drafts use for the people who were insured when the form opened. Undefined for removed people. */
  private personIdsInDrafts: readonly (string | undefined)[];
  private readonly initialRelationsText: string;
  /** The people who were insured when the form opened. Their names may come from a draft. */
  readonly membersWithDraftNames: readonly P[];

  constructor(
    private readonly currentSale: Pick<
      CurrentSale<R>,
      'updateLocalState' | 'localState' | 'product' | 'value'
    >,
    private readonly getPeople: (record: R) => readonly P[],
  ) {
    const currentMembers = getPeople(currentSale.value());
    const ids = getPersonIds(currentMembers);
    this.personIdsInDrafts = ids;
    this.initialRelationsText = joinRelations(currentMembers);
    const people = Object.fromEntries(currentMembers.map((member, index) => [ids[index], member]));
    const { insuredScreen, root } = currentSale.product;
    this.namesDraftKey = createDraftKey(`${root}/${insuredScreen}`, { people });
    const draft = currentSale.localState.drafts?.[this.namesDraftKey];
    this.membersWithDraftNames = Object.values(withDraftChanges({ people }, draft).people);
  }

  /**
   * Stores the drafts of all people in the record under their new ids. `previousIndexes` has the index of each person
   * when the form opened, or -1 for a new person.
   */
  updateDraftPersonIds(record: R, previousIndexes: readonly number[]): void {
    const { personIdsInDrafts } = this;
    const currentIds = getPersonIds(this.getPeople(record));
    const getCurrentId = (id: string) => {
      const index = personIdsInDrafts.indexOf(id);
      if (index < 0) return id; // not in this quote at the moment, but may return
      const hasComeBack = previousIndexes[currentIds.indexOf(id)] === -1;
      return currentIds[previousIndexes.indexOf(index)] ?? (hasComeBack ? id : '');
    };
    const { drafts = {} } = this.currentSale.localState;
    this.currentSale.updateLocalState({
      drafts: replaceDraftKeysAndIds(
        drafts as DraftChanges,
        getCurrentId,
      ) as LocalQuoteState['drafts'],
    });
    // Remember the new ids, because the user submits this form again if the next page doesn't open.
    this.personIdsInDrafts = personIdsInDrafts.map(
      (_, index) => currentIds[previousIndexes.indexOf(index)],
    );
  }

  /**
   * Calls `updateDraftPersonIds` for a form that can't add, remove or move people. Does nothing if another user has
   * changed the family.
   */
  updateIdsIfFamilyUnchanged(record: R): void {
    const currentMembers = this.getPeople(record);
    if (joinRelations(currentMembers) !== this.initialRelationsText) return;
    this.updateDraftPersonIds(
      record,
      currentMembers.map((_, index) => index),
    );
  }

  /**
   * Removes everybody's entries in a field, such as "relation", from the draft of the page that asks for names. Call
   * this when these entries no longer apply.
   */
  removeFieldFromNamesDraft(field: string): void {
    const { drafts = {} } = this.currentSale.localState;
    const remainingDraft = replaceDraftKeysAndIds(drafts[this.namesDraftKey] ?? {}, (name) =>
      name === field ? '' : name,
    );
    this.currentSale.updateLocalState({
      drafts: { ...drafts, [this.namesDraftKey]: remainingDraft },
    });
  }
}

/** Returns the index that each person had when the form opened, or -1 for a new person. */
export function getPreviousIndexes(form: MembersForm): number[] {
  const members = form.getRawValue() as (MemberEntries & { known: number })[];
  return members.map(({ known }) => known);
}

function getPersonIds(people: readonly FamilyMember[]): string[] {
  return toLabelledPeople(people).map(({ id }) => id);
}

function joinRelations(people: readonly FamilyMember[]): string {
  return String(people.map((person) => person.relationshipWithProposer));
}

/** Replaces the keys and the person ids in a draft. Removes an entry if `getNewKeyOrId` returns '' for its key. */
function replaceDraftKeysAndIds(
  draftChanges: DraftChanges,
  getNewKeyOrId: (id: string) => string,
): DraftChanges | undefined {
  const replaceId = (entry: unknown) => (typeof entry === 'string' ? getNewKeyOrId(entry) : entry);
  const keptChanges = Object.entries(draftChanges).flatMap(([key, change]) => {
    const newChange = Array.isArray(change)
      ? change.map((entry: unknown) => (Array.isArray(entry) ? entry.map(replaceId) : entry))
      : replaceDraftKeysAndIds(change, getNewKeyOrId);
    return newChange && getNewKeyOrId(key) ? [[getNewKeyOrId(key), newChange]] : [];
  });
  return keptChanges.length ? (Object.fromEntries(keptChanges) as DraftChanges) : undefined;
}
