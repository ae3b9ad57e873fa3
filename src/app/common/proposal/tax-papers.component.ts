/*
 * Collects a tax document in a form that is created outside the component and may outlive it. The
 * chosen paper decides which field is enabled, and so which one counts for validity. The component
 * adds the product's rules to the PAN field, and on opening can also attach a check by the back
 * end, whose result reaches the form as validation errors or a pending state. The PAN stays in the
 * form, whereas an uploaded file goes straight into the sale's record, and the form holds just its
 * name.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  OnInit,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import {
  distinctUntilChanged,
  EMPTY,
  map,
  NEVER,
  Observable,
  of,
  skip,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { Outcome } from '../backend/outcome';
import { emitNoReplyThenLateReply } from '../backend/short-timeout';
import { ChoiceComponent } from '../fields/choice.component';
import { createControlState, createFormSignal } from '../fields/control-state';
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { panValidator, required } from '../fields/validators';
import { ChosenFile } from '../files/document';
import { FilesService } from '../files/files.service';
import { UploadComponent } from '../files/upload.component';
import { CurrentSale } from '../record/current-sale';
import { STORAGE_FULL_MESSAGE } from '../record/drafts';
import { MessageService } from '../record/message.service';
import { getTextForUser } from '../session/text-for-user';
import { readTaxEntries, TaxPapers } from './tax-papers.rules';

const MISSING_PAPER_MESSAGE = 'Please Enter Pan or Upload Form 60 To proceed Further';
const FORM_60_LABEL = 'Signed Form 60';

/** With 'none', the PAN is optional. */
export type RequiredTaxDocument = 'PAN or Form 60' | 'PAN' | 'none';

/**
 * An outcome refused with the reason "taken" blocks the PAN; other outcomes let the user go on.
 * `birthDate` is empty if the component has no birth date control.
 */
export type CheckPan<R> = (record: R, panNumber: string, birthDate: string) => Observable<Outcome>;

/**
 * These arrays are created once because Angular removes validators by reference. Calling
 * `required` anew for each change would leave the old validators on the field.
 */
const PAN_VALIDATORS: Readonly<Record<RequiredTaxDocument, ValidatorFn[]>> = {
  'PAN or Form 60': required(MISSING_PAPER_MESSAGE),
  PAN: required('Enter the PAN'),
  none: [],
};

export type TaxForm = ReturnType<typeof createTaxForm>;

/**
 * Angular leaves disabled controls out of a group's validity, so with "Form 60" an empty PAN
 * doesn't block the form, and with "PAN" a missing file doesn't. Until `paper` gets its first
 * value, both fields are enabled.
 */
export function createTaxForm() {
  const paper = textControl();
  const panNumber = textControl(panValidator);
  const fileName = textControl(required(MISSING_PAPER_MESSAGE));
  paper.valueChanges.subscribe((chosenPaper) => {
    setEnabled(panNumber, chosenPaper === 'PAN');
    setEnabled(fileName, chosenPaper === 'Form 60');
  });
  return new FormGroup({ paper, panNumber, fileName });
}

/**
 * Asks for the PAN, or for a signed Form 60 if the product accepts that instead. An uploaded file is stored in the
 * record at once.
 */
@Component({
  selector: 'ui-tax-papers',
  imports: [ChoiceComponent, TextComponent, UploadComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @if (requiredPaper() === 'PAN or Form 60') {
      <ui-choice
        [label]="paperChoiceLabel"
        [options]="['PAN', 'Form 60']"
        [control]="fields.paper"
      />
    }
    @if (selectedPaper() === 'PAN') {
      <ui-text
        isUppercase
        [label]="requiredPaper() === 'none' ? 'PAN (optional)' : 'PAN'"
        hint="10 letters and digits, as on the card"
        format="letters-digits"
        [maxLength]="10"
        [control]="fields.panNumber"
      />
    } @else {
      <ui-upload
        [label]="form60Label()"
        [fileName]="form60FileState.value() ?? ''"
        [error]="form60FileState.error()"
        [maxMegabytes]="maxMegabytes"
        [hidesViewButton]="!getTaxPapers()(currentSale().value()).uploadForm"
        (fileChosen)="storeForm60File($event)"
        (viewClicked)="openForm60File()"
      />
    }
  `,
  host: { class: 'stack' },
})
export class TaxPapersComponent<R extends object> implements OnInit {
  readonly form = input.required<TaxForm>();
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly getTaxPapers = input.required<(record: R) => TaxPapers>();
  readonly requiredPaper = input<RequiredTaxDocument>('PAN or Form 60');
  /** Asks the back end whether the PAN belongs to another customer. By default, this isn't checked. */
  readonly checkPan = input<CheckPan<R>>();
  /** The proposer's date of birth, which `checkPan` needs. */
  readonly birthDateControl = input<FormControl<string>>();

  /** The largest size of the Form 60. The file is kept in session storage, which has no room for larger ones. */
  protected readonly maxMegabytes = 2;
  protected readonly paperChoiceLabel = getTextForUser('You have', 'The proposer has');
  private readonly filesService = inject(FilesService);
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly form60Label = signal(FORM_60_LABEL);
  /**
   * Turns the choice into a signal, so that the template and the effect below react to it although
   * the form itself isn't one.
   */
  protected readonly selectedPaper = createFormSignal(
    this.form,
    ({ controls }) => controls.paper.value,
  );
  protected readonly form60FileState = createControlState(
    computed(() => this.form().controls.fileName),
    this.form60Label,
  );

  constructor() {
    // Runs again when the form, the required document or the chosen paper changes.
    effect((onCleanup) => {
      const { paper, panNumber } = this.form().controls;
      const requiredPaper = this.requiredPaper();
      // For example, a draft with "Form 60" for a product that requires the PAN is switched to
      // "PAN", which also enables the PAN field. Without this, the upload would stay visible with
      // no choice to leave it.
      const isForm60Refused =
        requiredPaper !== 'PAN or Form 60' && this.selectedPaper() === 'Form 60';
      // Changing controls runs their subscribers at once. Signals read there must not become
      // dependencies of this effect.
      untracked(() => {
        if (isForm60Refused) paper.setValue('PAN');
        panNumber.addValidators(PAN_VALIDATORS[requiredPaper]);
        panNumber.updateValueAndValidity();
      });
      // Uses the value from the run that added the validators, so going from "PAN" to "none" takes
      // away the rule that the PAN is required.
      onCleanup(() => panNumber.removeValidators(PAN_VALIDATORS[requiredPaper]));
    });
  }

  ngOnInit(): void {
    // A draft may contain the name of a file that the record no longer has.
    this.form().controls.fileName.setValue(
      readTaxEntries(this.getTaxPapers()(this.currentSale().value())).fileName,
    );
    const checkPan = this.checkPan();
    if (!checkPan) return;
    const { panNumber } = this.form().controls;
    // Both validators below read these two variables, so a change takes effect only when the field
    // is validated again.
    let panProblem = '';
    let isCheckingPan = false;
    panNumber.addValidators(() => (panProblem ? { taken: panProblem } : null));
    // While the back end checks the PAN, the field stays pending, so that "Continue" waits for the reply.
    panNumber.addAsyncValidators(() => (isCheckingPan ? NEVER : of(null)));
    // Validating again also emits the unchanged PAN through `valueChanges`. `distinctUntilChanged`
    // drops that repeat, which would otherwise start the check again without end.
    const setPanProblem = (text: string, isPending = false) => {
      panProblem = text;
      isCheckingPan = isPending;
      panNumber.updateValueAndValidity();
    };
    // The recorded PAN comes first as the value to compare with, and `skip` drops it. If the field
    // holds the same PAN, nothing is checked; a different valid PAN from a draft is checked at
    // once. `panValidator` is called directly, as the field's own validity includes the "taken"
    // error and would turn a refused PAN into an empty one. An incomplete PAN becomes empty, which
    // clears the old problem and, through `switchMap`, drops a reply still under way.
    panNumber.valueChanges
      .pipe(
        startWith(panNumber.value),
        map((typedPan) => (panValidator(panNumber) ? '' : typedPan.toUpperCase())),
        startWith(this.getTaxPapers()(this.currentSale().value()).panNumber), // a recorded PAN isn't checked again
        distinctUntilChanged(),
        skip(1),
        tap((typedPan) => setPanProblem('', !!typedPan)),
        switchMap((typedPan) =>
          typedPan
            ? checkPan(
                this.currentSale().value(),
                typedPan,
                this.birthDateControl()?.value ?? '',
              ).pipe(emitNoReplyThenLateReply())
            : EMPTY,
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => {
        // Any outcome ends the pending state. A failure for another reason leaves no error, so it
        // doesn't stop the sale.
        const isTaken = !outcome.ok && outcome.reason === 'taken';
        setPanProblem(isTaken ? outcome.messages.join(', ') : '');
      });
  }

  /**
   * The old file is read first, because it has to be put back if the record with the new one
   * doesn't fit into storage. The form gets the new name only after storing succeeds, so it keeps
   * naming the file that the record holds.
   */
  protected storeForm60File({ name, data }: ChosenFile): void {
    const { uploadForm, fileName } = this.getTaxPapers()(this.currentSale().value());
    this.setForm60File({ uploadForm: data, fileName: name });
    if (this.currentSale().storeRecord()) return this.form().controls.fileName.setValue(name);
    this.setForm60File({ uploadForm, fileName });
    this.messageService.show(STORAGE_FULL_MESSAGE);
  }

  protected openForm60File(): void {
    const { uploadForm = '', fileName } = this.getTaxPapers()(this.currentSale().value());
    void this.filesService.openDocument(uploadForm, fileName);
  }

  /**
   * `getTaxPapers` must return the object inside the record and not a copy, or the assignment
   * would be lost.
   */
  private setForm60File(file: Pick<TaxPapers, 'uploadForm' | 'fileName'>): void {
    this.currentSale().editRecord((editedRecord) =>
      assignKnownFields(this.getTaxPapers()(editedRecord), file),
    );
  }
}
