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
      [file]="state.value() ?? ''"
      [error]="state.error()"
      [unseen]="!known().uploadIncomeProof"
      [mostMegabytes]="1"
      (chosen)="keep($event)"
      (view)="view()"
    />
  `,
})
export class IncomeProofComponent implements OnInit {
  readonly record = input.required<OpenRecord<CalculatePremiumRequest>>();
  /** Whose it is, among the insured people. */
  readonly at = input.required<number>();
  /** Holds the name of the file. */
  readonly control = input.required<FormControl<string>>();

  private readonly files = inject(FilesService);
  private readonly messages = inject(MessageService);
  protected readonly state = controlState(this.control, signal('Income proof'));

  ngOnInit(): void {
    const { incomeProofFileName = '', uploadIncomeProof } = this.known();
    if (!uploadIncomeProof) this.control().setValue(incomeProofFileName); // a draft may name another one
  }

  protected keep({ data, name }: ChosenFile): void {
    const { disableUploadSubmit, incomeProofFileName, uploadIncomeProof } = this.known();
    this.put({ uploadIncomeProof: data, incomeProofFileName: name, disableUploadSubmit: true });
    if (this.record().save()) return this.control().setValue(name);
    this.put({ uploadIncomeProof, incomeProofFileName, disableUploadSubmit });
    this.messages.show(STORE_FULL);
  }

  protected view(): void {
    const { incomeProofFileName, uploadIncomeProof = '' } = this.known();
    void this.files.open(uploadIncomeProof, incomeProofFileName);
  }

  protected known(): IncomeProof {
    const { insuredDetails } = this.record().value();
    return { ...(insuredDetails[this.at()] as IncomeProof) }; // somebody else may have removed them
  }

  private put(proof: IncomeProof): void {
    this.record().change(({ insuredDetails }) =>
      assignTo(insuredDetails[this.at()] as IncomeProof, proof),
    );
  }
}
