import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ChosenFile } from '../common/files/document';
import { UploadComponent } from '../common/files/upload.component';
import { MessageComponent } from '../common/look/message.component';
import { SectionComponent } from '../common/look/section.component';
import { PageComponent } from '../common/page/page.component';
import { Errands } from '../common/record/errands';
import { CheckedVehicle, Paper, PAPERS, RcdetailsService } from './rcdetails.service';

/** Vehicles whose quotes were checked, each with its two papers: add them, or replace a wrong one. */
@Component({
  selector: 'app-rcdetails',
  imports: [MatButton, MessageComponent, PageComponent, SectionComponent, UploadComponent],
  providers: [RcdetailsService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="wide" title="Add the papers" product="Vehicle papers" [busy]="errands.busy()">
      @for (vehicle of vehicles(); track vehicle.quoteId) {
        <ui-section
          tabindex="-1"
          [heading]="vehicle.registrationNumber || 'New vehicle'"
          [hint]="vehicle.owner + ', quote ' + vehicle.quoteId"
        >
          <div class="fields">
            @for (paper of papers; track paper) {
              <ui-upload
                unseen
                [label]="names[paper]"
                [file]="vehicle.onFile[paper]"
                (chosen)="add(vehicle, paper, $event)"
              />
            }
          </div>
        </ui-section>
      } @empty {
        @if (vehicles()) {
          <ui-message>There are no vehicles with checked quotes yet</ui-message>
        } @else if (!errands.busy()) {
          <button matButton="outlined" type="button" (click)="load()">Try again</button>
        }
      }
    </ui-page>
  `,
})
export default class RcdetailsComponent {
  private readonly service = inject(RcdetailsService);
  protected readonly errands = new Errands();

  protected readonly names = PAPERS;
  protected readonly papers = Object.keys(PAPERS) as Paper[];
  protected readonly vehicles = signal<readonly CheckedVehicle[] | undefined>(undefined);

  constructor() {
    this.load();
  }

  protected load(): void {
    this.errands.run('Looking for vehicles', this.service.validatedQuoteData(), (found) =>
      this.vehicles.set(found),
    );
  }

  protected add({ quoteId }: CheckedVehicle, paper: Paper, file: ChosenFile): void {
    this.errands.run('Sending the document', this.service.rcUpload(quoteId, paper, file), () =>
      this.vehicles.update((all) =>
        all?.map((one) =>
          one.quoteId === quoteId ? { ...one, onFile: { ...one.onFile, [paper]: file.name } } : one,
        ),
      ),
    );
  }
}
