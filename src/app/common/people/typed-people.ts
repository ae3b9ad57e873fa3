import { draftKey, withChanges } from '../record/drafts';
import { OpenRecord } from '../record/open-record';
import { Changes, QuoteNotes } from '../session/page-models';
import { MemberEntries, MembersForm } from './members.form';
import { Named, peopleOf } from './relations';

/**
 * What was typed about people on later pages and not sent yet. It goes by their ids, and so by their birth dates: this is
 * for the form that may change these. `places`, as that form has them, are those among the people when it opened.
 */
export class TypedPeople<R extends object, P extends Named> {
  /** Of the page that names them. */
  private readonly draft: string;
  /** By the places; undefined for whoever has left. */
  private ids: readonly (string | undefined)[];
  private readonly relations: string;
  /** In their places, as they were typed there. */
  readonly before: readonly P[];

  constructor(
    private readonly record: Pick<OpenRecord<R>, 'note' | 'notes' | 'product' | 'value'>,
    private readonly peopleIn: (record: R) => readonly P[],
  ) {
    const known = peopleIn(record.value());
    const ids = idsOf(known);
    this.ids = ids;
    this.relations = relationsOf(known);
    const people = Object.fromEntries(known.map((one, at) => [ids[at], one]));
    const { insuredScreen, root } = record.product;
    this.draft = draftKey(`${root}/${insuredScreen}`, { people });
    const typed = record.notes.drafts?.[this.draft];
    this.before = Object.values(withChanges({ people }, typed).people);
  }

  /** Whoever stays keeps it, also with another birth date. `places`: of those who are there now. */
  keep(record: R, places: readonly number[]): void {
    const { ids } = this;
    const now = idsOf(this.peopleIn(record));
    const idNow = (id: string) => {
      const place = ids.indexOf(id);
      if (place < 0) return id; // somebody whom the price leaves out for now
      const hasComeBack = places[now.indexOf(id)] === -1;
      return now[places.indexOf(place)] ?? (hasComeBack ? id : '');
    };
    const { drafts = {} } = this.record.notes;
    this.record.note({ drafts: withIds(drafts as Changes, idNow) as QuoteNotes['drafts'] });
    // The next page may not open: then the form is sent again.
    this.ids = ids.map((_, place) => now[places.indexOf(place)]);
  }

  /** For a form that leaves everybody in their place. Somebody else may have changed the family meanwhile. */
  keepPlaces(record: R): void {
    const now = this.peopleIn(record);
    if (relationsOf(now) !== this.relations) return;
    this.keep(
      record,
      now.map((_, place) => place),
    );
  }

  /** What was typed into one field about each of them, and doesn't hold any more. */
  forget(field: string): void {
    const { drafts = {} } = this.record.notes;
    const left = withIds(drafts[this.draft] ?? {}, (name) => (name === field ? '' : name));
    this.record.note({ drafts: { ...drafts, [this.draft]: left } });
  }
}

/** Of those in a form, each in the place among the people before; -1 for somebody new. */
export function placesIn(form: MembersForm): number[] {
  const members = form.getRawValue() as (MemberEntries & { known: number })[];
  return members.map(({ known }) => known);
}

function idsOf(people: readonly Named[]): string[] {
  return peopleOf(people).map(({ id }) => id);
}

function relationsOf(people: readonly Named[]): string {
  return String(people.map((one) => one.relationshipWithProposer));
}

/** Of what was typed, groups are named by ids, and lists hold them. `idNow`: '' for whoever has left. */
function withIds(changes: Changes, idNow: (id: string) => string): Changes | undefined {
  const follow = (one: unknown) => (typeof one === 'string' ? idNow(one) : one);
  const kept = Object.entries(changes).flatMap(([name, change]) => {
    const typed = Array.isArray(change)
      ? change.map((entry: unknown) => (Array.isArray(entry) ? entry.map(follow) : entry))
      : withIds(change, idNow);
    return typed && idNow(name) ? [[idNow(name), typed]] : [];
  });
  return kept.length ? (Object.fromEntries(kept) as Changes) : undefined;
}
