import { afterNextRender, DestroyRef, inject, Injector, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { FormFor } from '../fields/form-for';
import { Product } from '../product/product';
import { DraftChanges, QuoteNotes } from '../session/page-models';
import {
  createDraftKey,
  draftKeysAt,
  watchDraftChanges,
  withDraftChanges,
  withUpdatedNominees,
} from './drafts';

/** The part of `RecordState` that `PageDrafts` needs. */
interface DraftPage<R> {
  readonly product: Product<R>;
  readonly notes: QuoteNotes;
  readonly navigation: { readonly currentAddress: string };
  value(): R;
  updateNotes(changes: QuoteNotes): void;
}

/** Stores what the user enters in the forms of a page as drafts, until a step has accepted the entries. */
export class PageDrafts<R> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly clearDraftByForm = new Map<unknown, (acceptedForm?: AbstractControl) => void>();
  private readonly openedDraftKeys = new Set<string>();
  readonly isFormEdited = signal(false);

  constructor(private readonly page: DraftPage<R>) {}

  get hasRegisteredForms(): boolean {
    return this.clearDraftByForm.size > 0;
  }

  /** Returns the entries with the user's earlier draft, and stores later changes to the form as a new draft. */
  withDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    const { product, navigation } = this.page;
    const record = untracked(() => this.page.value());
    if (product.nominees) {
      this.page.updateNotes(withUpdatedNominees(this.page.notes, product.people?.(record) ?? []));
    }
    const draftKey = createDraftKey(navigation.currentAddress, entries);
    if (!this.openedDraftKeys.size) {
      // Waits until the page is rendered, because by then all its forms have called `withDraft`.
      const address = navigation.currentAddress;
      afterNextRender(() => this.dropUnknownDrafts(address), { injector: this.injector });
    }
    this.openedDraftKeys.add(draftKey);
    const { contested: contestedKeys = [], drafts } = this.page.notes;
    const isContested = contestedKeys.includes(draftKey);
    // The form now opens with the other user's changes, so its draft no longer conflicts with them.
    if (isContested)
      this.page.updateNotes({
        contested: contestedKeys.filter((contestedKey) => contestedKey !== draftKey),
      });
    const storeChanges = (changes?: DraftChanges) =>
      this.page.updateNotes({ drafts: { ...this.page.notes.drafts, [draftKey]: changes } });
    const knownEntries: object[] = [entries];
    this.clearDraftByForm.set(form.root, (acceptedForm) => {
      if (acceptedForm === form)
        knownEntries.splice(0, knownEntries.length, form.getRawValue() as object);
      storeChanges();
    });
    const draftChanges = watchDraftChanges(form, knownEntries, () =>
      untracked(() => this.page.value()),
    );
    draftChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((changes) => {
      const isEdited = Object.keys(changes).length > 0;
      this.isFormEdited.set(isEdited);
      storeChanges(isEdited ? changes : undefined);
    });
    return withDraftChanges(entries, drafts?.[draftKey], isContested);
  }

  /**
   * Deletes drafts that no form on this page can open, because an update of the app has changed the form's fields.
   * Otherwise, the app would warn of unsaved entries that the user can't find.
   */
  private dropUnknownDrafts(address: string): void {
    const { notes } = this.page;
    const unknownKeys = draftKeysAt(notes, address).filter((key) => !this.openedDraftKeys.has(key));
    if (!unknownKeys.length) return;
    const knownDrafts = Object.entries(notes.drafts!).filter(([key]) => !unknownKeys.includes(key));
    this.page.updateNotes({ drafts: Object.fromEntries(knownDrafts) });
  }

  /** Deletes the form's draft. Call this when a step has accepted the entries of the form or of one of its groups. */
  clearDraft(form?: AbstractControl): void {
    this.clearDraftByForm.get(form?.root)?.(form);
  }
}
