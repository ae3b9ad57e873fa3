/*
 * Puts the landing page at the empty path, followed by the Devazu screens built for DEVAZU_TAMRIN
 * and the customers' edition.
 */
import { Routes } from '@angular/router';
import { createDevazuRoutes } from '../health-insurance/devazu/devazu.routes';
import { CUSTOMERS_EDITION } from './customers-edition';
import { DEVAZU_TAMRIN } from './devazu-tamrin.product';

export default [
  {
    path: '',
    pathMatch: 'full',
    title: DEVAZU_TAMRIN.name,
    loadComponent: () => import('./landing.component'),
  },
  ...createDevazuRoutes(DEVAZU_TAMRIN, CUSTOMERS_EDITION),
] satisfies Routes;
