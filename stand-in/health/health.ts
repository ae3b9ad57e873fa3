/**
 * Sample quotes for VarelTopUp as banks sell it. The simulated back end for them is in the folder
 * `varel-topup`, with the limits of each bank in banks.ts.
 */
export { product } from '../varel-topup/varel-topup';
export { samples } from './samples';

export const routes = {};
