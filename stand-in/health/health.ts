/**
 * Sample quotes for the edition of VarelTopUp that banks sell. Its simulated back end is in the
 * folder `varel-topup`.
 */
export { product } from '../varel-topup/varel-topup';
export { samples } from './samples';

export const routes = {};
