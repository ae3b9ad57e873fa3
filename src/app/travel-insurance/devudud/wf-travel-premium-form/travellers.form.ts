import { FormControl } from '@angular/forms';
import { AgeLimits } from '../../../common/people/ages';
import { Family } from '../../../common/people/family.rules';
import { MembersForm } from '../../../common/people/members.form';
import { TripFormEntries } from '../devudud.rules';

type Entries = TripFormEntries['people'];

/**
 * Who travels. Whoever was counted out comes back with the next one. Whoever was removed has perhaps made room for
 * somebody else: the birth date tells whether it is the same one again.
 */
export class TravellersForm extends MembersForm {
  /** The travellers when the form opened. */
  private initialTravellers: Entries = [];
  private removed: Entries = [];

  constructor(ages: () => AgeLimits) {
    super(ages, () => ({ known: new FormControl(-1, { nonNullable: true }) }));
    this.valueChanges.subscribe(() => this.restoreByBirthDate());
  }

  get entries(): Entries {
    return this.getRawValue() as Entries;
  }

  /** A draft may have some of them only. */
  setInitialTravellers(entries: Entries): void {
    this.initialTravellers = entries.filter(({ known }) => known >= 0);
    this.removed = this.missingEntries().reverse();
  }

  override setFamily(family: Family): void {
    const entriesBefore = this.entries;
    super.setFamily(family);
    this.removed.push(...entriesBefore.slice(family.length).reverse());
    for (const one of this.controls.slice(entriesBefore.length))
      one.patchValue(this.removed.pop() ?? {});
  }

  private missingEntries(): Entries {
    const places = this.entries.map(({ known }) => known);
    return this.initialTravellers.filter(({ known }) => !places.includes(known));
  }

  private restoreByBirthDate(): void {
    this.entries.forEach(({ dateOfBirth, known }, at) => {
      const same = this.missingEntries().find((one) => one.dateOfBirth === dateOfBirth);
      if (known < 0 && dateOfBirth && same) this.at(at).patchValue(same);
    });
  }
}
