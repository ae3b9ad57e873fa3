import { afterNextRender, DestroyRef, inject, Injector, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { FormFor } from '../fields/form-for';
import { Product } from '../product/product';
import { DraftChanges, QuoteNotes } from '../session/page-models';
import { draftKey, draftKeysAt, watchChanges, withChanges, withUpdatedNominees } from './drafts';

/** Whose forms they are. */
interface Page<R> {
  readonly product: Product<R>;
  readonly notes: QuoteNotes;
  readonly navigation: { readonly currentAddress: string };
  value(): R;
  note(changes: QuoteNotes): void;
}

/** What is typed into the forms of a page, until it is accepted. */
export class PageDrafts<R> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly forms = new Map<unknown, (sent?: AbstractControl) => void>();
  private readonly openedKeys = new Set<string>();
  /** Whether a form holds what the record doesn't have yet. */
  readonly edited = signal(false);

  constructor(private readonly page: Page<R>) {}

  get hasForms(): boolean {
    return this.forms.size > 0;
  }

  /** The entries of a form, and over them what was typed here before and not accepted. */
  withDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    const { product, navigation } = this.page;
    const record = untracked(() => this.page.value());
    if (product.nominees) {
      this.page.note(withUpdatedNominees(this.page.notes, product.people?.(record) ?? []));
    }
    const key = draftKey(navigation.currentAddress, entries);
    if (!this.openedKeys.size) {
      // By then, all forms of the page are open.
      const address = navigation.currentAddress;
      afterNextRender(() => this.dropUnknownDrafts(address), { injector: this.injector });
    }
    this.openedKeys.add(key);
    const { contested = [], drafts } = this.page.notes;
    const isContested = contested.includes(key);
    // From now on it is what was typed over their entries.
    if (isContested) this.page.note({ contested: contested.filter((one) => one !== key) });
    const keep = (changes?: DraftChanges) =>
      this.page.note({ drafts: { ...this.page.notes.drafts, [key]: changes } });
    const known: object[] = [entries];
    this.forms.set(form.root, (sent) => {
      if (sent === form) known.splice(0, known.length, form.getRawValue() as object);
      keep();
    });
    const typed = watchChanges(form, known, () => untracked(() => this.page.value()));
    typed.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((changes) => {
      const isEdited = Object.keys(changes).length > 0;
      this.edited.set(isEdited);
      keep(isEdited ? changes : undefined);
    });
    return withChanges(entries, drafts?.[key], isContested);
  }

  /**
   * Drops the drafts at this address that no form of the page can open, because an update of the app has given the form other
   * fields. Otherwise the user would be warned of unsaved entries that are shown nowhere.
   */
  private dropUnknownDrafts(address: string): void {
    const { notes } = this.page;
    const unknown = draftKeysAt(notes, address).filter((key) => !this.openedKeys.has(key));
    if (!unknown.length) return;
    const known = Object.entries(notes.drafts!).filter(([key]) => !unknown.includes(key));
    this.page.note({ drafts: Object.fromEntries(known) });
  }

  /** The form was accepted, or a part of it. */
  clearDraft(form?: AbstractControl): void {
    this.forms.get(form?.root)?.(form);
  }
}
