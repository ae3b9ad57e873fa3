import { Cover } from '../../common/quote/priced-choice';
import { CO_PAYMENT, CONSUMABLES, hospitalCash, isOn, turn } from '../shared/covers';
import { WELLNESS, wellnessNote } from '../shared/wellness';
import type { KinfoldModel, KinfoldProduct } from './kinfold.model';
import { namesWithWellness, turnWellness, wellnessOf } from './people';

interface Priced {
  calculatePremiumData: KinfoldProduct;
}

/** The shared covers look for their switches in `calculatePremiumData`: here that is `product`. */
function inProduct(cover: Cover<Priced>): Cover<KinfoldModel> {
  const priced = ({ product }: KinfoldModel) => ({ calculatePremiumData: product });
  const { amount, document, name } = cover;
  return {
    name,
    document,
    note: (record) => cover.note(priced(record)),
    isOn: (record) => cover.isOn(priced(record)),
    turn: (record, on) => cover.turn(priced(record), on),
    amount: amount && {
      label: amount.label,
      options: (record) => amount.options(priced(record)),
      of: (record) => amount.of(priced(record)),
      choose: (record, option) => amount.choose(priced(record), option),
    },
  };
}

export const COVERS: readonly Cover<KinfoldModel>[] = [
  inProduct(hospitalCash('isHospitalCashOpted')),
  inProduct(CONSUMABLES),
  {
    name: WELLNESS.name,
    note: (record) => wellnessNote(namesWithWellness(record)),
    document: 'health and wellness.pdf',
    isOffered: ({ insuredDetails }) =>
      insuredDetails.some(
        (one) => wellnessOf(one.insuredInformation.dateOfBirth, false).visiblehealthCover,
      ),
    isOn: (record) => namesWithWellness(record).length > 0,
    turn: turnWellness,
  },
  inProduct(CO_PAYMENT),
];

/** The price screen asks with "Yes" and "No", also for what nobody has switched. */
export function spellCovers({ product }: KinfoldModel): void {
  for (const cover of ['consumableItemsCoverageOpted', 'isVoluntaryCoPaymentSelected'] as const) {
    turn(product, cover, isOn(product, cover));
  }
}
