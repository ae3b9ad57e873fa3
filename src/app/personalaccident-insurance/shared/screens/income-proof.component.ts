/*
 * Writes a chosen file straight into the insured person's entry in the record and stores the
 * record, while the form control holds only the file's name. The record is therefore the source
 * for viewing the file, and the control serves for display and validation. If storing fails, the
 * earlier proof is put back, so the record and the control still match.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { assignKnownFields } from '../../../common/assign-to';
import { createControlState } from '../../../common/fields/control-state';
import { ChosenFile } from '../../../common/files/document';
import { FilesService } from '../../../common/files/files.service';
import { UploadComponent } from '../../../common/files/upload.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { STORAGE_FULL_MESSAGE } from '../../../common/record/drafts';
import { MessageService } from '../../../common/record/message.service';
import { CalculatePremiumRequest, IncomeProof } from '../plan.model';

/**
 * Field for the income proof of a person with a high death cover. Stores the file at once, not when the form is
 * submitted.
 */
@Component({
  selector: 'app-income-proof',
  imports: [UploadComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-upload
      label="Income proof"
      [fileName]="fileNameControlState.value() ?? ''"
      [error]="fileNameControlState.error()"
      [hidesViewButton]="!getIncomeProof().uploadIncomeProof"
      [maxMegabytes]="1"
      (fileChosen)="saveIncomeProof($event)"
      (viewClicked)="openIncomeProof()"
    />
  `,
})
export class IncomeProofComponent implements OnInit {
  readonly currentSale = input.required<CurrentSale<CalculatePremiumRequest>>();
  readonly insuredIndex = input.required<number>();
  readonly fileNameControl = input.required<FormControl<string>>();

  private readonly filesService = inject(FilesService);
  private readonly messageService = inject(MessageService);
  protected readonly fileNameControlState = createControlState(
    this.fileNameControl,
    signal('Income proof'),
  );

  /**
   * The required inputs have no value yet in the constructor, so this has to wait for ngOnInit.
   * Without a file in the record, the control takes the record's file name or becomes empty, so a
   * name from the draft can't pass for an uploaded file.
   */
  ngOnInit(): void {
    const { incomeProofFileName = '', uploadIncomeProof } = this.getIncomeProof();
    if (!uploadIncomeProof) this.fileNameControl().setValue(incomeProofFileName); // the draft may name a file that the record doesn't have
  }

  protected saveIncomeProof({ data, name }: ChosenFile): void {
    // Remembers the three earlier values before they are overwritten, because they are needed if
    // the record can't be stored.
    const { disableUploadSubmit, incomeProofFileName, uploadIncomeProof } = this.getIncomeProof();
    this.updateIncomeProof({
      uploadIncomeProof: data,
      incomeProofFileName: name,
      disableUploadSubmit: true,
    });
    // The control gets the new name only after the record has been stored. Otherwise the form
    // would show a file that isn't kept.
    if (this.currentSale().storeRecord()) return this.fileNameControl().setValue(name);
    // Puts back all three fields together, since the file, its name and the flag describe the same
    // upload.
    this.updateIncomeProof({ uploadIncomeProof, incomeProofFileName, disableUploadSubmit });
    this.messageService.show(STORAGE_FULL_MESSAGE);
  }

  protected openIncomeProof(): void {
    const { incomeProofFileName, uploadIncomeProof = '' } = this.getIncomeProof();
    void this.filesService.openDocument(uploadIncomeProof, incomeProofFileName);
  }

  /**
   * Returns a shallow copy, so later edits of the record don't alter the values that
   * saveIncomeProof keeps for undoing. Changing the copy has no effect on the record; writing goes
   * through updateIncomeProof.
   */
  protected getIncomeProof(): IncomeProof {
    const { insuredDetails } = this.currentSale().value();
    return { ...(insuredDetails[this.insuredIndex()] as IncomeProof) }; // empty if another user has removed the person
  }

  private updateIncomeProof(proof: IncomeProof): void {
    this.currentSale().editRecord(({ insuredDetails }) =>
      assignKnownFields(insuredDetails[this.insuredIndex()] as IncomeProof, proof),
    );
  }
}
