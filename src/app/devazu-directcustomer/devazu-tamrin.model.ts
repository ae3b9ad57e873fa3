/*
 * Gives a directly bought Devazu policy the same record shape as DevazuPolicyModel.
 */
import { DevazuPolicyModel } from '../health-insurance/devazu/devazu.model';

export type DevazuTamrinModel = DevazuPolicyModel;
