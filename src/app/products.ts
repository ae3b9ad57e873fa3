// All products, a line each: the customer's consent and the KYC check find theirs here.
export { DEVAZU_TAMRIN } from './devazu-directcustomer/devazu-tamrin.model';
export { DEVAZU } from './health-insurance/devazu/devazu.model';
export { KINFOLD } from './health-insurance/kinfold/kinfold.model';
export { NIRVASA } from './health-insurance/nirvasa/nirvasa.model';
export { THP } from './health-insurance/thp/thp.model';
export { VAREL_TOPUP } from './health-insurance/varel-topup/varel-topup.model';
export { HEALTH } from './health/health.model';
export { DOMVELA } from './home-insurance/domvela/domvela.model';
export { HEMAVARA } from './home-insurance/hemavara/hemavara.model';
export { OLVANE } from './olvane/olvane.model';
export { SAMPARA } from './personalaccident-insurance/sampara/sampara.model';
export { REPAYO } from './repayo/repayo.model';
export { BREVOLA } from './sarvik/brevola.model';
export { DEVUDUD } from './travel-insurance/devudud/devudud.model';
export { TRAVORA } from './travel-insurance/travora/travora.model';
export { CAR } from './vehicle-insurance/car-insurance/car-insurance.model';
export { TWO_WHEELER } from './vehicle-insurance/two-wheeler-insurance/two-wheeler-insurance.model';
