/** VarelTopUp as banks sell it, on the same back end: what they may have stands in varel-topup/banks.ts. */
export { product } from '../varel-topup/varel-topup';
export { samples } from './samples';

export const routes = {};
