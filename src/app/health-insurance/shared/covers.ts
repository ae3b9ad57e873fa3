import * as INSURER_TEXTS from '../../../environments/insurer/health';
import { Cover } from '../../common/quote/priced-choice';

/** Back ends expect "on" or "off" in these fields. For all other covers, they expect "Yes" or "No". */
const ON_OFF_FIELDS = ['hospitalCashbenefitOpted', 'internationalTreatmentOpted', 'opttopupOpted'];

type Switches<Field extends string> = Partial<Record<Field, unknown>>;

interface RecordWithSwitches<Field extends string> {
  calculatePremiumData: Switches<Field> & { planType?: string };
}

export function isSwitchedOn<Field extends string>(
  switches: Switches<Field>,
  field: Field,
): boolean {
  return switches[field] === getOnAndOffValues(field)[0];
}

export function setSwitch<Field extends string>(
  switches: Switches<Field>,
  field: Field,
  isOn: boolean,
): void {
  switches[field] = getOnAndOffValues(field)[isOn ? 0 : 1];
}

function getOnAndOffValues(field: string): readonly string[] {
  return ON_OFF_FIELDS.includes(field) ? ['on', 'off'] : ['Yes', 'No'];
}

/** Replaces "Y" and "N" in a saved quote with the values that requests need, such as "Yes" or "off". */
export function normalizeSavedSwitches<D extends object>(switches: D): D {
  const normalizedEntries = Object.entries(switches).map(([field, value]) => {
    const valueIndex = ['Y', 'N'].indexOf(value as string);
    return [field, valueIndex < 0 ? (value as unknown) : getOnAndOffValues(field)[valueIndex]];
  });
  return Object.fromEntries(normalizedEntries) as D;
}

/** Returns the chosen covers, for example "Hospital cash" and "Pay a share of each claim (20%)". */
export function listChosenCoverTexts<R>(covers: readonly Cover<R>[], record: R): readonly string[] {
  return covers
    .filter((cover) => cover.isOn(record))
    .map(({ amountChoice, name }) =>
      amountChoice ? `${name} (${amountChoice.selection(record)})` : name,
    );
}

export function createSwitchAccessors<Field extends string>(
  field: Field,
): Pick<Cover<RecordWithSwitches<Field>>, 'isOn' | 'setOn'> {
  return {
    isOn: ({ calculatePremiumData }) => isSwitchedOn(calculatePremiumData, field),
    setOn: ({ calculatePremiumData }, isOn) => setSwitch(calculatePremiumData, field, isOn),
  };
}

/**
 * Returns a cover that is stored in a single field of the record. `requiredPlan`: the only plan that offers the cover. By
 * default, all plans offer it.
 */
export function createCoverForField<Field extends string>(
  field: Field,
  name: keyof typeof INSURER_TEXTS.COVERS,
  requiredPlan = '',
): Cover<RecordWithSwitches<Field>> {
  return {
    name,
    getHint: () => INSURER_TEXTS.COVERS[name],
    isOffered: ({ calculatePremiumData }) =>
      !requiredPlan || calculatePremiumData.planType === requiredPlan,
    ...createSwitchAccessors(field),
  };
}

export const SUPREME_PLUS = createCoverForField(
  'supremePlusCoverSelected',
  'Supreme Plus',
  'Supreme',
);
export const ELITE_PLUS = createCoverForField('elitePlusCoverSelected', 'Elite Plus', 'Elite');
export function createHospitalCashCover<Field extends string>(
  field: Field,
): Cover<RecordWithSwitches<Field>> {
  return { ...createCoverForField(field, 'Hospital cash'), pdfName: 'hospital.pdf' };
}
export const HOSPITAL_CASH = createHospitalCashCover('hospitalCashbenefitOpted');
export const CONSUMABLES = createCoverForField('consumableItemsCoverageOpted', 'Consumable items');
export const TREATMENT_ABROAD = createCoverForField(
  'internationalTreatmentOpted',
  'Treatment abroad',
);
export const TOP_UP_OPTION = createCoverForField('opttopupOpted', 'Top-up option');

interface RecordWithCoPayment {
  calculatePremiumData: {
    isVoluntaryCoPaymentSelected: string;
    /** The percentage of each claim that the customer pays, or 0. */
    voluntaryCoPaymentPercentage: number;
  };
}

const CO_PAYMENT_SHARES = ['10%', '20%', '30%'];

function setCoPayment(
  { calculatePremiumData: premiumData }: RecordWithCoPayment,
  percentage: number,
): void {
  premiumData.voluntaryCoPaymentPercentage = percentage;
  setSwitch(premiumData, 'isVoluntaryCoPaymentSelected', percentage > 0);
}

export const CO_PAYMENT: Cover<RecordWithCoPayment> = {
  name: 'Pay a share of each claim',
  getHint: () => INSURER_TEXTS.CO_PAYMENT,
  isOn: ({ calculatePremiumData }) =>
    isSwitchedOn(calculatePremiumData, 'isVoluntaryCoPaymentSelected'),
  setOn: (record, isOn) => setCoPayment(record, isOn ? parseInt(CO_PAYMENT_SHARES[0]) : 0),
  amountChoice: {
    label: 'Your share',
    options: () => CO_PAYMENT_SHARES,
    selection: ({ calculatePremiumData }) =>
      `${calculatePremiumData.voluntaryCoPaymentPercentage}%`,
    choose: (record, share) => setCoPayment(record, parseInt(share)),
  },
};
