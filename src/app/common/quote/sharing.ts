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
import { DIALOG_DESCRIPTION } from '../look/dialog-description';
import { lockWarning } from '../product/locked';
import { thankYouScreen } from '../product/sale-end';
import { formAddresses, positionOf, skippedAddresses } from '../product/screen-addresses';
import { hasDraft } from '../record/drafts';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { linkRequest } from '../record/proposal-request';
import { Step } from '../record/step';
import { Globals } from '../session/globals';
import { textForUser } from '../session/text-for-user';
import { DocumentClient, PreQuoteDocument } from './document-client';
import {
  Recipient,
  RecipientDialogComponent,
  RecipientDialogData,
} from './recipient-dialog.component';
import { markMissing, RequiredField } from './required-fields';
import {
  ShareMethod,
  ShareSheetComponent,
  ShareSheetData,
  ShareSheetResult,
} from './share-sheet.component';

type DocumentMethod = Exclude<ShareMethod, 'link'>;

/** For products whose quotes may be mailed to anybody, while the buyer stays who they are. */
export interface MailSettings<R> {
  /** Who gets the quote has a place in the record, until somebody is named as the buyer. */
  asksName?: true;
  /** Writes into the record what the next price is asked for with. */
  enterRecipient?(record: R, to: Recipient): void;
}

export interface SharingSettings<R, P = unknown> {
  /** Writes into the record to whom the quote goes, or its link: they are the buyer. */
  enterRecipient?(record: R, to: Recipient): void;
  /** For products that the document service puts on paper. */
  document?: {
    /** As the service knows the product: "devazu", "HMV" */
    productName: string;
    methods: readonly DocumentMethod[];
    mail?: MailSettings<R>;
    /** It is mailed to addresses of Ruvivo's staff, too. */
    acceptsStaffEmail?: true;
  };
  /** For products whose customers can finish the proposal. */
  link?: {
    backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveGProposerDetails'>;
    /** Without these no link goes out. */
    requiredFields?: readonly RequiredField[];
    /** Like a step's: any text returned is shown, and no link goes out. */
    prepare?(record: R): readonly string[];
    /** Where the price before a link is asked for in another way than the others. */
    lookUpPrice?(record: R): Observable<Outcome<P>>;
    /** What the request for the link says beside the usual. */
    proposalDetails?(record: R): Partial<GProposal>;
  };
}

/** The same step, once nothing stands against it. */
export function withCheck<R, P>(
  step: Step<R, P>,
  check?: (record: R) => readonly string[],
): Step<R, P> {
  const prepare = (record: R) => [...(check?.(record) ?? []), ...(step.prepare?.(record) ?? [])];
  return { ...step, prepare };
}

/** Hands a quote to the customer, before there is a proposal. What goes out is priced once more before. */
export class Sharing<R extends QuoteFlags, P> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly sheets = inject(MatBottomSheet);
  private readonly dialogs = inject(MatDialog);
  private readonly toasts = inject(MatSnackBar);
  private readonly documents = inject(DocumentClient);
  private readonly files = inject(FilesService);
  private readonly globals = inject(Globals);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly documentQuestion = {
    title: textForUser('Where should we send the quote?', 'Who should receive the quote?'),
    hint: 'We will send the quote with the price that you see now.',
    action: 'Send the quote',
  };
  private readonly contactWarning =
    `We will also save this mobile number and e-mail address as ${textForUser('yours', 'the customer’s')}. ` +
    'We will send the consent code there.';
  private readonly linkQuestion = {
    title: textForUser('Where should we send the link?', 'Who should receive the link?'),
    hint: textForUser(
      'You can finish the proposal with this link.',
      'The customer can finish the proposal with this link.',
    ),
    action: 'Send the link',
  };

  constructor(
    private readonly record: OpenRecord<R>,
    private readonly priceStep: Step<R, P>,
    private readonly settings: SharingSettings<R, P>,
  ) {}

  openSheet(): void {
    const { product, value } = this.record;
    const { mobile, email } = product.customer(value());
    const { document, link } = this.settings;
    const methods: readonly ShareMethod[] = [
      ...(document?.methods ?? []),
      ...(link ? ['link' as const] : []),
    ];
    const unsent = this.unsentForms();
    const names = unsent.map((address) => positionOf(product, address).name);
    this.sheets
      .open<ShareSheetComponent, ShareSheetData, ShareSheetResult>(ShareSheetComponent, {
        ariaLabel: 'Share this quote',
        data: {
          quoteId: product.quoteId(value()),
          mobile,
          email,
          methods,
          unsentSteps: [...new Set(names)],
        },
      })
      .afterDismissed()
      .subscribe((method) => {
        if (method === 'unsent') void this.router.navigateByUrl(unsent[0]);
        else if (method === 'download' || (method === 'message' && mobile))
          this.sendDocument(method);
        else if (method && (method !== 'link' || this.checkLink())) this.askRecipient(method);
      });
  }

  /** The other screens where something was typed that isn't in the quote yet. What this one asks can wait. */
  private unsentForms(): string[] {
    const { notes, product, value } = this.record;
    const ignoredAddresses = [...skippedAddresses(product, value()), this.router.url.split('?')[0]];
    return formAddresses(product).filter(
      (form) => !ignoredAddresses.includes(form) && hasDraft(notes, form),
    );
  }

  /** Nobody is asked to whom a link goes that can't go out. */
  private checkLink(): boolean {
    const { requiredFields = [], prepare } = this.settings.link!;
    const [empty] = markMissing(requiredFields);
    if (empty) this.messages.showFormErrors(empty.root);
    const problems = prepare?.(structuredClone(this.record.value())) ?? [];
    this.messages.show(...problems);
    return !empty && !problems.length;
  }

  private askRecipient(method: Exclude<ShareMethod, 'download'>): void {
    const { notes, product, value } = this.record;
    const mail = method === 'email' ? this.settings.document!.mail : undefined;
    const { enterRecipient } = mail ?? this.settings;
    const [question, warning] =
      method === 'link'
        ? [this.linkQuestion, lockWarning(product)]
        : [this.documentQuestion, notes.isComplete && !mail ? this.contactWarning : ''];
    this.dialogs
      .open<RecipientDialogComponent, RecipientDialogData, Recipient>(RecipientDialogComponent, {
        ...DIALOG_DESCRIPTION,
        data: {
          ...question,
          hint: `${question.hint} ${warning}`,
          recipient: product.customer(value()),
          isMessage: method === 'message',
          mail,
          refusesStaff: method === 'email' && !this.settings.document!.acceptsStaffEmail,
        },
      })
      .afterClosed()
      .subscribe((recipient) => {
        if (!recipient) return;
        if (enterRecipient) this.record.enter((copy) => enterRecipient(copy, recipient));
        if (method === 'link') this.sendLink();
        else this.sendDocument(method, recipient);
      });
  }

  private sendDocument(method: DocumentMethod, to?: Recipient): void {
    const { product } = this.record;
    const recipientOf = (copy: R) => to ?? product.customer(copy);
    const isSent = method !== 'download';
    const document: Step<R, PreQuoteDocument> = {
      waiting: method === 'download' ? 'Getting the document' : 'Sending the quote',
      send: (copy) => {
        const { mobile, email } = recipientOf(copy);
        return this.documents.getDocumentdata({
          productName: this.settings.document!.productName,
          quoteId: product.quoteId(copy),
          emailId: email,
          mobileNo: mobile,
          download: method === 'download' ? 'Yes' : '',
          sendPreQuoteEmail: method === 'email' ? 'Yes' : '',
          sendPreQuoteWatsApp: method === 'message' ? 'Yes' : '',
        });
      },
      next: (copy, { pdf, status }) => {
        const { firstName, mobile, email } = recipientOf(copy);
        if (method === 'download') {
          const name = [firstName, product.quoteId(copy)].filter(Boolean).join('-');
          void this.files.open(pdf, `${name}.pdf`);
        } else if (method === 'email') {
          this.showToast([`Quote sent to ${maskEmail(email)}`, status].filter(Boolean).join('. '));
        } else {
          this.openMessagingApp(mobile);
        }
      },
    };
    this.record.reprice({
      ...this.priceStep,
      ...(isSent && this.onNotSent('quote')),
      next: () => this.record.request({ ...document, ...(isSent && this.onPerhapsSent('quote')) }),
    });
  }

  private sendLink(): void {
    const waiting = 'Sending the link';
    const { backEnd, prepare, lookUpPrice, proposalDetails } = this.settings.link!;
    const linkStep: Step<R, string> = {
      waiting,
      send: (copy) =>
        backEnd.saveGProposerDetails({ ...linkRequest(this.record), ...proposalDetails?.(copy) }),
      accept: (copy) => {
        copy.sendLinkToCustomer = 'Yes';
      },
      ...this.onPerhapsSent('link'),
      next: () => `${this.record.product.root}/${thankYouScreen('preQuoteSendLinkToCustomer')}`,
    };
    // Once the link is out, the customer may change the quote, whether or not an answer comes.
    const baseStep: Step<R, boolean> = {
      waiting,
      send: () => this.record.readBase(true),
      ...this.onNotSent('link'),
      next: () => this.record.request(linkStep),
    };
    const saveStep: Step<R, P> = {
      ...withCheck(this.priceStep, prepare),
      ...(lookUpPrice && { send: lookUpPrice }),
      ...this.onNotSent('link'),
      waiting,
      enter: undefined, // what was typed has gone out before
      next: () => this.record.request(baseStep),
    };
    this.record.submit(saveStep);
  }

  /** The price is asked for first. "Try again" in the price bar would only ask for that, too. */
  private onNotSent(what: 'quote' | 'link'): Pick<Step<R, P>, 'refused'> {
    return { refused: () => this.messages.show(`The ${what} was not sent`) };
  }

  private onPerhapsSent(what: 'quote' | 'link'): Pick<Step<R, unknown>, 'refused'> {
    const words = `The ${what} may have been sent anyway. Check whether it has arrived before you send it again`;
    return {
      refused: (reason) => {
        if (reason !== 'unanswered') return;
        if (what === 'link') this.record.note({ isPerhapsSent: true });
        this.messages.show(words);
      },
    };
  }

  /** The messaging app knows numbers only with their country's. */
  private openMessagingApp(mobile: string): void {
    const address = `${this.globals.MESSAGING_PATH}/send?phone=91${mobile}`;
    if (window.open(address)) return;
    // Some browsers open a new window only while a click is fresh. It stays: there is no other way.
    const toast = this.showToast('The message is ready', 'Open', 0);
    toast.onAction().subscribe(() => window.open(address));
    this.destroyRef.onDestroy(() => toast.dismiss());
  }

  private showToast(text: string, action = 'OK', duration = 6000) {
    return this.toasts.open(text, action, { duration, verticalPosition: 'top' });
  }
}
