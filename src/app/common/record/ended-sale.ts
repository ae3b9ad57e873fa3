import { ModelDataService } from '../session/model-data.service';

/** For another sale, or to go on with this one. */
export function forgetEnd(pages: ModelDataService): void {
  pages.removeModel('transactionTime');
  pages.removeModel('thankyouModel');
}
