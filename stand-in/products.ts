/** The simulated back ends of all products. */
export * as Brevola from './brevola/brevola';
export * as Car from './motor/car';
export * as Devazu from './devazu/devazu';
export * as Devudud from './devudud/devudud';
export * as Domvela from './domvela/domvela';
export * as Health from './health/health';
export * as Hemavara from './hemavara/hemavara';
export * as Kinfold from './kinfold/kinfold';
export * as Nirvasa from './nirvasa/nirvasa';
export * as Olvane from './olvane/olvane';
export * as Repayo from './repayo/repayo';
export * as Sampara from './sampara/sampara';
export * as Tessel from './tessel/tessel';
export * as TwoWheeler from './motor/two-wheeler';
export * as Travora from './travora/travora';
export * as VarelTopUp from './varel-topup/varel-topup';
