import * as INSURER from '../../../environments/insurer/health';
import { Cover } from '../../common/quote/priced-choice';

/** Of these, back ends are told "on" and "off"; of all other covers, "Yes" and "No". */
const ON_OFF_FIELDS = ['hospitalCashbenefitOpted', 'internationalTreatmentOpted', 'opttopupOpted'];

type Switches<Field extends string> = Partial<Record<Field, unknown>>;

interface RecordWithSwitches<Field extends string> {
  calculatePremiumData: Switches<Field> & { planType?: string };
}

export function isSwitchedOn<Field extends string>(data: Switches<Field>, cover: Field): boolean {
  return data[cover] === switchValues(cover)[0];
}

export function setSwitch<Field extends string>(
  data: Switches<Field>,
  cover: Field,
  on: boolean,
): void {
  data[cover] = switchValues(cover)[on ? 0 : 1];
}

function switchValues(cover: string): readonly string[] {
  return ON_OFF_FIELDS.includes(cover) ? ['on', 'off'] : ['Yes', 'No'];
}

/** What a saved quote tells as "Y" or "N", in the words that are sent. */
export function readSwitches<D extends object>(data: D): D {
  const entries = Object.entries(data).map(([name, value]) => {
    const at = ['Y', 'N'].indexOf(value as string);
    return [name, at < 0 ? (value as unknown) : switchValues(name)[at]];
  });
  return Object.fromEntries(entries) as D;
}

/** The covers that are chosen, by name, and how much of them: "Pay a share of each claim (20%)" */
export function chosenCoverNames<R>(covers: readonly Cover<R>[], record: R): readonly string[] {
  return covers
    .filter((cover) => cover.isOn(record))
    .map(({ amount, name }) => (amount ? `${name} (${amount.selection(record)})` : name));
}

/** Turns one switch of the record. */
export function switchForField<Field extends string>(
  field: Field,
): Pick<Cover<RecordWithSwitches<Field>>, 'isOn' | 'setOn'> {
  return {
    isOn: ({ calculatePremiumData }) => isSwitchedOn(calculatePremiumData, field),
    setOn: ({ calculatePremiumData }, on) => setSwitch(calculatePremiumData, field, on),
  };
}

/** A cover that is one switch of the record; of one plan only, if that is named. */
export function coverForField<Field extends string>(
  field: Field,
  name: keyof typeof INSURER.COVERS,
  plan = '',
): Cover<RecordWithSwitches<Field>> {
  return {
    name,
    note: () => INSURER.COVERS[name],
    isOffered: ({ calculatePremiumData }) => !plan || calculatePremiumData.planType === plan,
    ...switchForField(field),
  };
}

export const SUPREME_PLUS = coverForField('supremePlusCoverSelected', 'Supreme Plus', 'Supreme');
export const ELITE_PLUS = coverForField('elitePlusCoverSelected', 'Elite Plus', 'Elite');
export function hospitalCashCover<Field extends string>(
  field: Field,
): Cover<RecordWithSwitches<Field>> {
  return { ...coverForField(field, 'Hospital cash'), document: 'hospital.pdf' };
}
export const HOSPITAL_CASH = hospitalCashCover('hospitalCashbenefitOpted');
export const CONSUMABLES = coverForField('consumableItemsCoverageOpted', 'Consumable items');
export const TREATMENT_ABROAD = coverForField('internationalTreatmentOpted', 'Treatment abroad');
export const TOP_UP_OPTION = coverForField('opttopupOpted', 'Top-up option');

interface RecordWithCoPayment {
  calculatePremiumData: {
    isVoluntaryCoPaymentSelected: string;
    /** The share of each claim that the customer pays; 0 for none. */
    voluntaryCoPaymentPercentage: number;
  };
}

const CO_PAYMENT_SHARES = ['10%', '20%', '30%'];

function setCoPayment(
  { calculatePremiumData: data }: RecordWithCoPayment,
  percentage: number,
): void {
  data.voluntaryCoPaymentPercentage = percentage;
  setSwitch(data, 'isVoluntaryCoPaymentSelected', percentage > 0);
}

export const CO_PAYMENT: Cover<RecordWithCoPayment> = {
  name: 'Pay a share of each claim',
  note: () => INSURER.CO_PAYMENT,
  isOn: ({ calculatePremiumData }) =>
    isSwitchedOn(calculatePremiumData, 'isVoluntaryCoPaymentSelected'),
  setOn: (record, on) => setCoPayment(record, on ? parseInt(CO_PAYMENT_SHARES[0]) : 0),
  amount: {
    label: 'Your share',
    options: () => CO_PAYMENT_SHARES,
    selection: ({ calculatePremiumData }) =>
      `${calculatePremiumData.voluntaryCoPaymentPercentage}%`,
    choose: (record, share) => setCoPayment(record, parseInt(share)),
  },
};
