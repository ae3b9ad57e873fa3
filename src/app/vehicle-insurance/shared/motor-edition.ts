import { Placeholders } from '../../common/backend/request-body';
import { Product } from '../../common/product/product';
import { LiabilityPolicy, MotorRecord, Proposer, Vehicle } from './motor.model';

export interface MotorProduct extends Product<MotorRecord> {
  /**
   * The use of the vehicle that the insurer expects for liability cover. If this is set, the form doesn't ask for the
   * use.
   */
  liabilityUse?: string;
}

/** How two-wheelers and cars differ. */
export interface MotorEdition {
  product: MotorProduct;
  /** For use in a sentence: "two-wheeler" */
  vehicleNoun: string;
  base: 'TWINS_PATH' | 'CARINS_PATH';
  /** Paths of the product's operations, and of the operations for the insurer's review. */
  servicePath: string;
  referralPath: string;
  /** The service for PIN codes, regions and insurers' branches. */
  registryBase: 'PUBLIC_WEB_URL_PREFIX' | 'VIVOD_URL_PREFIX';
  /** The product's name at the services for makes and models. */
  subline: string;
  packageName: string;
  liabilityName: string;
  /** The back end's names for the sale of a new and of a registered vehicle. */
  newVehicleProduct: string;
  registeredVehicleProduct: string;
  /** The back end's name for damage and liability cover of a new vehicle. */
  newVehicleCover: 'Bundled' | 'Comprehensive';
  /** Fields that have another name at this back end. */
  fieldNames: { vehicleDetails: FieldNames<Vehicle>; proposerDetails: FieldNames<Proposer> };
  /** Additional fields of the vehicle that this back end needs. */
  extraVehicleFields(record: MotorRecord): object;
  vehiclePlaceholders: Placeholders<Vehicle>;
  /** Placeholders for the separate liability policy that own-damage cover requires. */
  liabilityPolicyPlaceholders: Placeholders<LiabilityPolicy>;
  /** Fields of this liability policy that the back end needs even if they are empty. */
  emptyLiabilityPolicy?: Partial<LiabilityPolicy>;
  /** Set if switching an add-on on or off clears the answer whether the previous policy had this add-on. */
  resetsPreviousPolicyAnswer?: true;
  /** Set if the insurer reviews a quote again that was corrected after its submission. */
  reviewsCorrections?: true;
  /** Set if drafts can be saved without a price. */
  savesQuotesWithoutPrice?: true;
  /** Set if the user can correct the body type that the model has. */
  canChangeBody?: true;
  /** Set if the number of the pollution certificate is optional. */
  isCertificateNumberOptional?: true;
  /** Set if the policy's start is sent without a time. */
  omitsStartTime?: true;
  /** Applies the details of a cancelled policy to a new quote for the same vehicle. */
  applyCancelledPolicy?(record: MotorRecord, cancelledPolicy: object): void;
  /** Returns what the user has to correct before a price can be requested. */
  priceProblem?(record: MotorRecord): string;
}

type FieldNames<T> = Partial<Record<keyof T | 'isTwoWheelerFinancedValue', string>>;
