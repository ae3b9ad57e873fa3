/** Makes screen readers read a dialog's text after its title. The element with the text needs the ID `dialog-text`. */
export const DIALOG_ARIA_OPTIONS = { ariaDescribedBy: 'dialog-text' };
