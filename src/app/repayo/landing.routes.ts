import { createLandingRoute } from '../personalaccident-insurance/shared/accident.routes';
import { REPAYO_SALE_SETTINGS } from './repayo-sale';

/** The landing page at the address where users from the partner bank Rozuvu enter the app. */
export default [createLandingRoute(REPAYO_SALE_SETTINGS)];
