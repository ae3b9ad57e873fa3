// npm run fonts: cuts the fonts of the app to the letters that it shows.
import { readFileSync, writeFileSync } from 'node:fs';
import subsetFont from 'subset-font';

const ASCII = String.fromCharCode(...Array(0x7f).keys()).slice(0x20);
const LETTERS = { latin: `${ASCII}\u00a0–—‘’“”•…−×·©°é`, 'latin-ext': '₹' };
const FILES = { latin: 'anek-latin', 'latin-ext': 'anek-rupee' };

for (const [part, letters] of Object.entries(LETTERS)) {
  const source = `node_modules/@fontsource-variable/anek-latin/files/anek-latin-${part}-wght-normal.woff2`;
  const font = await subsetFont(readFileSync(source), letters, {
    targetFormat: 'woff2',
    variationAxes: { wght: { min: 400, max: 700 } },
    keepFeatures: ['kern', 'liga', 'tnum'],
  });
  writeFileSync(`public/fonts/${FILES[part]}.woff2`, font);
  console.log(FILES[part], font.length);
}
