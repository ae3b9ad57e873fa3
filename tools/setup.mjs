import { execFileSync, execSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

// Use the time zone of the test browser, so that Node and the browser have the same date.
process.env.TZ = 'Asia/Kolkata';

/** Installs missing packages of package-lock.json. This file must not import any package, because none may be installed yet. */
export function installPackages() {
  const packages = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const installed = 'node_modules/.package-lock.json';
  const present = existsSync(installed) ? packages(installed) : {};
  const wanted = Object.entries(packages('package-lock.json'));
  const missing = wanted.some(
    ([path, { version, optional }]) => path && !optional && present[path]?.version !== version,
  );
  if (!missing) return;
  console.log('Installing packages');
  execSync('npm ci --no-audit --no-fund', { stdio: ['ignore', 'inherit', 'inherit'] });
}

/** Returns the path of Chromium: from CHROMIUM or PATH. If there is none, installs Debian's package. */
export function findChromium() {
  return process.env.CHROMIUM ?? onPath() ?? installChromium();
}

function onPath() {
  const names = [
    'chromium-headless-shell', // runs the tests in half the time
    'chromium',
    'chromium-browser',
    'google-chrome',
    'google-chrome-stable',
  ];
  const folders = process.env.PATH.split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(canRun);
}

function canRun(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function installChromium() {
  console.log('Installing Chromium');
  const apt = (...args) => {
    const wait = ['-o', 'DPkg::Lock::Timeout=300']; // another process may be installing packages
    const command = ['env', 'DEBIAN_FRONTEND=noninteractive', 'apt-get', '-y', ...wait, ...args];
    if (process.getuid() !== 0) command.unshift('sudo', '-n');
    execFileSync(command[0], command.slice(1), { stdio: ['ignore', 'ignore', 'inherit'] });
  };
  try {
    apt('update');
    apt('install', '--no-install-recommends', 'chromium-headless-shell');
  } catch (problem) {
    console.error(problem.message);
  }
  const path = onPath();
  if (path) return path;
  throw new Error(
    'The browser tests need Chromium or Chrome, and installing Chromium failed. ' +
      'Install one of them, or set CHROMIUM to its path.',
  );
}
