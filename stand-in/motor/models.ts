export interface Model {
  code: string;
  name: string;
  make: string;
  cc: number;
  body: string;
  /** Price of a new vehicle in rupees. Models without a price can't be insured. */
  price?: number;
  /**
   * Set if the reply of `getModelData` has no types of usage for this model. The app then offers
   * those of `getMasterData`.
   */
  isForAnyUse?: true;
  /** Luxury models need the owner's occupation and an underwriter's approval. */
  isLuxury?: true;
}

export const TWO_WHEELERS: readonly Model[] = [
  { code: 'KC110', name: 'City 110', make: 'Kestivo', cc: 109, body: 'Scooter', price: 84000 },
  { code: 'KR100', name: 'Rush 100', make: 'Kestivo', cc: 99, body: 'Motorcycle', price: 72000 },
  { code: 'ZT350', name: 'Trail 350', make: 'Zorvane', cc: 349, body: 'Motorcycle', price: 215000 },
  { code: 'ZR500', name: 'Relic 500', make: 'Zorvane', cc: 499, body: 'Motorcycle' },
  {
    code: 'ZG1200',
    name: 'Grand 1200',
    make: 'Zorvane',
    cc: 1198,
    body: 'Motorcycle',
    price: 1450000,
    isLuxury: true,
  },
  {
    code: 'KC125',
    name: 'City 125',
    make: 'Kestivo',
    cc: 124,
    body: 'Scooter',
    price: 92000,
    isForAnyUse: true,
  },
];

export const CARS: readonly Model[] = [
  { code: 'HM10', name: 'Minto 1.0', make: 'Halvora', cc: 998, body: 'Hatchback', price: 620000 },
  { code: 'HE15', name: 'Ember 1.5', make: 'Halvora', cc: 1497, body: 'Saloon', price: 1180000 },
  {
    code: 'BS30',
    name: 'Sovran 3.0',
    make: 'Brenwick',
    cc: 2998,
    body: 'Saloon',
    price: 6900000,
    isLuxury: true,
  },
];

/** The city of each registration office (RTO). */
export const RTOS: Readonly<Record<string, string>> = {
  'DL01-DELHI NORTH': 'New Delhi',
  'KA01-BENGALURU': 'Bengaluru',
  'MH01-MUMBAI': 'Mumbai',
  'MH12-PUNE': 'Pune',
  'TN01-CHENNAI': 'Chennai',
};
