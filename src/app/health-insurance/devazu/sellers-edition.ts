import { stampSeller } from './devazu-premium-form/first-price.rules';
import { linkedPremium } from './devazu-premium/premium.rules';
import { DEVAZU_HEALTH } from './devazu-questions';
import { newDevazuInsured } from './devazu.model';
import { Edition } from './edition';

/** Devazu as agents and banks sell it. */
export const SELLERS_EDITION: Edition = {
  health: DEVAZU_HEALTH,
  stampSeller,
  newMember: newDevazuInsured,
  sellsTopUp: true,
  linkedPremium,
  resumesAtStart: true,
};
