import { peopleOf } from '../../common/people/relations';
import { draftKey, withChanges } from '../../common/record/drafts';
import { OpenRecord } from '../../common/record/open-record';
import { nameOf } from '../../common/record/who';
import { Changes } from '../../common/session/page-models';
import { joined } from '../../common/summary/facts';
import { asInsured, Traveller } from './travellers';

/**
 * What was typed about the travellers on their page and not sent yet, for the form that tells who travels.
 * `places`, as that form has them, are those among the travellers when it opened.
 */
export class TypedTravellers<R extends object> {
  private readonly draft: string;
  private readonly ids: readonly string[];
  /** In their places, as they were typed. */
  readonly before: readonly Traveller[];

  /** `screen`: their page */
  constructor(
    private readonly record: Pick<OpenRecord<R>, 'note' | 'notes' | 'product' | 'value'>,
    screen: string,
    private readonly travellersIn: (record: R) => readonly Traveller[],
  ) {
    const travellers = travellersIn(record.value());
    this.ids = idsOf(travellers);
    const people = Object.fromEntries(travellers.map((one, at) => [this.ids[at], one]));
    this.draft = draftKey(`${record.product.root}/${screen}`, { people });
    this.before = Object.values(withChanges(people, this.typed));
  }

  private get typed(): Changes {
    return (this.record.notes.drafts?.[this.draft]?.['people'] ?? {}) as Changes;
  }

  /** Whoever stays keeps it, also with another birth date. `places`: of those who travel now. */
  keep(record: R, places: readonly number[]): void {
    const { draft, ids, typed } = this;
    const kept = idsOf(this.travellersIn(record)).flatMap((id, at) => {
      const changes = typed[ids[places[at]]];
      return changes ? [[id, changes]] : [];
    });
    const people = Object.fromEntries(kept) as Changes;
    this.record.note({
      drafts: { ...this.record.notes.drafts, [draft]: kept.length ? { people } : undefined },
    });
  }
}

/** The names of those who travel no longer. `places`: of those who do, among the travellers `before`. */
export function leaversIn(
  before: readonly Pick<Traveller, 'firstName' | 'lastName'>[],
  places: readonly number[],
): string {
  const left = before.filter((_, place) => !places.includes(place));
  return joined(left.map(nameOf));
}

/** As their page has them. */
function idsOf(travellers: readonly Traveller[]): string[] {
  return peopleOf(asInsured(travellers)).map(({ id }) => id);
}
