/*
 * The template turns each entry of a fixed list into a button, and a click hands that entry's file
 * name to `FilesService`, so the page itself neither loads nor keeps any document. The default
 * export lets a route load the page with a bare `import()`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { FilesService } from '../common/files/files.service';
import { IconComponent } from '../common/look/icon.component';
import { PageComponent } from '../common/page/page.component';

/** Lists the documents with the terms for customers of the partner bank Ruvivo. */
@Component({
  selector: 'app-ruvivo',
  imports: [IconComponent, MatButton, PageComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      title="Ruvivo's terms"
      intro="They apply to customers of the bank."
      productName="Documents"
      backAddress="/"
    >
      <div class="stack">
        @for (document of termsDocuments; track document.file) {
          <button
            matButton="outlined"
            type="button"
            (click)="filesService.openBundledPdf(document.file)"
          >
            <ui-icon matButtonIcon name="file-text" />{{ document.name }}
          </button>
        }
        <a matButton routerLink="/">All products</a>
      </div>
    </ui-page>
  `,
})
export default class RuvivoComponent {
  protected readonly filesService = inject(FilesService);
  protected readonly termsDocuments = [
    { name: 'Devazu terms and conditions', file: 'Devazu_terms_conditions-ruvivo.pdf' },
    { name: 'Annexures', file: 'Annexures_RUVIVO.pdf' },
  ];
}
