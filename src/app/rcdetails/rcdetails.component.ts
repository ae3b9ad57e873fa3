import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ChosenFile } from '../common/files/document';
import { UploadComponent } from '../common/files/upload.component';
import { MessageComponent } from '../common/look/message.component';
import { SectionComponent } from '../common/look/section.component';
import { PageRequests } from '../common/navigation/page-requests';
import { PageComponent } from '../common/page/page.component';
import { CheckedVehicle, Paper, PAPER_NAMES, RcdetailsService } from './rcdetails.service';

/** Vehicles whose quotes were checked, each with its two papers: add them, or replace a wrong one. */
@Component({
  selector: 'app-rcdetails',
  imports: [MatButton, MessageComponent, PageComponent, SectionComponent, UploadComponent],
  providers: [RcdetailsService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="wide" title="Add the papers" product="Vehicle papers" [busy]="requests.busy()">
      @for (vehicle of vehicles(); track vehicle.quoteId) {
        <ui-section
          tabindex="-1"
          [heading]="vehicle.registrationNumber || 'New vehicle'"
          [hint]="vehicle.owner + ', quote ' + vehicle.quoteId"
        >
          <div class="fields">
            @for (paper of papers; track paper) {
              <ui-upload
                hidesView
                [label]="paperNames[paper]"
                [fileName]="vehicle.onFile[paper]"
                (chosen)="add(vehicle, paper, $event)"
              />
            }
          </div>
        </ui-section>
      } @empty {
        @if (vehicles()) {
          <ui-message>There are no vehicles with checked quotes yet</ui-message>
        } @else if (!requests.busy()) {
          <button matButton="outlined" type="button" (click)="load()">Try again</button>
        }
      }
    </ui-page>
  `,
})
export default class RcdetailsComponent {
  private readonly service = inject(RcdetailsService);
  protected readonly requests = new PageRequests();

  protected readonly paperNames = PAPER_NAMES;
  protected readonly papers = Object.keys(PAPER_NAMES) as Paper[];
  protected readonly vehicles = signal<readonly CheckedVehicle[] | undefined>(undefined);

  constructor() {
    this.load();
  }

  protected load(): void {
    this.requests.send('Searching for vehicles', this.service.validatedQuoteData(), (found) =>
      this.vehicles.set(found),
    );
  }

  protected add({ quoteId }: CheckedVehicle, paper: Paper, file: ChosenFile): void {
    this.requests.send('Sending the document', this.service.rcUpload(quoteId, paper, file), () =>
      this.vehicles.update((all) =>
        all?.map((one) =>
          one.quoteId === quoteId ? { ...one, onFile: { ...one.onFile, [paper]: file.name } } : one,
        ),
      ),
    );
  }
}
