/*
 * Shows simple pages with a link back to the home screen. The commercial page chooses its text by
 * whether the query has a `ctoken` that isn't empty.
 */
import { Routes } from '../core';
import { page } from './page';

const BACK = '<p><a href="/">Back to Ravodod</a></p>';

/** Pages of other systems that the home screen links to. */
export const PORTAL_PAGES: Routes = {
  'GET /api/pages/policy/health/*': () =>
    page('Agent portal', `<p>Policies of this kind are issued and found here.</p>${BACK}`),

  'GET /api/pages/commercial': ({ query }) =>
    query['ctoken']
      ? page('Commercial lines', `<p>You are signed in to the portal for businesses.</p>${BACK}`)
      : page('Commercial lines', `<p>Open this portal from the home screen.</p>${BACK}`),
};
