// npm test: runs all checks. The last line counts the tests; a failed step without tests counts as one.
import { execSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { findChromium, installPackages } from './setup.mjs';

const REPORTS = 'dist/reports';
const JUNIT = '--reporter default --reporter junit --outputFile';
const total = { passed: 0, failed: 0 };

// Reports of an earlier run go too, so a command that dies before it writes its report can't be
// counted by old results.
rmSync('dist', { recursive: true, force: true });

step('Packages', installPackages);
step('Types', 'npm run types');
step('Lint', 'npm run lint');
step('Format', 'prettier --check .');
step('Unit tests', 'npm run unit', 'unit.xml');
step(
  'Stand-in tests',
  `vitest run --dir stand-in ${JUNIT} ${REPORTS}/stand-in.xml`,
  'stand-in.xml',
);
// If either step fails, it counts as one failure, and the two steps that need it are neither run
// nor counted.
if (step('Production build', 'node tools/build.mjs') && step('Chromium', findChromium)) {
  step('First load', 'node tools/first-load.mjs');
  step('Browser tests', 'playwright test', 'browser.xml');
}
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;

/** Runs a function or a command, and prints and counts the result. `report`: the command's JUnit report, with its tests. */
function step(name, work, report) {
  console.log(`\n=== ${name}`);
  const start = Date.now();
  let worked = true;
  try {
    if (typeof work === 'function') work();
    else execSync(work, { stdio: ['ignore', 'inherit', 'inherit'] });
  } catch (problem) {
    console.error(problem.message);
    worked = false;
  }
  const { passed, failed } = report ? count(report) : { passed: 0, failed: 0 };
  // A report without a passed test fails the step, even if the command succeeded.
  const sound = worked && !failed && (!report || passed > 0);
  total.passed += passed;
  // With 3 failed tests this adds 3; if the command fails although its report shows 40 passed and
  // 0 failed, it adds 1.
  total.failed += sound ? 0 : failed || 1;
  const counts = report ? `, ${passed} passed, ${failed} failed` : '';
  const seconds = Math.round((Date.now() - start) / 1000);
  console.log(`=== ${name}: ${sound ? 'OK' : 'FAILED'}${counts} (${seconds} s)`);
  return sound;
}

function count(report) {
  const file = `${REPORTS}/${report}`;
  // The piece before the first `<testcase ` is dropped, so a missing report gives no tests.
  const [, ...tests] = (existsSync(file) ? readFileSync(file, 'utf8') : '').split('<testcase ');
  const having = (result) => tests.filter((test) => result.test(test)).length;
  const failed = having(/<(failure|error)\b/);
  return { passed: tests.length - failed - having(/<skipped\b/), failed };
}
