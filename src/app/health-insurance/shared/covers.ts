import * as INSURER from '../../../environments/insurer/health';
import { Cover } from '../../common/quote/priced-choice';

/** Of these, back ends are told "on" and "off"; of all other covers, "Yes" and "No". */
const ON_OFF = ['hospitalCashbenefitOpted', 'internationalTreatmentOpted', 'opttopupOpted'];

type Switches<Field extends string> = Partial<Record<Field, unknown>>;

interface Priced<Field extends string> {
  calculatePremiumData: Switches<Field> & { planType?: string };
}

export function isOn<Field extends string>(data: Switches<Field>, cover: Field): boolean {
  return data[cover] === wordsFor(cover)[0];
}

export function turn<Field extends string>(data: Switches<Field>, cover: Field, on: boolean): void {
  data[cover] = wordsFor(cover)[on ? 0 : 1];
}

function wordsFor(cover: string): readonly string[] {
  return ON_OFF.includes(cover) ? ['on', 'off'] : ['Yes', 'No'];
}

/** What a saved quote tells as "Y" or "N", in the words that are sent. */
export function switchesIn<D extends object>(data: D): D {
  const told = Object.entries(data).map(([name, value]) => {
    const at = ['Y', 'N'].indexOf(value as string);
    return [name, at < 0 ? (value as unknown) : wordsFor(name)[at]];
  });
  return Object.fromEntries(told) as D;
}

/** The covers that are chosen, by name, and how much of them: "Pay a share of each claim (20%)" */
export function coversIn<R>(covers: readonly Cover<R>[], record: R): readonly string[] {
  return covers
    .filter((cover) => cover.isOn(record))
    .map(({ amount, name }) => (amount ? `${name} (${amount.of(record)})` : name));
}

/** Turns one switch of the record. */
export function switchOf<Field extends string>(
  field: Field,
): Pick<Cover<Priced<Field>>, 'isOn' | 'turn'> {
  return {
    isOn: ({ calculatePremiumData }) => isOn(calculatePremiumData, field),
    turn: ({ calculatePremiumData }, on) => turn(calculatePremiumData, field, on),
  };
}

/** A cover that is one switch of the record; of one plan only, if that is named. */
export function coverSwitch<Field extends string>(
  field: Field,
  name: keyof typeof INSURER.COVERS,
  plan = '',
): Cover<Priced<Field>> {
  return {
    name,
    note: () => INSURER.COVERS[name],
    isOffered: ({ calculatePremiumData }) => !plan || calculatePremiumData.planType === plan,
    ...switchOf(field),
  };
}

export const SUPREME_PLUS = coverSwitch('supremePlusCoverSelected', 'Supreme Plus', 'Supreme');
export const ELITE_PLUS = coverSwitch('elitePlusCoverSelected', 'Elite Plus', 'Elite');
export function hospitalCash<Field extends string>(field: Field): Cover<Priced<Field>> {
  return { ...coverSwitch(field, 'Hospital cash'), document: 'hospital.pdf' };
}
export const HOSPITAL_CASH = hospitalCash('hospitalCashbenefitOpted');
export const CONSUMABLES = coverSwitch('consumableItemsCoverageOpted', 'Consumable items');
export const TREATMENT_ABROAD = coverSwitch('internationalTreatmentOpted', 'Treatment abroad');
export const TOP_UP_OPTION = coverSwitch('opttopupOpted', 'Top-up option');

interface CoPaid {
  calculatePremiumData: {
    isVoluntaryCoPaymentSelected: string;
    /** The share of each claim that the customer pays; 0 for none. */
    voluntaryCoPaymentPercentage: number;
  };
}

const SHARES = ['10%', '20%', '30%'];

function chooseCoPayment({ calculatePremiumData: data }: CoPaid, percentage: number): void {
  data.voluntaryCoPaymentPercentage = percentage;
  turn(data, 'isVoluntaryCoPaymentSelected', percentage > 0);
}

export const CO_PAYMENT: Cover<CoPaid> = {
  name: 'Pay a share of each claim',
  note: () => INSURER.CO_PAYMENT,
  isOn: ({ calculatePremiumData }) => isOn(calculatePremiumData, 'isVoluntaryCoPaymentSelected'),
  turn: (record, on) => chooseCoPayment(record, on ? parseInt(SHARES[0]) : 0),
  amount: {
    label: 'Your share',
    options: () => SHARES,
    of: ({ calculatePremiumData }) => `${calculatePremiumData.voluntaryCoPaymentPercentage}%`,
    choose: (record, share) => chooseCoPayment(record, parseInt(share)),
  },
};
