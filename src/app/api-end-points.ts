import { inject, Injectable } from '@angular/core';
import { Globals } from './globals';

/** Addresses that belong to no product. */
@Injectable({ providedIn: 'root' })
export class ApiEndPoints {
  private readonly globals = inject(Globals);

  readonly apiUrls = {
    vivod: {
      getApiKey: `${this.globals.MASTER_PATH}/MasterData/getApiKey`,
      /** Quotes that wait for registration documents, and the documents' upload */
      validatedQuoteData: `${this.globals.RC_BACKEND_URL_PREFIX}/validatedQuoteData`,
      rcUpload: `${this.globals.RC_BACKEND_URL_PREFIX}/rcUpload`,
    },
  };
  readonly filteredEndPoints = this.apiUrls.vivod;
}
