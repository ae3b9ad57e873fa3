// npm run build: makes the production build and joins its small files, so that a first visit needs few requests.
// Options after `--` are passed to Angular's build.
import { execSync } from 'node:child_process';
import { appendFileSync, readdirSync, readFileSync, renameSync } from 'node:fs';
import { installPackages } from './setup.mjs';

installPackages();
const { joinFiles } = await import('./join.mjs');

const options = process.argv.slice(2).join(' ');
execSync(`ng build --stats-json ${options}`, { stdio: ['ignore', 'inherit', 'inherit'] });
await joinFiles();

// The licences of the packages have to be delivered with the code, including that of the icons.
const LICENCES = 'dist/ravodod/browser/3rdpartylicenses.txt';
const ICONS = '@phosphor-icons/core';
renameSync('dist/ravodod/3rdpartylicenses.txt', LICENCES);
const licence = readFileSync(`node_modules/${ICONS}/LICENSE`, 'utf8');
appendFileSync(LICENCES, `\nPackage: ${ICONS}\nLicense: "MIT"\n\n${licence}`);

// Fail if the build contains light-dark(). Safari before 17.5 doesn't know it and would drop the colour. The tests
// wouldn't notice, because they run in Chromium.
const BUILD = 'dist/ravodod/browser';
const lost = readdirSync(BUILD, { recursive: true })
  .filter((file) => /\.(css|js)$/.test(file))
  .filter((file) => /light-dark\([^)]/.test(readFileSync(`${BUILD}/${file}`, 'utf8')));
if (lost.length)
  throw new Error(
    `Safari before 17.5 doesn't know light-dark(). Set the colour in each theme instead. Found in: ${lost.join(', ')}`,
  );
