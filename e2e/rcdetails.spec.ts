import { expectAccessible, openTile, signIn } from './support/page';
import { message } from './support/sale';
import { expect, test } from './support/test';

test('an agency adds the papers of vehicles', async ({ page, standIn }) => {
  const { quoteId } = await standIn.quote({ product: 'Car', state: 'paid' });
  await signIn(page, 'papers');
  await openTile(page, 'Vehicle papers Certificates and licences');
  const vehicle = page.getByRole('group').filter({ hasText: quoteId });
  await expect(vehicle).toContainText('Arvind Mehta');
  await expectAccessible(page);

  await standIn.fail({ path: '/api/rc/rcUpload', how: 'status 500' });
  const licence = vehicle.getByLabel('Driving licence', { exact: true });
  const file = { name: 'scan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await licence.setInputFiles(file);
  await expect(message(page)).toContainText('has a fault');
  for (const name of ['wrong.pdf', 'scan.pdf']) {
    await licence.setInputFiles({ ...file, name });
    await expect(vehicle).toContainText(`Driving licence${name}`);
  }
  await page.reload();
  await expect(vehicle).toContainText('Driving licenceOn file');
  await expect(vehicle).not.toContainText('Registration certificateOn file');
});
