/**
 * Samples of VarelTopUp as banks sell it. VarelTopUp has the routes, and varel-topup/banks.ts has
 * the limits of each bank.
 */
export { product } from '../varel-topup/varel-topup';
export { samples } from './samples';

export const routes = {};
