/** The insurer's own codes for motor policies. */
export const MOTOR_POS_CODE = 'MHCI71371';
export const INSURER_PAN = 'RAZUR4821I';
export const INSURER_GSTIN = '33VEZOZ4821O1VI';
/** Under these the companies that inspect vehicles are listed. */
export const INSPECTORS_OF = { branchCode: 'X0', agentCode: 'UI143543', oaCode: 'CK677698' };
