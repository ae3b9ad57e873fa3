import { Injectable } from '@angular/core';
import { PageModels, STORED_KEYS } from './page-models';

/** The fields of a `Product` that this service uses. */
interface RecordType<R> {
  recordKey: string;
  newRecord?(): R;
}

/** Stores data as JSON in session storage, where other screens can read it, even after a reload. */
@Injectable({ providedIn: 'root' })
export class ModelDataService {
  private pageModels: Record<string, unknown> = {};

  /** Returns a new copy of the stored value, or undefined if there is none or it can't be parsed. */
  getPageModel<K extends keyof PageModels>(key: K): PageModels[K] | undefined {
    return readStoredValue(getSessionStorageKey(key)) as PageModels[K] | undefined;
  }

  /**
   * Stores the value. If session storage is full, removes the document of a suspended quote (`suspendedQuoteDocument`) and tries
   * again. If that fails, too, returns false and keeps the previous value.
   */
  setPageModel<K extends keyof PageModels>(key: K, value: PageModels[K] | undefined): boolean {
    return this.storeAsJson(getSessionStorageKey(key), value);
  }

  removeModel(key: keyof PageModels): void {
    sessionStorage.removeItem(getSessionStorageKey(key));
  }

  getRecord<R>({ recordKey }: RecordType<R>): R | undefined {
    return readStoredValue(recordKey) as R | undefined;
  }

  /** Returns false if session storage is full. */
  setRecord<R>({ recordKey }: RecordType<R>, record: R): boolean {
    return this.storeAsJson(recordKey, record);
  }

  removeRecord({ recordKey }: Pick<RecordType<never>, 'recordKey'>): void {
    sessionStorage.removeItem(recordKey);
  }

  private storeAsJson(key: string, value: unknown): boolean {
    const json = JSON.stringify(value ?? null);
    if (!tryToStoreText(key, json)) {
      this.removeModel('suspendedQuoteDocument');
      if (!tryToStoreText(key, json)) return false;
    }
    this.pageModels[key] = value;
    return true;
  }

  /** Empties the copy in memory that `getAllPageModel` returns. The page models stay in session storage. */
  emtyPageModel(): void {
    this.pageModels = {};
  }

  getAllPageModel(): Readonly<Record<string, unknown>> {
    return this.pageModels;
  }
}

function getSessionStorageKey(key: keyof PageModels): string {
  const storedKeys: Partial<Record<keyof PageModels, string>> = STORED_KEYS;
  return storedKeys[key] ?? key;
}

function readStoredValue(key: string): unknown {
  try {
    return JSON.parse(sessionStorage.getItem(key) ?? 'null') || undefined;
  } catch {
    return undefined;
  }
}

function tryToStoreText(key: string, text: string): boolean {
  try {
    sessionStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}
