import { afterNextRender, DestroyRef, inject, Injector, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { FormFor } from '../fields/form-for';
import { Product } from '../product/product';
import { DraftChanges, LocalQuoteState } from '../session/page-models';
import {
  createDraftKey,
  getDraftKeysAt,
  updateNomineesInLocalState,
  watchDraftChanges,
  withDraftChanges,
} from './drafts';

/** The part of `RecordState` that `PageDrafts` needs. */
interface DraftPage<R> {
  readonly product: Product<R>;
  readonly localState: LocalQuoteState;
  readonly navigation: { readonly currentAddress: string };
  value(): R;
  updateLocalState(changes: LocalQuoteState): void;
}

/** Stores the entries in a page's forms as drafts until the user has submitted them. */
export class PageDrafts<R> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly clearDraftCallbacks = new Map<
    unknown,
    (acceptedForm?: AbstractControl) => void
  >();
  private readonly openedDraftKeys = new Set<string>();
  readonly hasFormChanges = signal(false);

  constructor(private readonly page: DraftPage<R>) {}

  get hasRegisteredForms(): boolean {
    return this.clearDraftCallbacks.size > 0;
  }

  restoreAndTrackDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    const { product, navigation } = this.page;
    const record = untracked(() => this.page.value());
    if (product.nominees) {
      this.page.updateLocalState(
        updateNomineesInLocalState(this.page.localState, product.people?.(record) ?? []),
      );
    }
    const draftKey = createDraftKey(navigation.currentAddress, entries);
    if (!this.openedDraftKeys.size) {
      // Waits until the page is rendered, because by then all its forms have called `restoreAndTrackDraft`.
      const address = navigation.currentAddress;
      afterNextRender(() => this.deleteUnopenedDrafts(address), { injector: this.injector });
    }
    this.openedDraftKeys.add(draftKey);
    const { contested: conflictingDraftKeys = [], drafts } = this.page.localState;
    const hasConflict = conflictingDraftKeys.includes(draftKey);
    // The form now opens with the other user's changes, so its draft no longer conflicts with them.
    if (hasConflict)
      this.page.updateLocalState({
        contested: conflictingDraftKeys.filter((contestedKey) => contestedKey !== draftKey),
      });
    const storeDraft = (changes?: DraftChanges) =>
      this.page.updateLocalState({
        drafts: { ...this.page.localState.drafts, [draftKey]: changes },
      });
    const entriesHistory: object[] = [entries];
    this.clearDraftCallbacks.set(form.root, (acceptedForm) => {
      if (acceptedForm === form)
        entriesHistory.splice(0, entriesHistory.length, form.getRawValue() as object);
      storeDraft();
    });
    const draftChanges = watchDraftChanges(form, entriesHistory, () =>
      untracked(() => this.page.value()),
    );
    draftChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((changes) => {
      const isEdited = Object.keys(changes).length > 0;
      this.hasFormChanges.set(isEdited);
      storeDraft(isEdited ? changes : undefined);
    });
    return withDraftChanges(entries, drafts?.[draftKey], hasConflict);
  }

  /**
   * Deletes drafts that no form on this page can open, because an update of the app has changed the form's fields.
   * Otherwise, the app would warn of unsaved entries that the user can't find.
   */
  private deleteUnopenedDrafts(address: string): void {
    const { localState } = this.page;
    const obsoleteKeys = getDraftKeysAt(localState, address).filter(
      (key) => !this.openedDraftKeys.has(key),
    );
    if (!obsoleteKeys.length) return;
    const remainingDrafts = Object.entries(localState.drafts!).filter(
      ([key]) => !obsoleteKeys.includes(key),
    );
    this.page.updateLocalState({ drafts: Object.fromEntries(remainingDrafts) });
  }

  /** Deletes the form's draft. Call this when the entries of the form, or of one of its groups, are stored. */
  clearDraft(form?: AbstractControl): void {
    this.clearDraftCallbacks.get(form?.root)?.(form);
  }
}
