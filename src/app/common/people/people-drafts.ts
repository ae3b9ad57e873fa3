import { draftKey, withDraftChanges } from '../record/drafts';
import { OpenRecord } from '../record/open-record';
import { DraftChanges, QuoteNotes } from '../session/page-models';
import { MemberEntries, MembersForm } from './members.form';
import { FamilyMember, labelPeople } from './relations';

/**
 * What was typed about people on later pages and not sent yet. It goes by their ids, and so by their birth dates: this is
 * for the form that may change these. `indexes`, as that form has them, are those among the people when it opened.
 */
export class PeopleDrafts<R extends object, P extends FamilyMember> {
  /** Of the page that names them. */
  private readonly draftKey: string;
  /** By the places; undefined for whoever has left. */
  private ids: readonly (string | undefined)[];
  private readonly relationsKey: string;
  /** In their places, as they were typed there. */
  readonly members: readonly P[];

  constructor(
    private readonly record: Pick<OpenRecord<R>, 'updateNotes' | 'notes' | 'product' | 'value'>,
    private readonly getPeople: (record: R) => readonly P[],
  ) {
    const currentMembers = getPeople(record.value());
    const ids = personIdsOf(currentMembers);
    this.ids = ids;
    this.relationsKey = relationsKeyOf(currentMembers);
    const people = Object.fromEntries(currentMembers.map((member, index) => [ids[index], member]));
    const { insuredScreen, root } = record.product;
    this.draftKey = draftKey(`${root}/${insuredScreen}`, { people });
    const draft = record.notes.drafts?.[this.draftKey];
    this.members = Object.values(withDraftChanges({ people }, draft).people);
  }

  /** Whoever stays keeps it, also with another birth date. `indexes`: of those who are there now. */
  updateIds(record: R, indexes: readonly number[]): void {
    const { ids } = this;
    const currentIds = personIdsOf(this.getPeople(record));
    const currentId = (id: string) => {
      const index = ids.indexOf(id);
      if (index < 0) return id; // somebody whom the price leaves out for now
      const hasComeBack = indexes[currentIds.indexOf(id)] === -1;
      return currentIds[indexes.indexOf(index)] ?? (hasComeBack ? id : '');
    };
    const { drafts = {} } = this.record.notes;
    this.record.updateNotes({
      drafts: replaceIds(drafts as DraftChanges, currentId) as QuoteNotes['drafts'],
    });
    // The next page may not open: then the form is sent again.
    this.ids = ids.map((_, index) => currentIds[indexes.indexOf(index)]);
  }

  /** For a form that leaves everybody in their place. Somebody else may have changed the family meanwhile. */
  updateIdsInPlace(record: R): void {
    const currentMembers = this.getPeople(record);
    if (relationsKeyOf(currentMembers) !== this.relationsKey) return;
    this.updateIds(
      record,
      currentMembers.map((_, index) => index),
    );
  }

  /** What was typed into one field about each of them, and doesn't hold any more. */
  dropDraftField(field: string): void {
    const { drafts = {} } = this.record.notes;
    const remainingDraft = replaceIds(drafts[this.draftKey] ?? {}, (name) =>
      name === field ? '' : name,
    );
    this.record.updateNotes({ drafts: { ...drafts, [this.draftKey]: remainingDraft } });
  }
}

/** Of those in a form, each in the place among the people before; -1 for somebody new. */
export function previousIndexes(form: MembersForm): number[] {
  const members = form.getRawValue() as (MemberEntries & { known: number })[];
  return members.map(({ known }) => known);
}

function personIdsOf(people: readonly FamilyMember[]): string[] {
  return labelPeople(people).map(({ id }) => id);
}

function relationsKeyOf(people: readonly FamilyMember[]): string {
  return String(people.map((person) => person.relationshipWithProposer));
}

/** Of what was typed, groups are named by ids, and lists hold them. `currentId`: '' for whoever has left. */
function replaceIds(
  changes: DraftChanges,
  currentId: (id: string) => string,
): DraftChanges | undefined {
  const replaceId = (entry: unknown) => (typeof entry === 'string' ? currentId(entry) : entry);
  const keptChanges = Object.entries(changes).flatMap(([name, change]) => {
    const newChange = Array.isArray(change)
      ? change.map((entry: unknown) => (Array.isArray(entry) ? entry.map(replaceId) : entry))
      : replaceIds(change, currentId);
    return newChange && currentId(name) ? [[currentId(name), newChange]] : [];
  });
  return keptChanges.length ? (Object.fromEntries(keptChanges) as DraftChanges) : undefined;
}
