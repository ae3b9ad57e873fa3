import { CHAT } from './chat';
import { serve } from './core';
import { LOOK_UPS } from './look-ups';
import { SIGN_IN } from './sign-in';
import { TEST_CALLS } from './test-calls';

const ROUTES = { ...SIGN_IN, ...LOOK_UPS, ...CHAT, ...TEST_CALLS };

export const { server, url } = await serve(ROUTES, Number(process.env['PORT'] ?? 0));
console.log(`Stand-in back end on ${url}`);
