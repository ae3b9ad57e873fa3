/*
 * Tests the upload of vehicle papers, which depends on the selected environment. Without an
 * address for the service, the page must lead back to the home screen; with one, an agency finds a
 * paid car quote and uploads a licence for it.
 */
import { CloudBlock, environment } from '../src/environments/environment';
import { expectAccessible, openTile, signIn } from './support/page';
import { message } from './support/sale';
import { expect, test } from './support/test';

/**
 * `Partial` allows for environments that don't define this prefix.
 */
const { RC_BACKEND_URL_PREFIX }: Partial<CloudBlock> = environment[environment.selectedEnv];

test('the home screen opens if there is no service for vehicle papers', async ({ page }) => {
  // The two tests have opposite conditions, so exactly one of them runs in an environment.
  test.skip(!!RC_BACKEND_URL_PREFIX);
  await signIn(page, 'papers');
  await expect(page.getByRole('heading', { name: /^Good/ })).toBeVisible();
  await page.goto('/rcdetails');
  await expect(page).toHaveURL('/');
});

test('an agency uploads vehicle papers', async ({ page, standIn }) => {
  test.skip(!RC_BACKEND_URL_PREFIX);
  const { quoteId } = await standIn.quote({ product: 'Car', state: 'paid' });
  const roles = '/api/portal/vivodservices/getModuleDetails';
  await standIn.fail({ path: roles, how: 'empty' }); // an agency needs no roles
  await signIn(page, 'papers');
  await openTile(page, 'Vehicle papers Certificates and licences');
  const vehicle = page.getByRole('group').filter({ hasText: quoteId });
  await expect(vehicle).toContainText('Arvind Mehta');
  await expectAccessible(page);

  await standIn.fail({ path: '/api/rc/rcUpload', how: 'status 500' });
  const licence = vehicle.getByLabel('Driving licence', { exact: true });
  const file = { name: 'scan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await licence.setInputFiles(file);
  await expect(message(page)).toContainText('has a problem');
  // After the failed attempt, two uploads follow in the same field. The second replaces the first,
  // and after the reload only this paper is on file.
  for (const name of ['wrong.pdf', 'scan.pdf']) {
    await licence.setInputFiles({ ...file, name });
    await expect(vehicle).toContainText(`Driving licence${name}`);
  }
  await page.reload();
  await expect(vehicle).toContainText('Driving licenceOn file');
  await expect(vehicle).not.toContainText('Registration certificateOn file');
});
