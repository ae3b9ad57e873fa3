/** Brings a part of the page into view, and goes to the first thing in it that can be filled in or pressed. */
export function leadTo(part: HTMLElement, first = 'input, textarea, [tabindex], button'): void {
  part.scrollIntoView({ block: 'center' });
  part.querySelector<HTMLElement>(first)?.focus();
}
