// npm run icons: writes icons.svg with the icons listed in icon-names.ts, from https://phosphoricons.com. The prefix "p-"
// stands for the two-tone icons of products.
import { readFileSync, writeFileSync } from 'node:fs';

const LOOK = 'src/app/common/look';
const names = readFileSync(`${LOOK}/icon-names.ts`, 'utf8').matchAll(/\| '(.+)'/g);

const symbols = [...names].map(([, name]) => {
  const duotone = name.startsWith('p-');
  const cut = duotone ? 'duotone' : name.endsWith('-fill') ? 'fill' : 'regular';
  const file = duotone ? `${name.slice(2)}-duotone` : name;
  return readFileSync(`node_modules/@phosphor-icons/core/assets/${cut}/${file}.svg`, 'utf8')
    .trim()
    .replace(/^<svg.*?>/, `<symbol id="${name}" viewBox="0 0 256 256">`)
    .replace('</svg>', '</symbol>');
});
const lines = ['<svg xmlns="http://www.w3.org/2000/svg">', ...symbols, '</svg>', ''];
writeFileSync(`${LOOK}/icons.svg`, lines.join('\n'));
