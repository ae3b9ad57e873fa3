/*
 * Builds the HTML pages that stand for other systems. A caller turns its data into a list with
 * `facts`, adds its own form and passes the whole to `page`, which supplies the frame and styles.
 * Escaping happens in `facts`, before the text reaches `page`.
 */
import { Page } from '../core';

/**
 * `light-dark()` takes its first colour in a light scheme and its second in a dark one; it depends
 * on the `color-scheme` line.
 */
const STYLE = `
  :root {
    color-scheme: light dark;
    --text: light-dark(#0c2a31, #e6f0f1);
    --soft: light-dark(#486066, #a9bfc3);
    --page: light-dark(#f2f6f6, #0c191d);
    --panel: light-dark(#fff, #142429);
    --line: light-dark(#d0dddf, #30464c);
    --accent: light-dark(#0b5d69, #8ed1df);
    font: 1rem/1.5 system-ui, sans-serif;
  }
  body { margin: 0; background: var(--page); color: var(--text); }
  .test { margin: 0; padding: 10px 16px; background: #ffcf7a; color: #231700; text-align: center; }
  main { box-sizing: border-box; max-width: 28rem; margin: 0 auto; padding: 24px 16px; }
  h1 { font-size: 1.75rem; line-height: 1.2; margin: 0 0 16px; }
  dl { display: grid; grid-template-columns: auto 1fr; gap: 8px 16px; margin: 0 0 24px; }
  dl { padding: 16px; background: var(--panel); border: 1px solid var(--line); border-radius: 12px; }
  dt { color: var(--soft); }
  dd { margin: 0; text-align: end; font-weight: 600; overflow-wrap: anywhere; }
  button { width: 100%; min-height: 52px; margin-bottom: 12px; font: inherit; font-weight: 600; }
  button { border: 2px solid var(--accent); border-radius: 12px; cursor: pointer; }
  button { background: none; color: var(--accent); }
  button.main { background: var(--accent); color: var(--page); }
  :focus-visible { outline: 3px solid var(--accent); outline-offset: 3px; }
  a { color: inherit; }
`;

/** Returns an HTML page that simulates another system, such as the payment gateway. */
export function page(title: string, content: string): Page {
  // Title and content go in unchanged, so callers must escape any text from outside. The empty
  // `data:` icon spares the server a favicon request.
  return new Page(`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <link rel="icon" href="data:," />
  <title>${title}</title>
    <style>${STYLE}</style>
  </head>
  <body>
    <p class="test"><strong>Test page:</strong> nothing here is real</p>
    <main>
      <h1>${title}</h1>
      ${content}
    </main>
  </body>
</html>`);
}

export function facts(rows: Record<string, string>): string {
  // Only the values are escaped; the names are expected to be fixed labels.
  const items = Object.entries(rows).map(
    ([name, value]) => `<dt>${name}</dt><dd>${escaped(value)}</dd>`,
  );
  return `<dl>${items.join('')}</dl>`;
}

/**
 * Turns signs with a meaning in HTML into numeric codes: "<b>" becomes "&#60;b&#62;". Escaping a
 * text twice would make the codes themselves visible.
 */
export function escaped(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}
