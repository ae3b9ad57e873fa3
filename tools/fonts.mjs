// npm run fonts: reduces the fonts to the characters that the app shows.
import { readFileSync, writeFileSync } from 'node:fs';
import subsetFont from 'subset-font';

const ASCII = String.fromCharCode(...Array(0x7f).keys()).slice(0x20);
const ANEK = '@fontsource-variable/anek-latin/files/anek-latin';
const TEXT = {
  variationAxes: { wght: { min: 400, max: 700 } },
  keepFeatures: ['kern', 'liga', 'tnum'],
};
const FONTS = {
  'anek-latin': [`${ANEK}-latin-wght-normal`, `${ASCII}\u00a0–—‘’“”•…−×·©°é`, TEXT],
  'anek-rupee': [`${ANEK}-latin-ext-wght-normal`, '₹', TEXT],
  // The font for codes that users copy, because 0 and O, or l and I, look different in it.
  'atkinson-codes': [
    '@fontsource/atkinson-hyperlegible/files/atkinson-hyperlegible-latin-400-normal',
    ASCII.replace(/\W|_/g, ''),
  ],
};

for (const [name, [source, letters, options]] of Object.entries(FONTS)) {
  const whole = readFileSync(`node_modules/${source}.woff2`);
  const font = await subsetFont(whole, letters, { targetFormat: 'woff2', ...options });
  writeFileSync(`public/fonts/${name}.woff2`, font);
  console.log(name, font.length);
}
