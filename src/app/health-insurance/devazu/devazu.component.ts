/*
 * Offers three ways on: a new quote, the search for a saved one, and the policy terms. The new
 * quote opens its form with `status=new` in the address. This screen's own `status` is stored
 * under 'user' while it is being created, so it is in the session before any button can be
 * clicked.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { FilesService } from '../../common/files/files.service';
import { IconComponent } from '../../common/look/icon.component';
import { PageComponent } from '../../common/page/page.component';
import { ModelDataService } from '../../common/session/model-data.service';

/** Where selling Devazu begins. */
@Component({
  selector: 'app-devazu',
  imports: [IconComponent, MatButton, PageComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" title="Health cover for the whole family" product="Devazu">
      <div class="stack">
        <a matButton="filled" routerLink="devazu-premium-form" [queryParams]="{ status: 'new' }">
          Start a quote
        </a>
        <a matButton="outlined" routerLink="search-pending-quotes">Find a quote</a>
        <button matButton type="button" (click)="showTerms()">
          <ui-icon matButtonIcon name="file-text" />Policy terms and conditions
        </button>
      </div>
    </ui-page>
  `,
})
export default class DevazuComponent {
  private readonly files = inject(FilesService);

  constructor() {
    // Screens of partner entries ask later with which status this one was opened.
    const { queryParamMap } = inject(ActivatedRoute).snapshot;
    // Without the parameter, `get` returns null, and null is stored. The snapshot is read once per
    // opening.
    inject(ModelDataService).setPageModel('user', queryParamMap.get('status'));
  }

  protected showTerms(): void {
    // `void` marks that nothing here waits for the result.
    void this.files.openOwn('Devazu_terms_conditions-ruvivo.pdf');
  }
}
