import { FormControl } from '@angular/forms';
import { AgeLimits } from '../../../common/people/ages';
import { Family } from '../../../common/people/family.rules';
import { MembersForm } from '../../../common/people/members.form';
import { TripFormEntries } from '../devudud.rules';

type TravellerRows = TripFormEntries['people'];

/**
 * The form's list of travellers. Removed travellers return with their details if the user raises the number of
 * travellers again, or enters the birth date of a removed traveller for a new one.
 */
export class TravellersForm extends MembersForm {
  private initialTravellers: TravellerRows = [];
  private removedTravellers: TravellerRows = [];

  constructor(ages: () => AgeLimits) {
    super(ages, () => ({ known: new FormControl(-1, { nonNullable: true }) }));
    this.valueChanges.subscribe(() => this.restoreTravellersByBirthDate());
  }

  get travellerEntries(): TravellerRows {
    return this.getRawValue() as TravellerRows;
  }

  /**
   * Stores the travellers from the record, so that removed travellers can be restored. Call this after the draft is
   * filled in, because travellers who are missing in the draft were removed by the user.
   */
  setInitialTravellers(travellers: TravellerRows): void {
    this.initialTravellers = travellers.filter(({ known: previousIndex }) => previousIndex >= 0);
    this.removedTravellers = this.findMissingInitialTravellers().reverse();
  }

  override setFamily(family: Family): void {
    const entriesBefore = this.travellerEntries;
    super.setFamily(family);
    this.removedTravellers.push(...entriesBefore.slice(family.length).reverse());
    for (const control of this.controls.slice(entriesBefore.length))
      control.patchValue(this.removedTravellers.pop() ?? {});
  }

  private findMissingInitialTravellers(): TravellerRows {
    const presentIndexes = this.travellerEntries.map(({ known: previousIndex }) => previousIndex);
    return this.initialTravellers.filter(
      ({ known: previousIndex }) => !presentIndexes.includes(previousIndex),
    );
  }

  private restoreTravellersByBirthDate(): void {
    this.travellerEntries.forEach(({ dateOfBirth, known: previousIndex }, index) => {
      const returningTraveller = this.findMissingInitialTravellers().find(
        (traveller) => traveller.dateOfBirth === dateOfBirth,
      );
      if (previousIndex >= 0 || !dateOfBirth || !returningTraveller) return;
      this.removedTravellers = this.removedTravellers.filter(
        ({ known }) => known !== returningTraveller.known,
      );
      this.at(index).patchValue(returningTraveller);
    });
  }
}
