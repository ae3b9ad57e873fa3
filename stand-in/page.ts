/*
 * Builds the HTML of the test pages. `facts` turns names and values into a list, which a caller
 * can pass to `page` as content. `page` inserts its content unchanged, so that it can hold markup;
 * plain text has to go through `escaped` first.
 */
import { Page } from './core';

/** A page that people see on their way through a test. */
export function page(title: string, content: string): Page {
  // The doctype follows the opening backtick directly, so that nothing precedes it. The
  // `light-dark()` colours depend on `color-scheme` in `:root`; without it, they would stay light.
  return new Page(`<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width, initial-scale=1" />
  <title>${title}</title>
  <style>
    :root { color-scheme: light dark; font: 1rem/1.5 system-ui, sans-serif }
    body { margin: 0; background: light-dark(#f2f6f6, #0c191d); color: light-dark(#0c2a31, #e6f0f1) }
    .test { margin: 0; padding: 10px 16px; background: #ffcf7a; color: #231700; text-align: center; font-weight: 600 }
    main { box-sizing: border-box; max-width: 28rem; margin: 0 auto; padding: 24px 16px }
    h1 { font-size: 1.75rem; line-height: 1.2; margin: 0 0 16px }
    dl { display: grid; grid-template-columns: auto 1fr; gap: 8px 16px; margin: 0 0 24px; padding: 16px;
      background: light-dark(#fff, #142429); border: 1px solid light-dark(#d0dddf, #30464c); border-radius: 12px }
    dt { color: light-dark(#486066, #a9bfc3) }
    dd { margin: 0; text-align: end; font-weight: 600; overflow-wrap: anywhere }
    button { display: block; width: 100%; min-height: 52px; margin-bottom: 12px; border: 2px solid light-dark(#0b5d69, #8ed1df);
      border-radius: 12px; font: inherit; font-weight: 600; cursor: pointer; background: none; color: light-dark(#0b5d69, #8ed1df) }
    button.main { background: light-dark(#0b5d69, #8ed1df); color: light-dark(#fff, #0c191d) }
    button:focus-visible, a:focus-visible { outline: 3px solid light-dark(#0b5d69, #8ed1df); outline-offset: 3px }
    a { color: inherit }
  </style>
  <p class="test">Test page: nothing here is real</p>
  <main>
    <h1>${title}</h1>
    ${content}
  </main>
</html>`);
}

/**
 * The rows keep the order of the object's keys. An empty object gives an empty list.
 */
export function facts(rows: Record<string, string>): string {
  const items = Object.entries(rows).map(
    ([name, value]) => `<dt>${name}</dt><dd>${escaped(value)}</dd>`,
  );
  return `<dl>${items.join('')}</dl>`;
}

/**
 * Writes each sign as a numeric reference, such as `&#60;` for "<". A single pass leaves the new
 * "&" alone, but a second call would turn it into `&#38;#60;`, so escape a text just once.
 */
export function escaped(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}
