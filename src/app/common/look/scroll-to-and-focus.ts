/**
 * Scrolls to a part of the page, and focuses its first field or button. Opens the panel around it if that is closed.
 */
export async function scrollToAndFocusField(
  container: HTMLElement,
  focusableSelector = 'input, textarea, [tabindex], button',
): Promise<void> {
  const closedPanel = container.closest('mat-expansion-panel:not(.mat-expanded)');
  if (closedPanel) await expandPanel(closedPanel);
  container.scrollIntoView({ block: 'center' });
  container.querySelector<HTMLElement>(focusableSelector)?.focus();
}

/** Opens a panel and waits for its animation, because fields in the panel can't get the focus until it ends. */
async function expandPanel(panel: Element): Promise<void> {
  panel.querySelector<HTMLElement>('mat-expansion-panel-header')!.click();
  await new Promise(requestAnimationFrame);
  await Promise.allSettled(panel.getAnimations({ subtree: true }).map(({ finished }) => finished));
}
