import { inject, Injector } from '@angular/core';
import { onceUncovered } from '../look/once-uncovered';
import { Others } from '../session/page-models';
import { clashesIn } from './clashes';
import { lettersIn } from './describe';
import { movedIn, renamedIn } from './formers';
import { applied, Change } from './merge';
import { nomineesIn } from './nominees';
import { Product } from './product';
import { Party } from './product-people';
import { isSelf, nameOf } from './who';

/**
 * A name that is typed over another one may be a correction, or somebody else. Nobody but the one who types can know it. So
 * the people of a record are compared with those whom its form has found, and the user is asked.
 */
export class Renaming<R extends object> {
  private readonly injector = inject(Injector);
  /** Whoever takes the step again isn't asked again. */
  readonly answers = new Map<string, boolean | Promise<boolean | undefined>>();

  constructor(private readonly product: Product<R>) {}

  /**
   * Who stands for two people. An old quote may have it so: of what stood there when the form was `opened`, only that counts which
   * another form has just brought.
   */
  clashes(record: R, opened: R, { isComplete, others }: { isComplete?: boolean; others?: Others }) {
    const known = clashesIn(this.product, opened).map(({ places }) => places);
    return clashesIn(this.product, record).filter(
      ({ areInsured, places }) =>
        !known.includes(places) || !!others || !(isComplete || areInsured),
    );
  }

  /** Whether one of those is insured whose name was typed over another one. */
  isInsured(record: R, opened: R): boolean {
    const [now, before] = this.peopleIn(record, opened);
    return renamedIn(now, before).some(({ was }) => !was.onlyBuys);
  }

  /** Whether those who have another name now are the same people. Undefined without an answer. `what`: happens for others. */
  areSame(record: R, opened: R, what: string): boolean | Promise<boolean | undefined> {
    const [now, before] = this.peopleIn(record, opened);
    if (movedIn(now, before).length) return false;
    const changes = renamedIn(now, before).map(
      ({ was, is }) => `${nameOf(was)} is now ${nameOf(is)}.`,
    );
    const key = changes.join(' ');
    return !key || (this.answers.get(key) ?? this.ask([...changes, what], key));
  }

  /** A second tap waits for the same answer. */
  private ask(changes: readonly string[], key: string): Promise<boolean | undefined> {
    const answer = this.open(changes)
      .finally(() => this.answers.delete(key))
      .then((areSame) => {
        if (areSame !== undefined) this.answers.set(key, areSame);
        return areSame;
      });
    this.answers.set(key, answer);
    return answer;
  }

  private async open(changes: readonly string[]): Promise<boolean | undefined> {
    const { askSamePerson } = await import('./same-person.component');
    await new Promise<void>(onceUncovered);
    return askSamePerson(this.injector, changes);
  }

  /** Who they are, and what all forms say until each was looked at. */
  others(record: R, opened: R): Others {
    const [now, before] = this.peopleIn(record, opened);
    const moved = movedIn(now, before);
    const renamed = renamedIn(now, before);
    const former = before.find(isSelf);
    const known = moved.map((one) => (isSelf(one) && former ? former : one));
    const formers = moved.length ? known : renamed.map(({ was }) => was);
    const all = [...moved, ...renamed.map(({ is }) => is)];
    const news =
      moved.length > 1
        ? `${inWords(moved)} have changed places. This page still says what was told before`
        : formers.length > 0 && `This page still says what was told of ${inWords(formers)}`;
    const isBuyer = all.some((one) => isSelf(one) || (!!former && nameOf(one) === nameOf(former)));
    return {
      names: all.map(nameOf),
      news: news || '',
      isBuyer,
      before: namesIn(this.product, opened),
    };
  }

  /**
   * What the KYC register finds is no other name that somebody has typed. But what it tells of whoever was typed over those
   * whom the form has found was never told of them.
   */
  told(change: Change<R>, opened: R): R {
    const [was, is] = this.peopleIn(change.was, opened).map(inLetters);
    return was === is ? applied(change, opened) : opened;
  }

  private peopleIn(...records: readonly R[]): (readonly Party[])[] {
    return records.map((record) => this.product.people?.(record) ?? []);
  }
}

/** Whether others are still there: a mistake may have been taken back, or never saved. */
export function haveChanged<R>(product: Product<R>, record: R, { before }: Others): boolean {
  return namesIn(product, record) !== before;
}

/** Of all people, with who buys, and of their nominees. */
function namesIn<R>(product: Product<R>, record: R): string {
  const nominees = nomineesIn(product, record).map((one) => lettersIn(nameOf(one)));
  return String([inLetters(product.people?.(record) ?? []), nominees]);
}

/** Their names, with who buys. */
function inLetters(people: readonly Party[]): string {
  return String(people.map((one) => [isSelf(one), lettersIn(nameOf(one))]));
}

function inWords(people: readonly Party[]): string {
  const names = people.map(nameOf);
  return [names.slice(0, -1).join(', '), names.at(-1)].filter(Boolean).join(' and ');
}
