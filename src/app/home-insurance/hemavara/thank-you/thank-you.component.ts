/*
 * Ends a sale by handing the current record and this product's settings to the shared end-of-sale
 * component. The settings are callbacks that read the record when they are called, plus fixed
 * fields to upload with the declarations. The consent part decides what the proposal contains once
 * the customer has agreed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { DeclarationsUpload, ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { getPolicyPeriod } from '../../shared/home.model';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraProposal, HemavaraService } from '../hemavara.service';

/**
 * Shared by both upload steps below, so a change here affects the upload after the proposal and
 * the one after offline consent.
 */
const OFFLINE_CONSENT_FIELDS: DeclarationsUpload = { offlineConsent: 'Yes' };

/**
 * Renames fields for the proposal: the record's `quoteStatus` goes out as `referralStatus`, or as
 * '' if unset, and `auth` goes out as `authData`, with `authenticationData` explicitly undefined.
 */
function getProposalFieldsAfterConsent({
  auth,
  quoteStatus: referralStatus = '',
}: HomePolicyDetails) {
  return {
    referralStatus,
    authenticationData: undefined,
    authData: auth,
  } satisfies Partial<HemavaraProposal>;
}

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [currentSale]="currentSale" [thankYouSettings]="thankYouSettings" />`,
})
export default class ThankYouComponent {
  protected readonly currentSale = new CurrentSale(HEMAVARA);
  protected readonly thankYouSettings: ThankYouSettings<HomePolicyDetails> = {
    backEnd: inject(HemavaraService),
    getCoveredText: ({ proposer: { firstName } }) => `${firstName}'s home`,
    // The period is a list whose first item is the start date.
    getStartDate: (record) => getPolicyPeriod(record)[0],
    consent: {
      getProposerAddress: ({ proposer }) => proposer.addressLine1,
      getProposalFields: getProposalFieldsAfterConsent,
      declarationsUploadAfterProposal: OFFLINE_CONSENT_FIELDS,
      declarationsUploadAfterOfflineConsent: OFFLINE_CONSENT_FIELDS,
    },
  };
}
