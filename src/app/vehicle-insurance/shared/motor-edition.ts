import { Placeholders } from '../../common/backend/request-body';
import { Product } from '../../common/product/product';
import { LiabilityPolicy, MotorRecord, Proposer, Vehicle } from './motor.model';

export interface MotorProduct extends Product<MotorRecord> {
  /**
   * The vehicle's use in requests for liability cover, for example "Official". If this is set, the form asks for the
   * use only with other types of cover.
   */
  liabilityUse?: string;
}

/** Settings in which the sales of two-wheelers and cars differ. */
export interface MotorEdition {
  product: MotorProduct;
  /** For example "two-wheeler". */
  vehicleNoun: string;
  baseAddressKey: 'TWINS_PATH' | 'CARINS_PATH';
  /** The path of the back end's operations for quotes. Those for the insurer's review are at `referralPath`. */
  servicePath: string;
  referralPath: string;
  /** The base address of the service that looks up PIN codes, RTOs and insurers' branches. */
  placesServiceBase: 'PUBLIC_WEB_URL_PREFIX' | 'VIVOD_URL_PREFIX';
  /** The kind of vehicle, as the services for makes and models call it. */
  subline: string;
  packageProductName: string;
  liabilityProductName: string;
  newVehicleProduct: string;
  registeredVehicleProduct: string;
  /** The back end's name for the cover of a new vehicle that includes both damage and liability. */
  newVehicleCoverType: 'Bundled' | 'Comprehensive';
  /** The back end's names for fields that have another name in the record. */
  backEndFieldNames: { vehicleDetails: FieldNames<Vehicle>; proposerDetails: FieldNames<Proposer> };
  /** Returns vehicle fields that only this product's back end needs. */
  getExtraVehicleFields(record: MotorRecord): object;
  vehiclePlaceholders: Placeholders<Vehicle>;
  /** Texts that are sent for missing details of the separate liability policy, which "Damage only" requires. */
  liabilityPolicyPlaceholders: Placeholders<LiabilityPolicy>;
  /** Fields of the separate liability policy that must be sent even if they are empty. */
  emptyLiabilityPolicy?: Partial<LiabilityPolicy>;
  /** Whether switching an add-on on or off clears the answer to "Was it in the previous policy?". */
  resetsPreviousAddOnAnswer?: true;
  /** Whether the insurer reviews a quote again if it is corrected after its submission. */
  reviewsCorrections?: true;
  savesQuotesWithoutPrice?: true;
  /** Whether the user can change the body type that the insurer lists for the model. */
  canChangeBodyType?: true;
  isCertificateNumberOptional?: true;
  omitsStartTime?: true;
  applyCancelledPolicy?(record: MotorRecord, cancelledPolicy: object): void;
  /** Returns what the user has to correct before a price can be requested. */
  getPriceErrorText?(record: MotorRecord): string;
}

type FieldNames<T> = Partial<Record<keyof T | 'isTwoWheelerFinancedValue', string>>;
