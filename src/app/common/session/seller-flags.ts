import { environment } from '../../../environments/environment';

/** What a seller may sell, and for which partner. The initial values apply before the sign-in. */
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
  /** Whether the user uploads registration certificates and driving licences. `SignInService.getHomeFlags` sets it. */
  enableRCupload = false;

  /** The partner-bank editions of Devazu and Hemavara. */
  enableDevazuandhmv = false;
  enableruvivoProducts = false;
  enableostrelProducts = false;
  enablerozuvuPolicy = false;
  enableZOZEZAProducts = false;
  enableCallcenterProducts = false;
  enableTamrinTopUp = false;
  /** Devazu, sold directly to customers. */
  enabledevazuD2C = false;
  enableThp = false;

  /** Whether a price can be shared before there is a proposal. */
  isothervisible = environment.isothervisible;
  enableGstNameValidation = environment.enableGstNameValidation;
}
