/*
 * Loads the vehicles as soon as the page is created and shows one section per vehicle, with an
 * upload field for each type of paper. Loading and uploading both go through the same
 * `pageRequests`, whose busy text the page displays. The list of vehicles is kept in one signal,
 * which an upload updates locally instead of loading the list again.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ChosenFile } from '../common/files/document';
import { UploadComponent } from '../common/files/upload.component';
import { MessageComponent } from '../common/look/message.component';
import { SectionComponent } from '../common/look/section.component';
import { PageRequests } from '../common/navigation/page-requests';
import { PageComponent } from '../common/page/page.component';
import {
  PAPER_NAMES,
  PaperType,
  RcdetailsService,
  VehicleWithCheckedQuote,
} from './rcdetails.service';

/** The page where users add or replace the papers of vehicles whose quotes the insurer has checked. */
@Component({
  selector: 'app-rcdetails',
  imports: [MatButton, MessageComponent, PageComponent, SectionComponent, UploadComponent],
  providers: [RcdetailsService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="wide"
      title="Add the papers"
      productName="Vehicle papers"
      [pageBusyText]="pageRequests.busyText()"
    >
      @for (vehicle of vehiclesWithCheckedQuotes(); track vehicle.quoteId) {
        <ui-section
          tabindex="-1"
          [heading]="vehicle.registrationNumber || 'New vehicle'"
          [hint]="vehicle.owner + ', quote ' + vehicle.quoteId"
        >
          <div class="fields">
            @for (paper of paperTypes; track paper) {
              <ui-upload
                hidesViewButton
                [label]="paperNames[paper]"
                [fileName]="vehicle.documentNames[paper]"
                (fileChosen)="uploadVehiclePaper(vehicle, paper, $event)"
              />
            }
          </div>
        </ui-section>
      } @empty {
        @if (vehiclesWithCheckedQuotes()) {
          <ui-message>There are no vehicles with checked quotes yet</ui-message>
        } @else if (!pageRequests.busyText()) {
          <button matButton="outlined" type="button" (click)="loadVehiclesWithCheckedQuotes()">
            Try again
          </button>
        }
      }
    </ui-page>
  `,
})
export default class RcdetailsComponent {
  private readonly rcdetailsService = inject(RcdetailsService);
  protected readonly pageRequests = new PageRequests();

  protected readonly paperNames = PAPER_NAMES;
  /**
   * `Object.keys` returns plain strings, hence the cast. The order of the keys, RC before DL, is
   * the order of the upload fields.
   */
  protected readonly paperTypes = Object.keys(PAPER_NAMES) as PaperType[];
  protected readonly vehiclesWithCheckedQuotes = signal<
    readonly VehicleWithCheckedQuote[] | undefined
  >(undefined);

  constructor() {
    this.loadVehiclesWithCheckedQuotes();
  }

  /**
   * Runs from the constructor and again from the "Try again" button. Until the callback sets the
   * list, the signal stays undefined, which keeps the button available.
   */
  protected loadVehiclesWithCheckedQuotes(): void {
    this.pageRequests.sendRequest(
      'Searching for vehicles',
      this.rcdetailsService.validatedQuoteData(),
      (vehicles) => this.vehiclesWithCheckedQuotes.set(vehicles),
    );
  }

  protected uploadVehiclePaper(
    { quoteId }: VehicleWithCheckedQuote,
    paperType: PaperType,
    file: ChosenFile,
  ): void {
    // The callback replaces the changed vehicle and its `documentNames` with copies, because a
    // signal doesn't notice changes inside an object. After an upload of "rc.pdf" as RC, "On file"
    // becomes "rc.pdf" and the DL entry stays. Vehicles are matched by `quoteId`, so it has to be
    // unique in the list.
    this.pageRequests.sendRequest(
      'Sending the document',
      this.rcdetailsService.rcUpload(quoteId, paperType, file),
      () =>
        this.vehiclesWithCheckedQuotes.update((vehicles) =>
          vehicles?.map((vehicle) =>
            vehicle.quoteId === quoteId
              ? { ...vehicle, documentNames: { ...vehicle.documentNames, [paperType]: file.name } }
              : vehicle,
          ),
        ),
    );
  }
}
