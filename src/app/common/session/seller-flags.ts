import { environment } from '../../../environments/environment';

/** What the user may sell, and for which partner. The initial values apply until the user signs in. */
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
  /** Whether the home screen offers to upload registration certificates and driving licences. */
  enableRCupload = false;

  /** Whether the user may sell the editions of Devazu and Hemavara for partner banks. */
  enableDevazuandhmv = false;
  enableruvivoProducts = false;
  enableostrelProducts = false;
  enablerozuvuPolicy = false;
  enableZOZEZAProducts = false;
  enableCallcenterProducts = false;
  enableTamrinTopUp = false;
  /** Whether customers can buy Devazu themselves, without a seller. */
  enabledevazuD2C = false;
  enableThp = false;

  /** Whether the user can share a quote as a document. Other users can only send a link to it. */
  isothervisible = environment.isothervisible;
  enableGstNameValidation = environment.enableGstNameValidation;
}
