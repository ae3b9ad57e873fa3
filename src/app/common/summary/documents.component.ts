/*
 * Shows an upload field for each document row, and combines what the back end has on file with
 * what happened on this page. A chosen file is sent through the current sale's `sendRequest`. A
 * refusal is stored under the document type and appears at that field, while a success updates the
 * sale's record, the file names shown and the parent, through `documentUploaded`. Stored files,
 * names and refusals are all looked up by `fileType`, which ties them to their row.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatSnackBar } from '@angular/material/snack-bar';
import { map } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { StoredDocument } from '../common.model';
import { ChosenFile } from '../files/document';
import { FilesService } from '../files/files.service';
import { UploadComponent } from '../files/upload.component';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { ProofsService } from '../saved-quote/proofs.service';
import {
  DocumentRow,
  OUTDATED_FORM_TEXT,
  OUTDATED_PROOF_TEXT,
  PROPOSAL_FORM,
} from './documents.rules';
import { SummarySettings } from './summary-settings';
import { hasCustomerAgreed, SummaryRecord } from './summary.rules';

/**
 * The failed kind of outcome. Its `messages` become the field's error text, and its `reason`
 * decides whether the field offers to send the file again.
 */
type Refusal = Extract<Outcome, { ok: false }>;

/** Lists the documents of a proposal: those that the back end has, and those that the user can upload. */
@Component({
  selector: 'ui-documents',
  imports: [UploadComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (row of documentRows(); track row.fileType) {
      @let stored = documentsByType()[row.fileType];
      @let outdated = stored && !row.readOnly ? getOutdatedDocumentMessage(row.fileType) : '';
      <ui-upload
        [label]="row.label"
        [hint]="outdated || row.hint"
        [fileName]="
          outdated
            ? ''
            : stored?.documentName ||
              uploadedFileNamesByType()[row.fileType] ||
              (stored ? 'On file' : '')
        "
        [isReadOnly]="
          row.readOnly ||
          (!allowsSeveralFiles() && !!uploadedFileNamesByType()[row.fileType] && !outdated)
        "
        [allowsSeveralFiles]="allowsSeveralFiles() && !outdated"
        [hidesViewButton]="!stored?.documentId"
        [acceptedExtensions]="allowedExtensions()"
        [error]="uploadRefusalsByType()[row.fileType]?.messages?.join(', ') ?? ''"
        [canResend]="uploadRefusalsByType()[row.fileType]?.reason === 'unanswered'"
        (fileChosen)="uploadDocument(row.fileType, $event)"
        (viewClicked)="getDocumentById(stored)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 10px;
    }
  `,
})
export class DocumentsComponent<R extends SummaryRecord> {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly summarySettings =
    input.required<Pick<SummarySettings<R>, 'backEnd' | 'documentRules'>>();
  /**
   * Each `fileType` should occur only once, because it is both the tracking key and the key for
   * names and refusals.
   */
  readonly documentRows = input.required<readonly DocumentRow[]>();
  /**
   * The order matters: if a type occurs twice, `documentsByType` keeps the later entry.
   */
  readonly storedDocuments = input.required<readonly StoredDocument[]>();
  /** Emits the type of a document when the back end has accepted its upload. */
  readonly documentUploaded = output<string>();

  private readonly filesService = inject(FilesService);
  private readonly messageService = inject(MessageService);
  private readonly proofsService = inject(ProofsService);
  private readonly snackBar = inject(MatSnackBar);
  private readonly destroyRef = inject(DestroyRef);

  // Not computed in the template, because "?." returns null there, and the upload component accepts only undefined.
  protected readonly allowedExtensions = computed(
    () => this.summarySettings().documentRules?.allowedExtensions,
  );
  /**
   * If this is false, a field becomes read-only after an upload on this page, unless its stored
   * document is outdated.
   */
  protected readonly allowsSeveralFiles = computed(
    () => !!this.summarySettings().documentRules?.allowsSeveralFiles,
  );
  /** The latest document of each type. */
  protected readonly documentsByType = computed<Partial<Record<string, StoredDocument>>>(() =>
    Object.fromEntries(this.storedDocuments().map((file) => [file.fileType, file])),
  );
  /** Names of the files that were uploaded on this page, by document type, for example "page1.pdf, page2.pdf". */
  protected readonly uploadedFileNamesByType = signal<Partial<Record<string, string>>>({});
  /**
   * An entry lasts until the next upload of the same type starts. Other types keep theirs.
   */
  protected readonly uploadRefusalsByType = signal<Partial<Record<string, Refusal>>>({});

  /**
   * Returns '' if the stored document is still valid. Any other text replaces the row's hint,
   * hides the old file name and opens the field for a new file. The template asks only about
   * stored documents in rows that aren't read-only.
   */
  protected getOutdatedDocumentMessage(fileType: string): string {
    const { product, value } = this.currentSale();
    if (fileType === PROPOSAL_FORM) return hasCustomerAgreed(value()) ? '' : OUTDATED_FORM_TEXT;
    return this.proofsService.isDocumentOfFormerProposer(product.quoteId(value()), fileType)
      ? OUTDATED_PROOF_TEXT
      : '';
  }

  protected uploadDocument(fileType: string, { name, data }: ChosenFile): void {
    const setRefusal = (refusal?: Refusal) =>
      this.uploadRefusalsByType.update((refusals) => ({ ...refusals, [fileType]: refusal }));
    // Clears the refusal of an earlier attempt, so that its error doesn't stay at the field during
    // the new one.
    setRefusal();
    this.currentSale().sendRequest({
      busyText: 'Sending the document',
      // The signed form's flags are spread after the defaults, so they win. For example, a record
      // with `documentUpload` "No" gives `isDigitalUpload: true`, but `PAPER_FORM_FLAGS` would
      // turn that into false and `hasUploadFile` into true. For other types the spread adds
      // nothing.
      send: (record) =>
        this.summarySettings()
          .backEnd.uploadDocument({
            quoteId: this.currentSale().product.quoteId(record),
            hasUploadFile: false,
            isDigitalUpload:
              !!this.summarySettings().documentRules?.reportsDigitalConsent ||
              record.documentUpload !== 'Yes',
            ...(fileType === PROPOSAL_FORM &&
              this.summarySettings().documentRules?.getSignedFormFlags?.(record)),
            declarations: 'No',
            fileType,
            fileName: name,
            fileData: data,
          })
          .pipe(
            map((outcome) => {
              if (outcome.ok) return outcome;
              setRefusal(outcome);
              // The outcome still counts as failed, but goes on without its messages, because the
              // field already shows them from `setRefusal`.
              return { ...outcome, messages: [] };
            }),
          ),
      applyReply: (record) => {
        const quoteId = this.currentSale().product.quoteId(record);
        this.proofsService.addProposerDocumentType(quoteId, fileType);
        // Only the signed form changes the record. From then on, `isDigitalUpload` defaults to
        // false for later uploads, unless the rules set `reportsDigitalConsent`.
        if (fileType !== PROPOSAL_FORM) return;
        record.documentUpload = 'Yes';
        this.proofsService.storeConsentProofs(quoteId, 'form');
      },
      next: (_, status) => {
        // False if the product takes one file per document, so the new name replaces the old one.
        // Otherwise "a.pdf" followed by "b.pdf" becomes "a.pdf, b.pdf".
        const previousNames = this.allowsSeveralFiles() && this.uploadedFileNamesByType()[fileType];
        const fileNames = previousNames ? `${previousNames}, ${name}` : name;
        this.uploadedFileNamesByType.update((names) => ({ ...names, [fileType]: fileNames }));
        this.snackBar.open(status || 'The document was sent', 'OK', {
          duration: 6000,
          verticalPosition: 'top',
        });
        this.documentUploaded.emit(fileType);
      },
    });
  }

  /**
   * The default value covers rows without a stored document, for which the template passes
   * undefined.
   */
  protected getDocumentById({ documentId, documentName }: Partial<StoredDocument> = {}): void {
    this.summarySettings()
      .backEnd.getDocumentById(documentId ?? '')
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // An empty name is passed on as undefined, so that it counts as missing.
        if (outcome.ok)
          void this.filesService.openDocument(outcome.value, documentName || undefined);
        else this.messageService.show(...outcome.messages);
      });
  }
}
