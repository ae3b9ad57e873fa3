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
import { READ_OUT } from '../look/read-out';
import { hasDraft } from '../record/drafts';
import { endScreen } from '../record/ended-sale';
import { lockedByLink } from '../record/locked';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { formsOf, placeOf, skippedIn } from '../record/place';
import { linkRequest } from '../record/proposal-request';
import { Step } from '../record/step';
import { Globals } from '../session/globals';
import { toReader } from '../session/reader';
import { DocumentClient, PreQuoteDocument } from './document-client';
import { markEmpty, Needed } from './needed';
import { Recipient, RecipientComponent, RecipientQuestion } from './share-recipient.component';
import {
  ShareChoice,
  ShareSheetComponent,
  ShareSheetData,
  ShareWay,
} from './share-sheet.component';

type DocumentWay = Exclude<ShareWay, 'link'>;

/** For products whose quotes may be mailed to anybody, while the buyer stays who they are. */
export interface MailSettings<R> {
  /** Who gets the quote has a place in the record, until somebody is named as the buyer. */
  asksName?: true;
  /** Writes into the record what the next price is asked for with. */
  address?(record: R, to: Recipient): void;
}

export interface SharingSettings<R, P = unknown> {
  /** Writes into the record to whom the quote goes, or its link: they are the buyer. */
  address?(record: R, to: Recipient): void;
  /** For products that the document service puts on paper. */
  document?: {
    /** As the service knows the product: "devazu", "HMV" */
    productName: string;
    ways: readonly DocumentWay[];
    mail?: MailSettings<R>;
    /** It is mailed to addresses of Ruvivo's staff, too. */
    takesStaff?: true;
  };
  /** For products whose customers can finish the proposal. */
  link?: {
    backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveGProposerDetails'>;
    /** Without these no link goes out. */
    needed?: readonly Needed[];
    /** Like a step's: any text returned is shown, and no link goes out. */
    prepare?(record: R): readonly string[];
    /** Where the price before a link is asked for in another way than the others. */
    price?(record: R): Observable<Outcome<P>>;
    /** What the request for the link says beside the usual. */
    proposal?(record: R): Partial<GProposal>;
  };
}

/** The same step, once nothing stands against it. */
export function checkedFirst<R, P>(
  step: Step<R, P>,
  check?: (record: R) => readonly string[],
): Step<R, P> {
  const prepare = (record: R) => [...(check?.(record) ?? []), ...(step.prepare?.(record) ?? [])];
  return { ...step, prepare };
}

/** Hands a quote to the customer, before there is a proposal. What goes out is priced once more before. */
export class Sharing<R extends QuoteFlags, P> {
  private readonly screen = inject(DestroyRef);
  private readonly sheets = inject(MatBottomSheet);
  private readonly dialogs = inject(MatDialog);
  private readonly toasts = inject(MatSnackBar);
  private readonly documents = inject(DocumentClient);
  private readonly files = inject(FilesService);
  private readonly globals = inject(Globals);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly documentQuestion = {
    title: toReader('Where should we send the quote?', 'Who should receive the quote?'),
    hint: 'We will send the quote with the price that you see now.',
    action: 'Send the quote',
  };
  private readonly becomesBuyers =
    `We will also save this mobile number and e-mail address as ${toReader('yours', 'the customer’s')}. ` +
    'We will send the consent code there.';
  private readonly linkQuestion = {
    title: toReader('Where should we send the link?', 'Who should receive the link?'),
    hint: toReader(
      'You can finish the proposal with this link.',
      'The customer can finish the proposal with this link.',
    ),
    action: 'Send the link',
  };

  constructor(
    private readonly record: OpenRecord<R>,
    private readonly price: Step<R, P>,
    private readonly settings: SharingSettings<R, P>,
  ) {}

  open(): void {
    const { product, value } = this.record;
    const { mobile, email } = product.customer(value());
    const { document, link } = this.settings;
    const ways: readonly ShareWay[] = [
      ...(document?.ways ?? []),
      ...(link ? ['link' as const] : []),
    ];
    const unsent = this.unsent();
    const names = unsent.map((address) => placeOf(product, address).name);
    this.sheets
      .open<ShareSheetComponent, ShareSheetData, ShareChoice>(ShareSheetComponent, {
        ariaLabel: 'Share this quote',
        data: {
          quoteId: product.quoteId(value()),
          mobile,
          email,
          ways,
          unsent: [...new Set(names)],
        },
      })
      .afterDismissed()
      .subscribe((way) => {
        if (way === 'unsent') void this.router.navigateByUrl(unsent[0]);
        else if (way === 'download' || (way === 'message' && mobile)) this.sendDocument(way);
        else if (way && (way !== 'link' || this.mayLink())) this.askRecipient(way);
      });
  }

  /** The other screens where something was typed that isn't in the quote yet. What this one asks can wait. */
  private unsent(): string[] {
    const { notes, product, value } = this.record;
    const left = [...skippedIn(product, value()), this.router.url.split('?')[0]];
    return formsOf(product).filter((form) => !left.includes(form) && hasDraft(notes, form));
  }

  /** Nobody is asked to whom a link goes that can't go out. */
  private mayLink(): boolean {
    const { needed = [], prepare } = this.settings.link!;
    const [empty] = markEmpty(needed);
    if (empty) this.messages.refuse(empty.root);
    const problems = prepare?.(structuredClone(this.record.value())) ?? [];
    this.messages.show(...problems);
    return !empty && !problems.length;
  }

  private askRecipient(way: Exclude<ShareWay, 'download'>): void {
    const { notes, product, value } = this.record;
    const mail = way === 'email' ? this.settings.document!.mail : undefined;
    const { address } = mail ?? this.settings;
    const [question, more] =
      way === 'link'
        ? [this.linkQuestion, lockedByLink(product)]
        : [this.documentQuestion, notes.isComplete && !mail ? this.becomesBuyers : ''];
    this.dialogs
      .open<RecipientComponent, RecipientQuestion, Recipient>(RecipientComponent, {
        ...READ_OUT,
        data: {
          ...question,
          hint: `${question.hint} ${more}`,
          recipient: product.customer(value()),
          isMessage: way === 'message',
          mail,
          refusesStaff: way === 'email' && !this.settings.document!.takesStaff,
        },
      })
      .afterClosed()
      .subscribe((recipient) => {
        if (!recipient) return;
        if (address) this.record.enter((copy) => address(copy, recipient));
        if (way === 'link') this.sendLink();
        else this.sendDocument(way, recipient);
      });
  }

  private sendDocument(way: DocumentWay, to?: Recipient): void {
    const { product } = this.record;
    const reached = (copy: R) => to ?? product.customer(copy);
    const isSent = way !== 'download';
    const document: Step<R, PreQuoteDocument> = {
      waiting: way === 'download' ? 'Getting the document' : 'Sending the quote',
      send: (copy) => {
        const { mobile, email } = reached(copy);
        return this.documents.getDocumentdata({
          productName: this.settings.document!.productName,
          quoteId: product.quoteId(copy),
          emailId: email,
          mobileNo: mobile,
          download: way === 'download' ? 'Yes' : '',
          sendPreQuoteEmail: way === 'email' ? 'Yes' : '',
          sendPreQuoteWatsApp: way === 'message' ? 'Yes' : '',
        });
      },
      next: (copy, { pdf, status }) => {
        const { firstName, mobile, email } = reached(copy);
        if (way === 'download') {
          const name = [firstName, product.quoteId(copy)].filter(Boolean).join('-');
          void this.files.open(pdf, `${name}.pdf`);
        } else if (way === 'email') {
          this.tell([`Quote sent to ${maskEmail(email)}`, status].filter(Boolean).join('. '));
        } else {
          this.openMessage(mobile);
        }
      },
    };
    this.record.reprice({
      ...this.price,
      ...(isSent && this.notSent('quote')),
      next: () => this.record.request({ ...document, ...(isSent && this.perhapsSent('quote')) }),
    });
  }

  private sendLink(): void {
    const waiting = 'Sending the link';
    const { backEnd, prepare, price, proposal } = this.settings.link!;
    const link: Step<R, string> = {
      waiting,
      send: (copy) =>
        backEnd.saveGProposerDetails({ ...linkRequest(this.record), ...proposal?.(copy) }),
      accept: (copy) => {
        copy.sendLinkToCustomer = 'Yes';
      },
      ...this.perhapsSent('link'),
      next: () => `${this.record.product.root}/${endScreen('preQuoteSendLinkToCustomer')}`,
    };
    // Once the link is out, the customer may change the quote, whether or not an answer comes.
    const known: Step<R, boolean> = {
      waiting,
      send: () => this.record.begin(true),
      ...this.notSent('link'),
      next: () => this.record.request(link),
    };
    const saved: Step<R, P> = {
      ...checkedFirst(this.price, prepare),
      ...(price && { send: price }),
      ...this.notSent('link'),
      waiting,
      enter: undefined, // what was typed has gone out before
      next: () => this.record.request(known),
    };
    this.record.take(saved);
  }

  /** The price is asked for first. "Try again" in the price bar would only ask for that, too. */
  private notSent(what: 'quote' | 'link'): Pick<Step<R, P>, 'refused'> {
    return { refused: () => this.messages.show(`The ${what} was not sent`) };
  }

  private perhapsSent(what: 'quote' | 'link'): Pick<Step<R, unknown>, 'refused'> {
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
  private openMessage(mobile: string): void {
    const address = `${this.globals.MESSAGING_PATH}/send?phone=91${mobile}`;
    if (window.open(address)) return;
    // Some browsers open a new window only while a click is fresh. It stays: there is no other way.
    const toast = this.tell('The message is ready', 'Open', 0);
    toast.onAction().subscribe(() => window.open(address));
    this.screen.onDestroy(() => toast.dismiss());
  }

  private tell(text: string, action = 'OK', duration = 6000) {
    return this.toasts.open(text, action, { duration, verticalPosition: 'top' });
  }
}
