import { draftKey, withChanges } from '../record/drafts';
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
  private readonly relations: string;
  /** In their places, as they were typed there. */
  readonly members: readonly P[];

  constructor(
    private readonly record: Pick<OpenRecord<R>, 'note' | 'notes' | 'product' | 'value'>,
    private readonly peopleIn: (record: R) => readonly P[],
  ) {
    const currentMembers = peopleIn(record.value());
    const ids = idsOf(currentMembers);
    this.ids = ids;
    this.relations = relationsOf(currentMembers);
    const people = Object.fromEntries(currentMembers.map((one, at) => [ids[at], one]));
    const { insuredScreen, root } = record.product;
    this.draftKey = draftKey(`${root}/${insuredScreen}`, { people });
    const typed = record.notes.drafts?.[this.draftKey];
    this.members = Object.values(withChanges({ people }, typed).people);
  }

  /** Whoever stays keeps it, also with another birth date. `indexes`: of those who are there now. */
  updateIds(record: R, indexes: readonly number[]): void {
    const { ids } = this;
    const now = idsOf(this.peopleIn(record));
    const currentId = (id: string) => {
      const index = ids.indexOf(id);
      if (index < 0) return id; // somebody whom the price leaves out for now
      const hasComeBack = indexes[now.indexOf(id)] === -1;
      return now[indexes.indexOf(index)] ?? (hasComeBack ? id : '');
    };
    const { drafts = {} } = this.record.notes;
    this.record.note({
      drafts: replaceIds(drafts as DraftChanges, currentId) as QuoteNotes['drafts'],
    });
    // The next page may not open: then the form is sent again.
    this.ids = ids.map((_, place) => now[indexes.indexOf(place)]);
  }

  /** For a form that leaves everybody in their place. Somebody else may have changed the family meanwhile. */
  updateIdsInPlace(record: R): void {
    const currentMembers = this.peopleIn(record);
    if (relationsOf(currentMembers) !== this.relations) return;
    this.updateIds(
      record,
      currentMembers.map((_, place) => place),
    );
  }

  /** What was typed into one field about each of them, and doesn't hold any more. */
  dropField(field: string): void {
    const { drafts = {} } = this.record.notes;
    const left = replaceIds(drafts[this.draftKey] ?? {}, (name) => (name === field ? '' : name));
    this.record.note({ drafts: { ...drafts, [this.draftKey]: left } });
  }
}

/** Of those in a form, each in the place among the people before; -1 for somebody new. */
export function previousIndexes(form: MembersForm): number[] {
  const members = form.getRawValue() as (MemberEntries & { known: number })[];
  return members.map(({ known }) => known);
}

function idsOf(people: readonly FamilyMember[]): string[] {
  return labelPeople(people).map(({ id }) => id);
}

function relationsOf(people: readonly FamilyMember[]): string {
  return String(people.map((one) => one.relationshipWithProposer));
}

/** Of what was typed, groups are named by ids, and lists hold them. `currentId`: '' for whoever has left. */
function replaceIds(
  changes: DraftChanges,
  currentId: (id: string) => string,
): DraftChanges | undefined {
  const replaceId = (one: unknown) => (typeof one === 'string' ? currentId(one) : one);
  const kept = Object.entries(changes).flatMap(([name, change]) => {
    const typed = Array.isArray(change)
      ? change.map((entry: unknown) => (Array.isArray(entry) ? entry.map(replaceId) : entry))
      : replaceIds(change, currentId);
    return typed && currentId(name) ? [[currentId(name), typed]] : [];
  });
  return kept.length ? (Object.fromEntries(kept) as DraftChanges) : undefined;
}
