import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { IconComponent } from '../look/icon.component';
import { SellerService } from '../session/seller.service';

/** Stands on the page of a phone (class `phone`) and, as text, in the price bar of a desktop. */
@Component({
  selector: 'ui-share-button',
  imports: [IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canShare) {
      <button [matButton]="look()" type="button" [disabled]="disabled()" (click)="share.emit()">
        <ui-icon matButtonIcon name="share-network" />Share this quote
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class ShareButtonComponent {
  readonly look = input<'outlined' | 'text'>('outlined');
  readonly disabled = input(false);
  readonly share = output<void>();
  protected readonly canShare = inject(SellerService).flags().isothervisible;
}
