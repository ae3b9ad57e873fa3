// npm test: every check in turn. The last line counts the tests; a step that fails counts as one.
import { spawn } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { findChromium, installPackages } from './setup.mjs';

const REPORTS = 'dist/reports';
const total = { passed: 0, failed: 0 };

async function step(name, work, report) {
  console.log(`\n=== ${name}`);
  const start = Date.now();
  const worked = await attempt(work);
  const { passed, failed } = report ? count(`${REPORTS}/${report}`) : { passed: 0, failed: 0 };
  const sound = worked && !failed && (passed || !report);
  total.passed += passed;
  total.failed += sound ? 0 : failed || 1;
  const counts = report ? `: ${passed} passed, ${failed} failed` : '';
  const seconds = Math.round((Date.now() - start) / 1000);
  console.log(`=== ${name} ${sound ? 'OK' : 'FAILED'}${counts} (${seconds} s)`);
}

async function attempt(work) {
  try {
    await work();
    return true;
  } catch (problem) {
    console.error(problem.message);
    return false;
  }
}

/** Runs a program of node_modules, which can't stop to ask anything. */
const run = (command) => () =>
  new Promise((resolve, reject) => {
    const program = spawn(command, { shell: true, stdio: ['ignore', 'inherit', 'inherit'] });
    program.once('exit', (code) =>
      code === 0 ? resolve() : reject(new Error(`Failed: ${command}`)),
    );
  });

/** Adds up the suites of a JUnit report. */
function count(report) {
  const text = existsSync(report) ? readFileSync(report, 'utf8') : '';
  const suites = text.match(/<testsuite .*?>/g) ?? [];
  const sum = (name) =>
    suites.reduce((all, suite) => all + Number(suite.match(` ${name}="(\\d+)"`)?.[1] ?? 0), 0);
  const failed = sum('failures') + sum('errors');
  return { passed: sum('tests') - sum('skipped') - failed, failed };
}

rmSync(REPORTS, { recursive: true, force: true });
await step('Packages', installPackages);
await step('Types', run('ngc -p tsconfig.app.json --noEmit && tsc -p tsconfig.node.json'));
await step('Lint', run('eslint . --max-warnings 0'));
await step('Format', run('prettier --check .'));
await step('Unit tests', run('ng test'), 'unit.xml');
await step(
  'Stand-in tests',
  run(
    `vitest run --dir stand-in --reporter default --reporter junit --outputFile ${REPORTS}/stand-in.xml`,
  ),
  'stand-in.xml',
);
await step('Production build', run('ng build'));
await step('Chromium', findChromium);
await step('First load', run('node tools/first-load.mjs'));
await step('Browser tests', run('playwright test'), 'browser.xml');

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;
