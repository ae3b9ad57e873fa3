import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { isPaid } from '../../../common/product/paid';
import { SEND_LINK } from '../../../common/record/proposal-request';
import {
  FORM_ONLY,
  OUTDATED_FORM,
  PAPER_FORM_FLAGS,
} from '../../../common/summary/documents.rules';
import { openSummary } from '../../../common/summary/linked-quote';
import { saveChange } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isSigned } from '../../../common/summary/summary.rules';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { takePrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { sectionsOf } from './sections';

const WRONG_FORM_HINT = 'If this is the wrong picture, add the form again';

@Component({
  selector: 'app-health-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [settings]="settings" />`,
})
export default class HealthSummaryComponent {
  private readonly nirvasa = inject(NirvasaService);

  protected readonly record = openSummary(NIRVASA);
  protected readonly settings: SummarySettings<RootObject> = {
    backEnd: this.nirvasa,
    save: (record) => saveChange(this.nirvasa, { takePrice }, record),
    sections: sectionsOf,
    // It would go out as 0.
    hold: (record) =>
      NIRVASA.premium(record)
        ? undefined
        : {
            reason: 'This proposal has no price yet',
            shortReason: 'Price missing',
            change: { label: 'See the prices', screen: 'premium-details' },
          },
    documents: {
      ...FORM_ONLY,
      signedFormFlags: () => PAPER_FORM_FLAGS,
      // Once it is signed, the form is one of the documents on file. Nobody knows which, so another one is added.
      rows: (record, onFile) => {
        const rows = isPaid(record) ? [] : FORM_ONLY.rows(record, onFile);
        if (record.hasSignedForm !== 'Yes') return isSigned(record) ? [] : rows;
        const hint = isSigned(record) ? WRONG_FORM_HINT : OUTDATED_FORM;
        return rows.map((row) => ({ ...row, hint }));
      },
    },
    declaredStatuses: ['B'],
    proposal: ({ source }, call) => ({
      ...(call === 'getconsent' && SEND_LINK),
      referralStatus: source,
    }),
    submitsAfterConsent: ({ proposerDetails }) => !!proposerDetails.address1,
    offlinePaymentRules: () => AGENT_PAYMENT_RULES,
    canAskConsentByLink: () => true,
  };
}
