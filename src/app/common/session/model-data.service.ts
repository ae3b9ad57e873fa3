import { Injectable } from '@angular/core';
import { PageModels } from './page-models';

/** The page-model store: what one screen leaves for the next, kept as JSON for the browser session. */
@Injectable({ providedIn: 'root' })
export class ModelDataService {
  private pageModels: Record<string, unknown> = {};

  /** Each call gives a copy of its own. Stored text that can't be read counts as absent. */
  getPageModel<K extends keyof PageModels>(key: K): PageModels[K] | undefined;
  getPageModel<T>(key: string): T | undefined;
  getPageModel(key: string): unknown {
    try {
      return JSON.parse(sessionStorage.getItem(key) ?? 'null') || undefined;
    } catch {
      return undefined;
    }
  }

  /**
   * False when the session store is full; what was stored before stays. Only the document that waits at home makes room:
   * it can be added again.
   */
  setPageModel<K extends string>(
    key: K,
    value: K extends keyof PageModels ? PageModels[K] | undefined : unknown,
  ): boolean {
    const text = JSON.stringify(value ?? null);
    if (!isStored(key, text)) {
      this.removeModel('documentAside');
      if (!isStored(key, text)) return false;
    }
    this.pageModels[key] = value;
    return true;
  }

  removeModel(key: string): void {
    sessionStorage.removeItem(key);
  }

  /** Empties the map in memory only: every page model stays readable. */
  emtyPageModel(): void {
    this.pageModels = {};
  }

  getAllPageModel(): Readonly<Record<string, unknown>> {
    return this.pageModels;
  }
}

function isStored(key: string, text: string): boolean {
  try {
    sessionStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}
