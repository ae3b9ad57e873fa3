import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, dirname } from 'node:path/posix';
import { rolldown } from 'rolldown';
import { tsImport } from 'tsx/esm/api';

const BUILD = 'dist/ravodod';
const PAGE = `${BUILD}/browser/index.html`;
const MAIN = 'src/main.ts';
const SHELL = 'src/app/layout-Ravodod/layout.routes.ts';
const HOME = 'src/app/home/home.component.ts';
const SUMMARY = 'src/app/common/summary/summary.component.ts';

/**
 * Joins the build's many small files, so that customers' links open faster. A link opens a summary, usually on a phone
 * that has no file of the app yet.
 *
 * Code that more than two summaries need becomes one file. index.html lists all files of each summary, so that the
 * browser loads them at once instead of finding one in another. With Angular's own optimizer, a customer's link needs
 * 114 files instead of 22, and more than twice the time.
 *
 * Keep `rolldown` at the release candidate that Angular's build uses. With 1.6.0, the sign-in needs 16 files and 112 kB
 * instead of 4 and 103 kB. Measure with `npm run first-load` before you change the version.
 */
export async function joinFiles() {
  const { inputs, outputs } = JSON.parse(readFileSync(`${BUILD}/stats.json`, 'utf8'));
  // Returns the parts of the build for a source file: the one that contains its code, and the one of which it is the
  // entry point. They differ if other files import the source file, too.
  const partsWith = (source) =>
    Object.keys(outputs).filter(
      (part) => outputs[part].entryPoint === source || outputs[part].inputs[source],
    );
  const partsFor = (...sources) =>
    closure(sources.flatMap(partsWith), (part) => staticImports(outputs[part]));

  const summaries = summariesIn(inputs);
  if (!summaries.length)
    throw new Error(
      `No screen imports ${SUMMARY}, so its files can't be listed in index.html. Correct the path in tools/join.mjs`,
    );
  const needed = summaries.flatMap(({ table, screen }) => [...partsFor(table, screen)]);
  const shared = needed.filter((part) => needed.filter((one) => one === part).length > 2);

  const [main] = partsWith(MAIN);
  const atSignIn = partsFor(MAIN);
  const atHome = partsFor(MAIN, SHELL, HOME);
  // Code that the home page and the summaries share. Without a group, each part of it would be a file of its own.
  const atStart = [...partsFor(SHELL), ...shared.filter((part) => atHome.has(part))];
  const group = (name, parts, before) => {
    const joined = new Set([...parts].filter((part) => !before.has(part)));
    return { name, test: (id) => joined.has(basename(id)) };
  };
  const bundle = await rolldown({
    input: `${BUILD}/browser/${main}`,
    preserveEntrySignatures: false,
  });
  const { output } = await bundle.generate({
    minify: { compress: false, mangle: false },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: 'chunk-[hash].js',
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [group('shell', atStart, atSignIn), group('summary', shared, atHome)],
    },
  });
  await bundle.close();
  for (const file of readdirSync(`${BUILD}/browser`)) {
    if (file.endsWith('.js')) rmSync(`${BUILD}/browser/${file}`);
  }
  for (const { fileName, code } of output) writeFileSync(`${BUILD}/browser/${fileName}`, code);

  const filesFor = (...sources) => {
    const parts = new Set(sources.flatMap(partsWith));
    const has = ({ moduleIds }) => moduleIds.some((id) => parts.has(basename(id)));
    const importsOf = (name) => output.find(({ fileName }) => fileName === name).imports;
    return closure(
      output.filter(has).map(({ fileName }) => fileName),
      importsOf,
    );
  };
  const atOnce = filesFor(MAIN);
  // Load small files first. They mostly wait for the server and leave the bandwidth to `main`, so that the app starts
  // while the large ones load.
  const bySize = output
    .toSorted((one, other) => one.code.length - other.code.length)
    .map(({ fileName }) => fileName);
  const named = {};
  for (const { address, tables } of await productsIn(inputs)) {
    const summary = summaries.find(({ table }) => tables.includes(table));
    if (!address || !summary) continue;
    const files = filesFor(SHELL, ...tables, summary.screen);
    named[address] = bySize.filter((file) => files.has(file) && !atOnce.has(file));
  }
  const script = `(${fetchSummary})(${JSON.stringify(named)})`;
  const page = readFileSync(PAGE, 'utf8')
    .replace(/<link rel="modulepreload"[^>]*>/g, '')
    .replace(main, output.find(({ isEntry }) => isEntry).fileName)
    .replace('</body>', `<script>${script}</script></body>`);
  writeFileSync(PAGE, page);
}

/** Returns the route tables (*.routes.ts) that have a summary, each with the source file of the summary screen. */
function summariesIn(inputs) {
  const tables = Object.keys(inputs).filter((source) => source.endsWith('.routes.ts'));
  const screensOf = (table) => inputs[table].imports.map(({ path }) => path);
  return tables.flatMap((table) =>
    screensOf(table)
      .filter((screen) => inputs[screen] && staticImports(inputs[screen]).includes(SUMMARY))
      .map((screen) => ({ table, screen })),
  );
}

/** Returns the address of each product, with the route tables in its folder and those that they import. */
async function productsIn(inputs) {
  const isTable = (source) => source.endsWith('.routes.ts');
  const products = Object.keys(inputs).filter((source) => source.endsWith('.product.ts'));
  return Promise.all(
    products.map(async (source) => {
      const said = Object.values(await tsImport(`../${source}`, import.meta.url));
      const beside = Object.keys(inputs).filter(
        (other) => isTable(other) && dirname(other) === dirname(source),
      );
      const tables = closure(beside, (table) => staticImports(inputs[table]).filter(isTable));
      return { address: said.find(({ root }) => root)?.root, tables: [...tables] };
    }),
  );
}

function staticImports({ imports }) {
  return imports.filter(({ kind }) => kind === 'import-statement').map(({ path }) => path);
}

function closure(names, importsOf) {
  const all = new Set(names);
  for (const name of all) for (const imported of importsOf(name)) all.add(imported);
  return all;
}

/**
 * Preloads the files of the summary that a customer's link opens. This function is copied into index.html, and runs in
 * the browser.
 */
function fetchSummary(summaries) {
  if (!/[?&]quoteid=/i.test(location.search)) return;
  for (const address in summaries) {
    if (!location.href.startsWith(`${document.baseURI}${address.slice(1)}/`)) continue;
    for (const href of summaries[address]) {
      document.head.append(
        Object.assign(document.createElement('link'), { rel: 'modulepreload', href }),
      );
    }
  }
}
