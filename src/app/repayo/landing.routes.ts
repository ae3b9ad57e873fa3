import { createLandingRoute } from '../personalaccident-insurance/shared/accident.routes';
import { REPAYO_SALE_SETTINGS } from './repayo-sale';

/** Only the landing page, for users who come from the partner bank Rozuvu. */
export default [createLandingRoute(REPAYO_SALE_SETTINGS)];
