/** Brings a part of the page into view, and goes to the first thing in it that can be filled in or pressed. */
export async function scrollToAndFocus(
  container: HTMLElement,
  focusableSelector = 'input, textarea, [tabindex], button',
): Promise<void> {
  const closedPanel = container.closest('mat-expansion-panel:not(.mat-expanded)');
  if (closedPanel) await expandPanel(closedPanel);
  container.scrollIntoView({ block: 'center' });
  container.querySelector<HTMLElement>(focusableSelector)?.focus();
}

/** What is in a panel takes no focus, and has no place yet, while that opens. */
async function expandPanel(panel: Element): Promise<void> {
  panel.querySelector<HTMLElement>('mat-expansion-panel-header')!.click();
  await new Promise(requestAnimationFrame);
  await Promise.allSettled(panel.getAnimations({ subtree: true }).map(({ finished }) => finished));
}
