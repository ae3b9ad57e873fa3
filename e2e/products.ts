/*
 * Turns the app's product definitions into products for the tests with `sold`, which takes a name,
 * the definition and sometimes a services address. Each export also becomes a test group in
 * `paid.spec.ts`, so a new one is tested there without further code. A name may occur twice with
 * different definitions, as 'Devazu' and 'Sampara' do.
 */
import * as app from '../src/app/products';
import * as individual from '../src/app/personalaccident-insurance/individual-pa/individual-pa.product';
import { sold } from './support/sale';

// Products for the tests. Each has its name in stand-in/products.ts and its definition in the app.
export const BREVOLA = sold('Brevola', app.BREVOLA);
/**
 * The third argument gives the services address explicitly; products without it leave the address
 * to `sold`.
 */
export const CAR = sold('Car', app.CAR, '/api/backend/privatecarnew/Services');
export const DEVAZU = sold('Devazu', app.DEVAZU);
export const DEVAZU_TAMRIN = sold('Devazu', app.DEVAZU_TAMRIN);
export const DEVUDUD = sold('Devudud', app.DEVUDUD);
export const DOMVELA = sold('Domvela', app.DOMVELA);
export const HEALTH = sold('Health', app.BANKS_TOP_UP);
export const HEMAVARA = sold('Hemavara', app.HEMAVARA);
export const INDIVIDUAL_PA = sold('Sampara', individual.INDIVIDUAL_PA);
export const KINFOLD = sold('Kinfold', app.KINFOLD);
export const NIRVASA = sold('Nirvasa', app.NIRVASA);
export const OLVANE = sold('Olvane', app.OLVANE, '/api/olvane/Services');
export const REPAYO = sold('Repayo', app.REPAYO);
export const SAMPARA = sold('Sampara', app.SAMPARA);
export const THP = sold('Tessel', app.THP);
export const TRAVORA = sold('Travora', app.TRAVORA);
export const TWO_WHEELER = sold('TwoWheeler', app.TWO_WHEELER);
export const VAREL_TOPUP = sold('VarelTopUp', app.VAREL_TOPUP);
