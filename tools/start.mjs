// npm start: runs the app and the stand-in back end on free ports. Ctrl-C ends both.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { installPackages } from './setup.mjs';

installPackages();
const { tsImport } = await import('tsx/esm/api');
const { ENTRIES, SIGN_INS } = await tsImport('../stand-in/sign-ins.ts', import.meta.url);

const port = await claimPort();
const free = await listenAt(0);
const { port: standIn } = free.address();
await new Promise((done) => free.close(done));
// The app and the stand-in restart when their files change. The stand-in also imports files of the app, but must not
// restart when these change, because it would forget its quotes.
const watch = ['watch', '--clear-screen=false', '--exclude', 'src/**', 'stand-in/server.ts'];
run(['node_modules/tsx/dist/cli.mjs', ...watch], { PORT: standIn });
run(['node_modules/@angular/cli/bin/ng.js', 'serve', '--host', '127.0.0.1', '--port', port], {
  STAND_IN: `http://127.0.0.1:${standIn}`,
  NG_FORCE_TTY: 'false', // Angular's command line asks questions in a terminal
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(0));
const npm = process.ppid; // sends no signal when it is killed
setInterval(() => process.ppid === npm || process.exit(0), 1000);

const address = `http://127.0.0.1:${port}`;
while (!(await fetch(address).catch(() => false)))
  await new Promise((done) => setTimeout(done, 300));
console.log(`\nRavodod is running at ${address}\n\nSign-ins, with their passwords`);
for (const { userName, password, what } of SIGN_INS) {
  console.log(`  ${userName.padEnd(12)}${password.padEnd(12)}${what}`);
}

console.log('\nAddresses that need no sign-in');
for (const { path, what } of ENTRIES) console.log(`  ${address}${path}  ${what}`);

function run(command, settings) {
  const env = { ...process.env, ...settings };
  const child = spawn(process.execPath, command, { env, stdio: ['ignore', 'inherit', 'inherit'] });
  child.on('exit', (code) => process.exit(code ?? 1));
  process.on('exit', () => child.kill());
}

/**
 * Returns a free port for the app, and keeps the next port open to show other checkouts that it is taken. The app
 * itself listens only after its first build.
 */
async function claimPort() {
  for (let port = 4200; ; port += 2) {
    const claim = await listenAt(port + 1);
    const found = claim && (await listenAt(port));
    if (found) {
      await new Promise((done) => found.close(done));
      return port;
    }
    claim?.close();
  }
}

async function listenAt(port) {
  const server = createServer().listen(port, '127.0.0.1');
  try {
    await once(server, 'listening');
    return server;
  } catch {
    return undefined;
  }
}
