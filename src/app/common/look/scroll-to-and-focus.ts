/** Brings a part of the page into view, and goes to the first thing in it that can be filled in or pressed. */
export async function scrollToAndFocus(
  part: HTMLElement,
  first = 'input, textarea, [tabindex], button',
): Promise<void> {
  const closed = part.closest('mat-expansion-panel:not(.mat-expanded)');
  if (closed) await openPanel(closed);
  part.scrollIntoView({ block: 'center' });
  part.querySelector<HTMLElement>(first)?.focus();
}

/** What is in a panel takes no focus, and has no place yet, while that opens. */
async function openPanel(panel: Element): Promise<void> {
  panel.querySelector<HTMLElement>('mat-expansion-panel-header')!.click();
  await new Promise(requestAnimationFrame);
  await Promise.allSettled(panel.getAnimations({ subtree: true }).map(({ finished }) => finished));
}
