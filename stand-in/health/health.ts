/**
 * Sample quotes for VarelTopUp as banks sell it. The routes are those of VarelTopUp, and
 * varel-topup/banks.ts has the limits of each bank.
 */
export { product } from '../varel-topup/varel-topup';
export { samples } from './samples';

export const routes = {};
