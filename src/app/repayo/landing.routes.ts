import { landingRoute } from '../personalaccident-insurance/shared/accident.routes';
import { REPAYO_SALE_SETTINGS } from './repayo-sale';

/** The first page alone, for where a partner's people come in. */
export default [landingRoute(REPAYO_SALE_SETTINGS)];
