import { ChangeDetectionStrategy, Component, inject, input, OnInit, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { assignTo } from '../../../common/assign-to';
import { controlState } from '../../../common/fields/control-state';
import { ChosenFile } from '../../../common/files/document';
import { FilesService } from '../../../common/files/files.service';
import { UploadComponent } from '../../../common/files/upload.component';
import { STORE_FULL } from '../../../common/record/drafts';
import { MessageService } from '../../../common/record/message.service';
import { OpenRecord } from '../../../common/record/open-record';
import { CalculatePremiumRequest, IncomeProof } from '../plan.model';

/** The proof of what somebody earns who has a high death cover. The file goes straight into the record. */
@Component({
  selector: 'app-income-proof',
  imports: [UploadComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-upload
      label="Income proof"
      [fileName]="state.value() ?? ''"
      [error]="state.error()"
      [hidesView]="!savedProof().uploadIncomeProof"
      [maxMegabytes]="1"
      (chosen)="saveFile($event)"
      (view)="view()"
    />
  `,
})
export class IncomeProofComponent implements OnInit {
  readonly record = input.required<OpenRecord<CalculatePremiumRequest>>();
  /** Whose it is, among the insured people. */
  readonly index = input.required<number>();
  /** Holds the name of the file. */
  readonly control = input.required<FormControl<string>>();

  private readonly files = inject(FilesService);
  private readonly messages = inject(MessageService);
  protected readonly state = controlState(this.control, signal('Income proof'));

  ngOnInit(): void {
    const { incomeProofFileName = '', uploadIncomeProof } = this.savedProof();
    if (!uploadIncomeProof) this.control().setValue(incomeProofFileName); // a draft may name another one
  }

  protected saveFile({ data, name }: ChosenFile): void {
    const { disableUploadSubmit, incomeProofFileName, uploadIncomeProof } = this.savedProof();
    this.updateProof({
      uploadIncomeProof: data,
      incomeProofFileName: name,
      disableUploadSubmit: true,
    });
    if (this.record().store()) return this.control().setValue(name);
    this.updateProof({ uploadIncomeProof, incomeProofFileName, disableUploadSubmit });
    this.messages.show(STORE_FULL);
  }

  protected view(): void {
    const { incomeProofFileName, uploadIncomeProof = '' } = this.savedProof();
    void this.files.open(uploadIncomeProof, incomeProofFileName);
  }

  protected savedProof(): IncomeProof {
    const { insuredDetails } = this.record().value();
    return { ...(insuredDetails[this.index()] as IncomeProof) }; // somebody else may have removed them
  }

  private updateProof(proof: IncomeProof): void {
    this.record().change(({ insuredDetails }) =>
      assignTo(insuredDetails[this.index()] as IncomeProof, proof),
    );
  }
}
