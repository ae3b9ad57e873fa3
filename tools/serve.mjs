import { existsSync, readFileSync } from 'node:fs';
import { createServer, request } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

const BUILD = 'dist/ravodod/browser';
const TYPES = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain',
  '.woff2': 'font/woff2',
};

/**
 * Serves the production build like a deployment, with the back end at /api. `folder` is the path at which the app is
 * served, such as "/Ravodod".
 */
export async function serveBuild(backEnd, { compress = true, folder = '' } = {}) {
  const files = new Map();
  const server = createServer((asked, answer) => {
    const { pathname } = new URL(asked.url, 'http://app');
    if (pathname.startsWith('/api/')) return passOn(asked, answer, backEnd);
    if (!pathname.startsWith(`${folder}/`)) return answer.writeHead(404).end();

    const path = extname(pathname) ? fileOf(pathname.slice(folder.length)) : '/index.html';
    if (!files.has(path)) files.set(path, readFile(path, compress, folder));
    const file = files.get(path);
    if (!file) return answer.writeHead(404).end();
    answer.writeHead(200, file.headers).end(file.body);
  });
  await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve));
  return { server, url: `http://127.0.0.1:${server.address().port}${folder}` };
}

/** Returns the path of a file from an address, in which characters such as spaces and "&" are encoded. */
function fileOf(pathname) {
  try {
    return normalize(decodeURIComponent(pathname));
  } catch {
    return pathname;
  }
}

function readFile(path, compress, folder) {
  const file = join(BUILD, path); // normalize() has removed "..", so that nothing outside the build is read
  if (!existsSync(file)) return;
  let body = readFileSync(file);
  // Replaces the base address of the build, as --base-href would
  if (path === '/index.html') body = `${body}`.replace(/(<base href=)"[^"]*"/, `$1"${folder}/"`);
  const isKept = /^\/(media\/|[^/]+\.(css|js)$)/.test(path); // each version gives these files new names
  const headers = {
    'content-type': TYPES[extname(path)] ?? 'application/octet-stream',
    'cache-control': isKept ? 'max-age=31536000, immutable' : 'no-cache',
  };
  if (!compress || extname(path) === '.woff2') return { headers, body };
  return { headers: { ...headers, 'content-encoding': 'br' }, body: brotliCompressSync(body) };
}

function passOn(asked, answer, backEnd) {
  const { method, headers, url } = asked;
  const passed = request(backEnd + url, { method, headers }, (reply) => {
    answer.writeHead(reply.statusCode, reply.headers);
    reply.pipe(answer);
  });
  // If the back end doesn't reply, begin a reply and break it off. Without any reply, a browser would repeat the
  // request by itself.
  passed.on('error', () => answer.writeHead(200).write(' ', () => answer.destroy()));
  asked.pipe(passed);
}
