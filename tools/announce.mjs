import { readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path/posix';

const BUILD = 'dist/ravodod';
const SHELL = 'src/app/layout-Ravodod/layout.routes.ts';
const SUMMARY = 'src/app/common/summary/summary.component.ts';

/**
 * Customers come to a summary from a link, with nothing of the app on their phones. So index.html names
 * all files of the summaries, to be fetched at once: each is else found out about in another one.
 */
export function announceSummaries() {
  const { inputs, outputs } = JSON.parse(readFileSync(`${BUILD}/stats.json`, 'utf8'));
  const importsOf = (file, kind) =>
    file.imports.filter((one) => one.kind === kind).map(({ path }) => path);

  const filesFor = (...sources) => {
    const files = new Set(
      Object.keys(outputs).filter((file) => sources.some((source) => outputs[file].inputs[source])),
    );
    for (const file of files) {
      for (const path of importsOf(outputs[file], 'import-statement')) files.add(path);
    }
    return files;
  };
  const atOnce = filesFor('src/main.ts');

  const summaries = {};
  for (const table of Object.keys(inputs).filter((source) => source.endsWith('.routes.ts'))) {
    const summary = importsOf(inputs[table], 'dynamic-import').find((screen) =>
      importsOf(inputs[screen], 'import-statement').includes(SUMMARY),
    );
    if (!summary) continue;
    const address = dirname(table).replace('src/app/', '');
    summaries[address] = [...filesFor(SHELL, table, summary)].filter((file) => !atOnce.has(file));
  }

  const page = `${BUILD}/browser/index.html`;
  const script = `<script>(${fetchSummary})(${JSON.stringify(summaries)})</script>`;
  writeFileSync(page, readFileSync(page, 'utf8').replace('</body>', `${script}</body>`));
}

/** Runs in the browser. */
function fetchSummary(summaries) {
  if (!/[?&]quoteid=/i.test(location.search)) return;
  for (const address in summaries) {
    if (!location.href.startsWith(`${document.baseURI + address}/`)) continue;
    for (const href of summaries[address]) {
      document.head.append(
        Object.assign(document.createElement('link'), { rel: 'modulepreload', href }),
      );
    }
  }
}
