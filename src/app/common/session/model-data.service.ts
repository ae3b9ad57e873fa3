import { Injectable } from '@angular/core';
import { PageModels, STORED_KEYS } from './page-models';

/** What a product's records are stored by. */
interface RecordType<R> {
  recordKey: string;
  newRecord?(): R;
}

/** The page-model store: what one screen leaves for the next, kept as JSON for the browser session. */
@Injectable({ providedIn: 'root' })
export class ModelDataService {
  private pageModels: Record<string, unknown> = {};

  /** Each call gives a copy of its own. Stored text that can't be read counts as absent. */
  getPageModel<K extends keyof PageModels>(key: K): PageModels[K] | undefined {
    return readStored(storedKeyOf(key)) as PageModels[K] | undefined;
  }

  /**
   * False when the session store is full; what was stored before stays. Only the document that waits at home makes room:
   * it can be added again.
   */
  setPageModel<K extends keyof PageModels>(key: K, value: PageModels[K] | undefined): boolean {
    return this.storeAsJson(storedKeyOf(key), value);
  }

  removeModel(key: keyof PageModels): void {
    sessionStorage.removeItem(storedKeyOf(key));
  }

  /** The record of the sale that is open, as the last step has left it. */
  getRecord<R>({ recordKey }: RecordType<R>): R | undefined {
    return readStored(recordKey) as R | undefined;
  }

  /** False when the session store is full, as above. */
  setRecord<R>({ recordKey }: RecordType<R>, record: R): boolean {
    return this.storeAsJson(recordKey, record);
  }

  removeRecord({ recordKey }: Pick<RecordType<never>, 'recordKey'>): void {
    sessionStorage.removeItem(recordKey);
  }

  private storeAsJson(key: string, value: unknown): boolean {
    const text = JSON.stringify(value ?? null);
    if (!tryToStore(key, text)) {
      this.removeModel('documentAside');
      if (!tryToStore(key, text)) return false;
    }
    this.pageModels[key] = value;
    return true;
  }

  /** Empties the map in memory only: every page model stays readable. */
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

function readStored(key: string): unknown {
  try {
    return JSON.parse(sessionStorage.getItem(key) ?? 'null') || undefined;
  } catch {
    return undefined;
  }
}

function tryToStore(key: string, text: string): boolean {
  try {
    sessionStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}
