/*
 * Defines the extra covers that Kinfold sells and how each is read from and written to the record.
 * Covers shared with other health products pass through an adapter, while wellness is written out
 * here because it hangs on the insured people and not on a switch in `product`.
 */
import { Cover } from '../../common/quote/priced-choice';
import {
  CO_PAYMENT,
  CONSUMABLES,
  createHospitalCashCover,
  isSwitchedOn,
  setSwitch,
} from '../shared/covers';
import { getWellnessBenefitNote, WELLNESS } from '../shared/wellness';
import type { KinfoldModel, KinfoldProduct } from './kinfold.model';
import {
  createWellnessBenefitFields,
  getNamesWithWellnessBenefit,
  setWellnessForTwoAdults,
} from './people';

interface SharedCoverRecord {
  calculatePremiumData: KinfoldProduct;
}

/**
 * Adapts a cover of other health products to Kinfold's record, which has the fields in `product` instead of
 * `calculatePremiumData`.
 */
function toKinfoldCover(cover: Cover<SharedCoverRecord>): Cover<KinfoldModel> {
  // Wraps the same `product` object and does not copy it. That is why `setOn` and `choose` can
  // write through the wrapper; with a copy, their changes would be lost.
  const toSharedRecord = ({ product }: KinfoldModel) => ({ calculatePremiumData: product });
  const { amountChoice, pdfName, name } = cover;
  return {
    name,
    pdfName,
    getHint: (record) => cover.getHint(toSharedRecord(record)),
    isOn: (record) => cover.isOn(toSharedRecord(record)),
    setOn: (record, isOn) => cover.setOn(toSharedRecord(record), isOn),
    amountChoice: amountChoice && {
      label: amountChoice.label,
      options: (record) => amountChoice.options(toSharedRecord(record)),
      selection: (record) => amountChoice.selection(toSharedRecord(record)),
      choose: (record, option) => amountChoice.choose(toSharedRecord(record), option),
    },
  };
}

export const COVERS: readonly Cover<KinfoldModel>[] = [
  toKinfoldCover(createHospitalCashCover('isHospitalCashOpted')),
  toKinfoldCover(CONSUMABLES),
  {
    name: WELLNESS.name,
    getHint: (record) => getWellnessBenefitNote(getNamesWithWellnessBenefit(record)),
    pdfName: 'health and wellness.pdf',
    // One person whose date of birth qualifies is enough. With nobody entered, `some` gives false
    // and the cover is not offered.
    isOffered: ({ insuredDetails }) =>
      insuredDetails.some(
        (insured) =>
          createWellnessBenefitFields(insured.insuredInformation.dateOfBirth, false)
            .visiblehealthCover,
      ),
    // Derived from the people each time, so it cannot disagree with them: one name with the
    // benefit means on, none means off.
    isOn: (record) => getNamesWithWellnessBenefit(record).length > 0,
    setOn: setWellnessForTwoAdults,
  },
  toKinfoldCover(CO_PAYMENT),
];

/** Replaces the "off" of a new record with "No", because requests from the price screen need "Yes" or "No". */
export function normalizeCoverSwitches({ product }: KinfoldModel): void {
  // Each switch is read and written back under the same field name, so a cover already chosen
  // stays chosen. Both names must be fields of `product`.
  for (const field of ['consumableItemsCoverageOpted', 'isVoluntaryCoPaymentSelected'] as const) {
    setSwitch(product, field, isSwitchedOn(product, field));
  }
}
