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
 * Joins the build's many small files. Customers come to a summary from a link, with nothing of the app on
 * their phones: what more than two summaries need is one file, and index.html names all that a summary needs,
 * to be fetched at once. Each file is else found out about in another one: with Angular's own optimizer, a customer's
 * link takes 114 files in place of 22, and more than twice as long.
 *
 * `rolldown` stays at the release candidate that Angular's own build uses. With 1.6.0 the sign-in takes 16 files and
 * 112 kB, in place of 4 and 103 kB: measure with `npm run first-load` before you change it.
 */
export async function joinFiles() {
  const { inputs, outputs } = JSON.parse(readFileSync(`${BUILD}/stats.json`, 'utf8'));
  // What others need too has moved out of the part by which it is asked for.
  const partsWith = (source) =>
    Object.keys(outputs).filter(
      (part) => outputs[part].entryPoint === source || outputs[part].inputs[source],
    );
  const partsFor = (...sources) =>
    closure(sources.flatMap(partsWith), (part) => staticImports(outputs[part]));

  const summaries = summariesIn(inputs);
  if (!summaries.length)
    throw new Error(`No screen imports ${SUMMARY}: customers' links would be slow`);
  const needed = summaries.flatMap(({ table, screen }) => [...partsFor(table, screen)]);
  const shared = needed.filter((part) => needed.filter((one) => one === part).length > 2);

  const [main] = partsWith(MAIN);
  const atSignIn = partsFor(MAIN);
  const atHome = partsFor(MAIN, SHELL, HOME);
  // Home and the summaries need these, too: each would be a file of its own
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
  // The small ones first: they wait for the server, and leave the line to `main`. So the app starts while the large
  // ones come.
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

/** The route tables with a summary, and its screen. */
function summariesIn(inputs) {
  const tables = Object.keys(inputs).filter((source) => source.endsWith('.routes.ts'));
  const screensOf = (table) => inputs[table].imports.map(({ path }) => path);
  return tables.flatMap((table) =>
    screensOf(table)
      .filter((screen) => inputs[screen] && staticImports(inputs[screen]).includes(SUMMARY))
      .map((screen) => ({ table, screen })),
  );
}

/** The address of each product, and its route tables: those beside it, and those they are made with. */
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

/** Runs in the browser. */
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
