// npm run build: the production build. Its small files are joined, so that a first visit makes few requests.
// What stands after `--` goes to Angular's build.
import { execSync } from 'node:child_process';
import { appendFileSync, readdirSync, readFileSync, renameSync } from 'node:fs';
import { installPackages } from './setup.mjs';

installPackages();
const { joinFiles } = await import('./join.mjs');

const options = process.argv.slice(2).join(' ');
execSync(`ng build --stats-json ${options}`, { stdio: ['ignore', 'inherit', 'inherit'] });
await joinFiles();

// Whoever gets the code gets its licences, and that of the icons, which are drawn into it.
const LICENCES = 'dist/ravodod/browser/3rdpartylicenses.txt';
const ICONS = '@phosphor-icons/core';
renameSync('dist/ravodod/3rdpartylicenses.txt', LICENCES);
const licence = readFileSync(`node_modules/${ICONS}/LICENSE`, 'utf8');
appendFileSync(LICENCES, `\nPackage: ${ICONS}\nLicense: "MIT"\n\n${licence}`);

// Safari has it since 17.5 only. An older one would lose that colour, and no other browser would show it.
const BUILD = 'dist/ravodod/browser';
const lost = readdirSync(BUILD, { recursive: true })
  .filter((file) => /\.(css|js)$/.test(file))
  .filter((file) => /light-dark\([^)]/.test(readFileSync(`${BUILD}/${file}`, 'utf8')));
if (lost.length) throw new Error(`Give each theme its colour without light-dark(): ${lost}`);
