/*
 * Checks the step number and the way back for screens of two sample products, which have only the
 * root and steps that the function reads.
 */
import { getStepPosition } from './screen-addresses';

const HEALTH = {
  root: '/health',
  steps: {
    Family: ['family'],
    Plan: ['plan'],
    Health: ['questions', 'illnesses'],
    Proposer: ['proposer'],
  },
};
/**
 * The empty path is the first screen, so its address is the bare root.
 */
const HOME = { root: '/home', steps: { Home: ['', 'building', 'contents'], Plan: ['plan'] } };

// A skipped screen still counts while it is open, so skipped "illnesses" is step 3 and leads back
// to "questions". Addresses outside the steps give 0 and "/".
it.each([
  [HEALTH, '/health/family?status=new', [], 1, '/'],
  [HEALTH, '/health/plan', [], 2, '/health/family'],
  [HEALTH, '/health/illnesses', ['illnesses'], 3, '/health/questions'],
  [HEALTH, '/health/proposer', ['illnesses'], 4, '/health/questions'],
  [HEALTH, '/health/proposer', [], 4, '/health/illnesses'],
  [HEALTH, '/health/thank-you', [], 0, '/'],
  [HEALTH, '/health', [], 0, '/'],
  [HOME, '/home?status=new', [], 1, '/'],
  [HOME, '/home/contents', [], 1, '/home/building'],
  [HOME, '/home/contents', ['building'], 1, '/home'],
  [HOME, '/home/plan', ['contents'], 2, '/home/building'],
  [HOME, '/otp', [], 0, '/'],
])('%j: %s without %j is step %i, back to %s', (product, address, skipped, step, back) => {
  expect(getStepPosition(product, address, skipped)).toMatchObject({
    stepNumber: step,
    backAddress: back,
  });
});
