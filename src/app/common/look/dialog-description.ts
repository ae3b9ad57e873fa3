/** Options for a dialog whose text is read out after its title. The text needs the id `dialog-text`. */
export const DIALOG_ARIA_OPTIONS = { ariaDescribedBy: 'dialog-text' };
