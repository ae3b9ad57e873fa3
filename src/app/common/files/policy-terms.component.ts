/*
 * Shows a text button that hands the name of a bundled PDF to the files service, which opens a
 * browser window or the phone's viewer. A hidden hint, linked by its id, tells screen readers
 * about the new window.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { IconComponent } from '../look/icon.component';
import { FilesService } from './files.service';

/**
 * Shared by all instances, so that each button refers to its own hint even if several are on one
 * page: `new-window-1`, then `new-window-2`.
 */
let lastId = 0;

/** A button that opens the policy terms, or another PDF from assets/pdf. */
@Component({
  selector: 'ui-policy-terms',
  imports: [IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      matButton
      type="button"
      [attr.aria-describedby]="newWindowHintId"
      (click)="filesService.openBundledPdf(documentName())"
    >
      <ui-icon matButtonIcon name="file-text" />{{ label() }}
    </button>
    <span hidden [id]="newWindowHintId">Opens in a new window</span>
  `,
  styles: `
    :host {
      display: grid;
      margin-block: -8px;
    }
    button {
      text-align: start;
    }
  `,
})
export class PolicyTermsComponent {
  /** The name of a PDF in assets/pdf. */
  readonly documentName = input.required<string>();
  readonly label = input('Policy terms and conditions');
  protected readonly filesService = inject(FilesService);
  protected readonly newWindowHintId = `new-window-${++lastId}`;
}
