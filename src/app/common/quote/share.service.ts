/*
 * Takes a quote from the choice of a sharing method to the request that sends it. The sheet's
 * result leads either straight to sending a document or first to a dialog for the recipient, whose
 * answer is written into the open record. Both sending paths then request the price and start
 * their own request only from that step's next callback. The service keeps no state between calls:
 * the record and the product's settings are handed from method to method.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { MatBottomSheet } from '@angular/material/bottom-sheet';
import { MatDialog } from '@angular/material/dialog';
import { MatSnackBar } from '@angular/material/snack-bar';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { maskEmail } from '../fields/masks';
import { FilesService } from '../files/files.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { Globals } from '../session/globals';
import { DocumentClient, PreQuoteDocument } from './document-client';
import { Recipient, RecipientComponent, RecipientQuestion } from './share-recipient.component';
import { ShareSheetComponent, ShareSheetData, ShareWay } from './share-sheet.component';

export interface SharingSettings<R, P> {
  /** The product as the document service knows it: "devazu", "HMV" */
  productName: string;
  /** What goes out is priced once more before. */
  price: Step<R, P>;
  /** Writes into the record to whom the quote goes. */
  address(record: R, to: Recipient): void;
  /** Like a step's: any text returned is shown, and no link goes out. */
  prepareLink?(record: R): readonly string[];
  /** Has the back end send the customer a link with which to finish the proposal. */
  sendLink(record: R): Observable<Outcome<string>>;
}

const DOCUMENT_QUESTION = {
  title: 'Who gets the quote?',
  hint: 'It goes out with the price that you see.',
  action: 'Send the quote',
};
const LINK_QUESTION = {
  title: 'Who gets the link?',
  hint: 'The customer finishes the proposal with it. Plan and term then stay as they are.',
  action: 'Send the link',
};

/**
 * Hands a quote to the customer, before there is a proposal. Provide it in the component that
 * shares: its dialog has form fields, which get their look from the routes of that component.
 */
@Injectable()
export class ShareService {
  private readonly injector = inject(Injector);
  private readonly sheets = inject(MatBottomSheet);
  private readonly dialogs = inject(MatDialog);
  private readonly toasts = inject(MatSnackBar);
  private readonly documents = inject(DocumentClient);
  private readonly files = inject(FilesService);
  private readonly globals = inject(Globals);

  open<R extends QuoteFlags, P>(record: OpenRecord<R>, settings: SharingSettings<R, P>): void {
    const { mobile, email } = record.product.customer(record.value());
    const quoteId = record.product.quoteId(record.value());
    this.sheets
      .open<ShareSheetComponent, ShareSheetData, ShareWay>(ShareSheetComponent, {
        ariaLabel: 'Share this quote',
        data: { quoteId, mobile, email },
      })
      .afterDismissed()
      .subscribe((way) => {
        // A download needs no recipient, and a message can go straight to a known mobile number.
        // E-mail and link go through the dialog even if the contact details are known, and so does
        // a message when the number is empty. A sheet closed without a choice gives undefined and
        // matches neither branch.
        if (way === 'download' || (way === 'message' && mobile)) {
          this.sendDocument(way, record, settings);
        } else if (way) {
          this.askRecipient(way, record, settings);
        }
      });
  }

  private askRecipient<R extends QuoteFlags, P>(
    way: Exclude<ShareWay, 'download'>,
    record: OpenRecord<R>,
    settings: SharingSettings<R, P>,
  ): void {
    const { firstName, mobile, email } = record.product.customer(record.value());
    this.dialogs
      .open<RecipientComponent, RecipientQuestion, Recipient>(RecipientComponent, {
        injector: this.injector,
        data: {
          ...(way === 'link' ? LINK_QUESTION : DOCUMENT_QUESTION),
          recipient: { name: firstName, mobile, email },
        },
      })
      .afterClosed()
      .subscribe((recipient) => {
        // Closing the dialog without an answer ends here, before the record is changed or anything
        // is requested.
        if (!recipient) return;
        // Has to come before sending. The recipient isn't passed on to sendDocument, which reads
        // the mobile number and e-mail address from the record again.
        record.change((copy) => settings.address(copy, recipient));
        if (way === 'link') this.sendLink(record, settings);
        else this.sendDocument(way, record, settings);
      });
  }

  private sendDocument<R extends QuoteFlags, P>(
    way: Exclude<ShareWay, 'link'>,
    record: OpenRecord<R>,
    { price, productName }: SharingSettings<R, P>,
  ): void {
    // Only describes the request. It starts further down, once the price step calls its next
    // callback.
    const document: Step<R, PreQuoteDocument> = {
      waiting: way === 'download' ? 'Getting the document' : 'Sending the quote',
      send: (copy) => {
        const { mobile, email } = record.product.customer(copy);
        // Exactly one of the three flags is 'Yes' and the others are ''. For 'email', download and
        // sendPreQuoteWatsApp are both ''.
        return this.documents.getDocumentdata({
          productName,
          quoteId: record.product.quoteId(copy),
          emailId: email,
          mobileNo: mobile,
          download: way === 'download' ? 'Yes' : '',
          sendPreQuoteEmail: way === 'email' ? 'Yes' : '',
          sendPreQuoteWatsApp: way === 'message' ? 'Yes' : '',
        });
      },
      next: (copy, { pdf }) => {
        const { firstName, mobile, email } = record.product.customer(copy);
        if (way === 'download') {
          // Leaves out empty parts, so there is no stray hyphen: "Asha" and "Q7" give
          // "Asha-Q7.pdf", and without a first name the file is "Q7.pdf".
          const name = [firstName, record.product.quoteId(copy)].filter(Boolean).join('-');
          void this.files.open(pdf, `${name}.pdf`);
        } else if (way === 'email') {
          this.tell(`Quote sent to ${maskEmail(email)}`);
        } else {
          this.openMessage(mobile);
        }
      },
    };
    // The later next replaces the one in the price step, so the usual follow-up to pricing doesn't
    // run and the document request takes its place.
    record.reprice({ ...price, next: () => record.take(document) });
  }

  private sendLink<R extends QuoteFlags, P>(
    record: OpenRecord<R>,
    settings: SharingSettings<R, P>,
  ): void {
    // Shared by the price step and the link step, so the user sees one unchanged text while two
    // requests run.
    const waiting = 'Sending the link';
    const link: Step<R, string> = {
      waiting,
      send: (copy) => settings.sendLink(copy),
      accept: (copy) => {
        copy.sendLinkToCustomer = 'Yes';
      },
      next: () => `${record.product.root}/thank-you?status=preQuoteSendLinkToCustomer`,
    };
    const { price, prepareLink } = settings;
    record.take({
      ...price,
      waiting,
      // Merges both checks, because a plain override would drop the price step's own. prepareLink
      // runs first, so price.prepare sees any changes it made to the copy. One text from the first
      // and two from the second give three, and a missing check adds none.
      prepare: (copy) => [...(prepareLink?.(copy) ?? []), ...(price.prepare?.(copy) ?? [])],
      next: () => record.take(link),
    });
  }

  private openMessage(mobile: string): void {
    // Encoding matters for a number with a plus sign: "+" becomes "%2B", whereas a bare "+" in a
    // query can be read as a space.
    const address = `${this.globals.MESSAGING_PATH}/send?phone=${encodeURIComponent(mobile)}`;
    // window.open returns null when the browser blocks the window, and only then does the toast
    // offer the same address again.
    if (window.open(address)) return;
    // Some browsers open a new window only while a click is fresh.
    this.tell('The message is ready', 'Open')
      .onAction()
      .subscribe(() => window.open(address));
  }

  /**
   * Returns the toast's reference so that openMessage can wait for its button. A new toast
   * replaces one that is still showing.
   */
  private tell(text: string, action = 'OK') {
    return this.toasts.open(text, action, { duration: 6000, verticalPosition: 'top' });
  }
}
