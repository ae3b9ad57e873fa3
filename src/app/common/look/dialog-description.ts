/** How a dialog is opened whose text is read out after its title. The text has the id `dialog-text`. */
export const DIALOG_ARIA_OPTIONS = { ariaDescribedBy: 'dialog-text' };
