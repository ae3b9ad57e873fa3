/** VarelTopUp as banks sell it. It has the same back end, and varel-topup/banks.ts has the banks' limits. */
export { product } from '../varel-topup/varel-topup';
export { samples } from './samples';

export const routes = {};
