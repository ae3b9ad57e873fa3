import { inject, Injector } from '@angular/core';
import { onceUncovered } from '../look/once-uncovered';
import { Renamed, renamedIn, twiceIn } from './formers';
import { applied, Change } from './merge';
import { forgetFormer, ownNomineeIn } from './nominees';
import { formsOf } from './place';
import { Product } from './product';
import { isSelf, nameOf } from './who';

/** The record once somebody else stands in the place of those who were renamed. */
interface OfOthers<R> {
  record: R;
  /** Who they are. */
  names: string;
  /** Of the form that asks what the others are to a new buyer, where no other one does. */
  address: string;
}

/**
 * A name that is typed over another one may be a correction, or somebody else. Nobody but the one who types can know it. So
 * the people of a record are compared with those whom its form has found, and the user is asked.
 */
export class Renaming<R extends object> {
  private readonly injector = inject(Injector);
  /** Whoever tries again after a lost answer isn't asked again, but whoever was refused is: the answer may have been wrong. */
  readonly answers = new Map<string, boolean | Promise<boolean | undefined>>();

  constructor(private readonly product: Product<R>) {}

  /** Whether those who have another name now are the same people. Undefined without an answer. */
  areSame(record: R, opened: R): boolean | Promise<boolean | undefined> {
    const changes = this.renamed(record, opened).map(
      ({ was, is }) => `${nameOf(was)} is now ${nameOf(is)}.`,
    );
    const key = changes.join(' ');
    return !key || (this.answers.get(key) ?? this.ask(changes, key));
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

  ofOthers(entered: R, opened: R): OfOthers<R> {
    const { product } = this;
    const renamed = this.renamed(entered, opened);
    const record = structuredClone(entered);
    forgetFormer(product, record, opened);
    const hasFamily = product.people!(opened).some((one) => !isSelf(one) && one.firstName);
    const asksFamily = product.asksFamilyFirst && hasFamily && renamed.some(({ is }) => isSelf(is));
    return {
      record,
      names: renamed.map(({ is }) => nameOf(is)).join(', '),
      address: asksFamily ? formsOf(product)[0] : '',
    };
  }

  /**
   * What the KYC register finds is no other name that somebody has typed. But what it tells of whoever was typed over those
   * whom the form has found was never told of them.
   */
  told(change: Change<R>, opened: R): R {
    const namesIn = (record: R) => String(this.product.people?.(record).map(nameOf));
    return namesIn(change.was) === namesIn(opened) ? applied(change, opened) : opened;
  }

  /** Why a form can't be taken, whatever the answer. `isOther`: after “Somebody else”. */
  twice(record: R, opened: R, isOther = false): string[] {
    const { people } = this.product;
    const one = people && twiceIn(people(record), people(opened), isOther);
    return one ? [`${nameOf(one)} ${TWICE}`] : [];
  }

  /** The same once all are known. Another answer may be right then. */
  ownNominee(record: R, opened: R): string[] {
    const name = ownNomineeIn(this.product, record, opened);
    if (name) this.answers.clear();
    return name ? [`${name} can't be their own nominee. Name somebody else`] : [];
  }

  private renamed(record: R, opened: R): Renamed[] {
    const { people } = this.product;
    return people ? renamedIn(people(record), people(opened)) : [];
  }
}

const TWICE =
  'stands here for two people. If they change places, enter both names where the insured are asked for';
