import { DestroyRef, inject } from '@angular/core';
import { MatBottomSheet } from '@angular/material/bottom-sheet';
import { MatDialog } from '@angular/material/dialog';
import { MatSnackBar } from '@angular/material/snack-bar';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { GProposal, QuoteFlags } from '../common.model';
import { maskEmail } from '../fields/masks';
import { FilesService } from '../files/files.service';
import { DIALOG_ARIA_OPTIONS } from '../look/dialog-description';
import { getPlanLockWarning } from '../product/locked';
import { getThankYouPath } from '../product/sale-end';
import {
  getFormAddresses,
  getSkippedScreenAddresses,
  getStepPosition,
} from '../product/screen-addresses';
import { CurrentSale } from '../record/current-sale';
import { hasDraftAt } from '../record/drafts';
import { MessageService } from '../record/message.service';
import { createProposalLinkRequest } from '../record/proposal-request';
import { Step } from '../record/step';
import { Globals } from '../session/globals';
import { getTextForUser } from '../session/text-for-user';
import { DocumentClient, PreQuoteDocument } from './document-client';
import {
  Recipient,
  RecipientDialogComponent,
  RecipientDialogData,
} from './recipient-dialog.component';
import { RequiredField, setRequiredFieldErrors } from './required-fields';
import {
  ShareMethod,
  ShareSheetComponent,
  ShareSheetData,
  ShareSheetResult,
} from './share-sheet.component';

type DocumentMethod = Exclude<ShareMethod, 'link'>;

/** Settings for products whose quotes can be sent by e-mail to anybody, not only to the proposer. */
export interface MailSettings<R> {
  /** Whether the dialog asks for a name in addition to the e-mail address. */
  asksName?: true;
  /** Writes the recipient into the record, before the price is requested. */
  applyRecipient?(record: R, recipient: Recipient): void;
}

export interface SharingSettings<R, P = unknown> {
  /** Writes the recipient of a quote or link into the record as the proposer. */
  applyRecipient?(record: R, recipient: Recipient): void;
  /** Set if the document service can create a PDF of the quote. */
  document?: {
    /** The document service's name for the product: "devazu" */
    productName: string;
    methods: readonly DocumentMethod[];
    mail?: MailSettings<R>;
    /** Whether the quote can be sent to staff of the bank Ruvivo. */
    acceptsStaffEmail?: true;
  };
  /** Set if the seller can send the customer a link to finish the proposal. */
  link?: {
    backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveGProposerDetails'>;
    /** Fields of the open form that the user has to fill in before sending a link. */
    requiredFields?: readonly RequiredField[];
    /** Prepares the record for the link, and returns error messages. If there are any, the link isn't sent. */
    prepareAndValidate?(record: R): readonly string[];
    /** Requests the price before a link is sent. By default, the price step's request is used. */
    lookUpPrice?(record: R): Observable<Outcome<P>>;
    getProposalDetails?(record: R): Partial<GProposal>;
  };
}

/** Adds a check to the step. If `findProblems` returns error messages, they are shown, and the step doesn't run. */
export function withExtraCheck<R, P>(
  step: Step<R, P>,
  findProblems?: (record: R) => readonly string[],
): Step<R, P> {
  const prepareAndValidate = (record: R) => [
    ...(findProblems?.(record) ?? []),
    ...(step.prepareAndValidate?.(record) ?? []),
  ];
  return { ...step, prepareAndValidate };
}

/**
 * Sends a quote, or a link to the quote. Requests the price first, so that the recipient doesn't get an outdated price.
 */
export class QuoteSharing<R extends QuoteFlags, P> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly bottomSheets = inject(MatBottomSheet);
  private readonly dialogs = inject(MatDialog);
  private readonly snackBar = inject(MatSnackBar);
  private readonly documentClient = inject(DocumentClient);
  private readonly filesService = inject(FilesService);
  private readonly globals = inject(Globals);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  private readonly quoteRecipientDialogTexts = {
    title: getTextForUser('Where should we send the quote?', 'Who should receive the quote?'),
    hint: 'We will send the quote with the price that you see now.',
    confirmLabel: 'Send the quote',
  };
  private readonly contactSavingWarning =
    `We will also save this mobile number and e-mail address as ${getTextForUser('yours', 'the customer’s')}. ` +
    'We will send the consent code there.';
  private readonly linkRecipientDialogTexts = {
    title: getTextForUser('Where should we send the link?', 'Who should receive the link?'),
    hint: getTextForUser(
      'You can finish the proposal with this link.',
      'The customer can finish the proposal with this link.',
    ),
    confirmLabel: 'Send the link',
  };

  constructor(
    private readonly currentSale: CurrentSale<R>,
    private readonly priceStep: Step<R, P>,
    private readonly sharingSettings: SharingSettings<R, P>,
  ) {}

  openShareSheet(): void {
    const { product, value } = this.currentSale;
    const { mobile, email } = product.customer(value());
    const { document, link } = this.sharingSettings;
    const methods: readonly ShareMethod[] = [
      ...(document?.methods ?? []),
      ...(link ? ['link' as const] : []),
    ];
    const unsentFormAddresses = this.findOtherUnsentFormAddresses();
    const unsentStepNames = unsentFormAddresses.map(
      (address) => getStepPosition(product, address).stepName,
    );
    this.bottomSheets
      .open<ShareSheetComponent, ShareSheetData, ShareSheetResult>(ShareSheetComponent, {
        ariaLabel: 'Share this quote',
        data: {
          quoteId: product.quoteId(value()),
          mobile,
          email,
          methods,
          unsentStepNames: [...new Set(unsentStepNames)],
        },
      })
      .afterDismissed()
      .subscribe((sheetResult) => {
        if (sheetResult === 'unsent') void this.router.navigateByUrl(unsentFormAddresses[0]);
        else if (sheetResult === 'download' || (sheetResult === 'message' && mobile))
          this.shareQuoteDocument(sheetResult);
        else if (
          sheetResult &&
          (sheetResult !== 'link' || this.checkLinkRequirementsAndShowErrors())
        )
          this.askForRecipientAndShare(sheetResult);
      });
  }

  /**
   * Returns the addresses of the forms in which the user has typed something without pressing "Continue", except the
   * open form.
   */
  private findOtherUnsentFormAddresses(): string[] {
    const { localState, product, value } = this.currentSale;
    const ignoredAddresses = [
      ...getSkippedScreenAddresses(product, value()),
      this.router.url.split('?')[0],
    ];
    return getFormAddresses(product).filter(
      (formAddress) =>
        !ignoredAddresses.includes(formAddress) && hasDraftAt(localState, formAddress),
    );
  }

  /**
   * Returns whether a link can be sent, and shows what is missing. Call this before the user is asked for the
   * recipient.
   */
  private checkLinkRequirementsAndShowErrors(): boolean {
    const { requiredFields = [], prepareAndValidate: findLinkProblems } =
      this.sharingSettings.link!;
    const [invalidField] = setRequiredFieldErrors(requiredFields);
    if (invalidField) this.messageService.showFormErrors(invalidField.root);
    const problems = findLinkProblems?.(structuredClone(this.currentSale.value())) ?? [];
    this.messageService.show(...problems);
    return !invalidField && !problems.length;
  }

  private askForRecipientAndShare(method: Exclude<ShareMethod, 'download'>): void {
    const { localState, product, value } = this.currentSale;
    const mailSettings = method === 'email' ? this.sharingSettings.document!.mail : undefined;
    const { applyRecipient } = mailSettings ?? this.sharingSettings;
    const [dialogTexts, warning] =
      method === 'link'
        ? [this.linkRecipientDialogTexts, getPlanLockWarning(product)]
        : [
            this.quoteRecipientDialogTexts,
            localState.isComplete && !mailSettings ? this.contactSavingWarning : '',
          ];
    this.dialogs
      .open<RecipientDialogComponent, RecipientDialogData, Recipient>(RecipientDialogComponent, {
        ...DIALOG_ARIA_OPTIONS,
        data: {
          ...dialogTexts,
          hint: `${dialogTexts.hint} ${warning}`,
          recipient: product.customer(value()),
          isSentAsMessage: method === 'message',
          emailToAnyone: mailSettings,
          refusesStaffEmail:
            method === 'email' && !this.sharingSettings.document!.acceptsStaffEmail,
        },
      })
      .afterClosed()
      .subscribe((recipient) => {
        if (!recipient) return;
        if (applyRecipient)
          this.currentSale.applyEntries((record) => applyRecipient(record, recipient));
        if (method === 'link') this.sendProposalLink();
        else this.shareQuoteDocument(method, recipient);
      });
  }

  private shareQuoteDocument(method: DocumentMethod, recipient?: Recipient): void {
    const { product } = this.currentSale;
    const getRecipient = (record: R) => recipient ?? product.customer(record);
    const isSentToRecipient = method !== 'download';
    const documentStep: Step<R, PreQuoteDocument> = {
      busyText: method === 'download' ? 'Getting the document' : 'Sending the quote',
      send: (record) => {
        const { mobile, email } = getRecipient(record);
        return this.documentClient.getDocumentdata({
          productName: this.sharingSettings.document!.productName,
          quoteId: product.quoteId(record),
          emailId: email,
          mobileNo: mobile,
          download: method === 'download' ? 'Yes' : '',
          sendPreQuoteEmail: method === 'email' ? 'Yes' : '',
          sendPreQuoteWatsApp: method === 'message' ? 'Yes' : '',
        });
      },
      next: (record, { pdf, status }) => {
        const { firstName, mobile, email } = getRecipient(record);
        if (method === 'download') {
          const fileName = [firstName, product.quoteId(record)].filter(Boolean).join('-');
          void this.filesService.openDocument(pdf, `${fileName}.pdf`);
        } else if (method === 'email') {
          this.showToast([`Quote sent to ${maskEmail(email)}`, status].filter(Boolean).join('. '));
        } else {
          this.openMessagingApp(mobile);
        }
      },
    };
    this.currentSale.reprice({
      ...this.priceStep,
      ...(isSentToRecipient && this.createNotSentHandler('quote')),
      next: () =>
        this.currentSale.sendRequest({
          ...documentStep,
          ...(isSentToRecipient && this.createUnansweredRequestHandler('quote')),
        }),
    });
  }

  private sendProposalLink(): void {
    const busyText = 'Sending the link';
    const { backEnd, prepareAndValidate, lookUpPrice, getProposalDetails } =
      this.sharingSettings.link!;
    const linkStep: Step<R, string> = {
      busyText,
      send: (record) =>
        backEnd.saveGProposerDetails({
          ...createProposalLinkRequest(this.currentSale),
          ...getProposalDetails?.(record),
        }),
      applyReply: (record) => {
        record.sendLinkToCustomer = 'Yes';
      },
      ...this.createUnansweredRequestHandler('link'),
      next: () =>
        `${this.currentSale.product.root}/${getThankYouPath('preQuoteSendLinkToCustomer')}`,
    };
    // Loads the saved quote before the link is sent, so that the app can detect the customer's changes afterwards.
    const loadSavedQuoteStep: Step<R, boolean> = {
      busyText,
      send: () => this.currentSale.refreshMergeBaseAndCheckPaid(true),
      ...this.createNotSentHandler('link'),
      next: () => this.currentSale.sendRequest(linkStep),
    };
    const updatePriceStep: Step<R, P> = {
      ...withExtraCheck(this.priceStep, prepareAndValidate),
      ...(lookUpPrice && { send: lookUpPrice }),
      ...this.createNotSentHandler('link'),
      busyText,
      applyEntries: undefined, // the entries were sent before the share sheet opened
      next: () => this.currentSale.sendRequest(loadSavedQuoteStep),
    };
    this.currentSale.submit(updatePriceStep);
  }

  /**
   * Tells the user that nothing was sent if an earlier request fails, such as the price request. "Try again" in the
   * price bar repeats only the price request, and sends nothing, either.
   */
  private createNotSentHandler(sharedItem: 'quote' | 'link'): Pick<Step<R, P>, 'onRefusal'> {
    return { onRefusal: () => this.messageService.show(`The ${sharedItem} was not sent`) };
  }

  private createUnansweredRequestHandler(
    sharedItem: 'quote' | 'link',
  ): Pick<Step<R, unknown>, 'onRefusal'> {
    const message = `The ${sharedItem} may have been sent anyway. Check whether it has arrived before you send it again`;
    return {
      onRefusal: (reason) => {
        if (reason !== 'unanswered') return;
        if (sharedItem === 'link') this.currentSale.updateLocalState({ isPerhapsSent: true });
        this.messageService.show(message);
      },
    };
  }

  /** Opens a chat with an Indian mobile number in the messaging app. */
  private openMessagingApp(mobile: string): void {
    const chatUrl = `${this.globals.MESSAGING_PATH}/send?phone=91${mobile}`;
    if (window.open(chatUrl)) return;
    // Some browsers allow a new window only right after a click, so offer a button for it. The toast stays until the
    // user closes it, because there is no other way to open the app.
    const toast = this.showToast('The message is ready', 'Open', 0);
    toast.onAction().subscribe(() => window.open(chatUrl));
    this.destroyRef.onDestroy(() => toast.dismiss());
  }

  private showToast(text: string, action = 'OK', duration = 6000) {
    return this.snackBar.open(text, action, { duration, verticalPosition: 'top' });
  }
}
