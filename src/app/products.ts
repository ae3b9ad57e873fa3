// The consent page and the KYC check find the product of a sale in this list.
export { DEVAZU_TAMRIN } from './devazu-directcustomer/devazu-tamrin.product';
export { DEVAZU } from './health-insurance/devazu/devazu.product';
export { KINFOLD } from './health-insurance/kinfold/kinfold.product';
export { NIRVASA } from './health-insurance/nirvasa/nirvasa.product';
export { THP } from './health-insurance/thp/thp.product';
export { VAREL_TOPUP } from './health-insurance/varel-topup/varel-topup.product';
export { BANKS_TOP_UP } from './health/health.product';
export { DOMVELA } from './home-insurance/domvela/domvela.product';
export { HEMAVARA } from './home-insurance/hemavara/hemavara.product';
export { OLVANE } from './olvane/olvane.product';
export { SAMPARA } from './personalaccident-insurance/sampara/sampara.product';
export { REPAYO } from './repayo/repayo.product';
export { BREVOLA } from './sarvik/brevola.product';
export { DEVUDUD } from './travel-insurance/devudud/devudud.product';
export { TRAVORA } from './travel-insurance/travora/travora.product';
export { CAR } from './vehicle-insurance/car-insurance/car-insurance.product';
export { TWO_WHEELER } from './vehicle-insurance/two-wheeler-insurance/two-wheeler-insurance.product';
