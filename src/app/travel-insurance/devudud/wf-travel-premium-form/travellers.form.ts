import { FormControl } from '@angular/forms';
import { AgeLimits } from '../../../common/people/ages';
import { Family } from '../../../common/people/family.rules';
import { MembersForm } from '../../../common/people/members.form';
import { FirstEntries } from '../devudud.rules';

type Entries = FirstEntries['people'];

/**
 * Who travels. Whoever was counted out comes back with the next one. Whoever was removed has perhaps made room for
 * somebody else: the birth date tells whether it is the same one again.
 */
export class TravellersForm extends MembersForm {
  /** The travellers when the form opened. */
  private before: Entries = [];
  private left: Entries = [];

  constructor(ages: () => AgeLimits) {
    super(ages, () => ({ known: new FormControl(-1, { nonNullable: true }) }));
    this.valueChanges.subscribe(() => this.recognise());
  }

  get entries(): Entries {
    return this.getRawValue() as Entries;
  }

  /** A draft may have some of them only. */
  remember(before: Entries): void {
    this.before = before.filter(({ known }) => known >= 0);
    this.left = this.absent().reverse();
  }

  override choose(family: Family): void {
    const before = this.entries;
    super.choose(family);
    this.left.push(...before.slice(family.length).reverse());
    for (const one of this.controls.slice(before.length)) one.patchValue(this.left.pop() ?? {});
  }

  private absent(): Entries {
    const places = this.entries.map(({ known }) => known);
    return this.before.filter(({ known }) => !places.includes(known));
  }

  private recognise(): void {
    this.entries.forEach(({ dateOfBirth, known }, at) => {
      const same = this.absent().find((one) => one.dateOfBirth === dateOfBirth);
      if (known < 0 && dateOfBirth && same) this.at(at).patchValue(same);
    });
  }
}
