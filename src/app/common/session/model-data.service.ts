import { Injectable } from '@angular/core';
import { PageModels, STORED_KEYS } from './page-models';

/** What this service needs of a `Product`. */
interface RecordType<R> {
  recordKey: string;
  newRecord?(): R;
}

/** Passes data from one screen to the next, as JSON in the session storage. */
@Injectable({ providedIn: 'root' })
export class ModelDataService {
  private pageModels: Record<string, unknown> = {};

  /** Returns a new copy each time, or undefined if the stored text can't be read. */
  getPageModel<K extends keyof PageModels>(key: K): PageModels[K] | undefined {
    return readStoredValue(storedKeyOf(key)) as PageModels[K] | undefined;
  }

  /**
   * Stores the value, and returns whether there was room in the session storage. If not, the previous value stays. To
   * make room, this first removes the document of a quote that waits on the home screen, because that document can be
   * added again.
   */
  setPageModel<K extends keyof PageModels>(key: K, value: PageModels[K] | undefined): boolean {
    return this.storeAsJson(storedKeyOf(key), value);
  }

  removeModel(key: keyof PageModels): void {
    sessionStorage.removeItem(storedKeyOf(key));
  }

  /** The record of the open sale, as the last step has stored it. */
  getRecord<R>({ recordKey }: RecordType<R>): R | undefined {
    return readStoredValue(recordKey) as R | undefined;
  }

  /** Stores the record, and returns whether there was room in the session storage, like `setPageModel`. */
  setRecord<R>({ recordKey }: RecordType<R>, record: R): boolean {
    return this.storeAsJson(recordKey, record);
  }

  removeRecord({ recordKey }: Pick<RecordType<never>, 'recordKey'>): void {
    sessionStorage.removeItem(recordKey);
  }

  private storeAsJson(key: string, value: unknown): boolean {
    const text = JSON.stringify(value ?? null);
    if (!tryToStoreText(key, text)) {
      this.removeModel('documentAside');
      if (!tryToStoreText(key, text)) return false;
    }
    this.pageModels[key] = value;
    return true;
  }

  /**
   * Despite its name, this empties only the copy in memory, which `getAllPageModel` returns. Stored page models stay
   * readable.
   */
  emtyPageModel(): void {
    this.pageModels = {};
  }

  getAllPageModel(): Readonly<Record<string, unknown>> {
    return this.pageModels;
  }
}

function storedKeyOf(key: keyof PageModels): string {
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
