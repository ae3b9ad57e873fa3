import { Placeholders } from '../../common/backend/request-body';
import { Product } from '../../common/product/product';
import { LiabilityPolicy, MotorRecord, Proposer, Vehicle } from './motor.model';

export interface MotorProduct extends Product<MotorRecord> {
  /** What the insurer calls the use of a vehicle with liability alone. Nobody chooses one then. */
  liabilityUse?: string;
}

/** What two-wheelers and cars have otherwise. */
export interface MotorEdition {
  product: MotorProduct;
  /** In a sentence: "two-wheeler" */
  vehicleNoun: string;
  base: 'TWINS_PATH' | 'CARINS_PATH';
  /** Where its calls are, and those about referrals. */
  servicePath: string;
  referralPath: string;
  /** Who tells of PIN codes, regions and the branches of insurers. */
  registryBase: 'PUBLIC_WEB_URL_PREFIX' | 'VIVOD_URL_PREFIX';
  /** As the services for makes and models know it. */
  subline: string;
  packageName: string;
  liabilityName: string;
  /** As the back end calls the sale of a new and of a registered vehicle. */
  newVehicleProduct: string;
  registeredVehicleProduct: string;
  /** And what it calls damage and liability together, for a new one */
  newVehicleCover: 'Bundled' | 'Comprehensive';
  /** Fields that the back end calls otherwise. */
  fieldNames: { vehicleDetails: FieldNames<Vehicle>; proposerDetails: FieldNames<Proposer> };
  /** What it wants to hear of a vehicle besides. */
  extraVehicleFields(record: MotorRecord): object;
  vehiclePlaceholders: Placeholders<Vehicle>;
  /** For the liability policy beside which own damage alone is insured. */
  liabilityPolicyPlaceholders: Placeholders<LiabilityPolicy>;
  /** What it wants to hear of that policy also while it is empty. */
  emptyLiabilityPolicy?: Partial<LiabilityPolicy>;
  /** Whether the last policy had an add-on is forgotten when that is switched off or on. */
  resetsPreviousPolicyAnswer?: true;
  /** The insurer looks anew at what was corrected since it was handed over. */
  reviewsCorrections?: true;
  /** A draft may be saved without a price. */
  savesQuotesWithoutPrice?: true;
  /** The body of a vehicle can be another one than its model says. */
  canChangeBody?: true;
  /** Nobody has to tell the number of the pollution certificate. */
  isCertificateNumberOptional?: true;
  /** The start of the policy has no time. */
  omitsStartTime?: true;
  /** Puts what is known from a cancelled policy into the quote that follows it. */
  applyCancelledPolicy?(record: MotorRecord, cancelledPolicy: object): void;
  /** What stands against the price. */
  priceProblem?(record: MotorRecord): string;
}

type FieldNames<T> = Partial<Record<keyof T | 'isTwoWheelerFinancedValue', string>>;
