import { environment } from '../../../environments/environment';

/** What a seller may sell, and in whose name. The values are those before anybody has signed in. */
export class SellerFlags {
  enableHealthPolicy = false;
  enableHealthSearch = false;
  enableHomeSearch = false;
  enableIssueHomePolicy = false;
  enableTravelPolicy = false;
  enableTravelSearch = false;
  enableCovidPolicy = false;
  enableCovidSearch = false;
  enableCarPolicy = false;
  enableCarSearch = false;
  enableTwoWheelerPolicy = false;
  enableTwoWheelerSearch = false;
  enableVarelTopUp = false;
  /** Collects registration certificates and driving licences. Home finds out who does. */
  enableRCupload = false;

  /** The partner-bank editions of Devazu and Hemavara. */
  enableDevazuandhmv = false;
  enableruvivoProducts = false;
  enableostrelProducts = false;
  enablerozuvuPolicy = false;
  enableZOZEZAProducts = false;
  enableCallcenterProducts = false;
  enableTamrinTopUp = false;
  /** Devazu sold to customers directly. */
  enabledevazuD2C = false;
  enableThp = false;

  /** Whether a price can be shared before there is a proposal. */
  isothervisible = environment.isothervisible;
  enableGstNameValidation = environment.enableGstNameValidation;
}
