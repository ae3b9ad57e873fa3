/*
 * Renders a text button that imports the dialog's module on demand, then hands it this component's
 * injector and the product as it is at that moment. No state is kept between clicks: each click
 * runs the import again, and a module that has loaded once comes from the loader's cache. A failed
 * import ends as a line in the message service, not as an unhandled rejection.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  Injector,
  input,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { IconComponent } from '../look/icon.component';
import { Product } from '../product/product';
import { MessageService } from '../record/message.service';

/** A button that shows what a product covers. The dialog's code loads on the first click, because few users open it. */
@Component({
  selector: 'ui-benefits-button',
  imports: [IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button matButton type="button" (click)="showBenefits()">
      <ui-icon matButtonIcon name="shield-check" />What is covered
    </button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      margin-block: -8px;
    }
  `,
})
export class BenefitsButtonComponent<R> {
  readonly product = input.required<Pick<Product<R>, 'name' | 'offers'>>();
  private readonly injector = inject(Injector);
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);

  protected async showBenefits(): Promise<void> {
    try {
      const { openBenefitsDialog } = await import('./benefits-dialog.component');
      // The user may leave the page while the import is pending. Without this check, the dialog
      // would open over the next page.
      if (!this.destroyRef.destroyed) openBenefitsDialog(this.injector, this.product());
    } catch {
      this.messageService.show(
        '“What is covered” did not load. Check your connection and reload the page',
      );
    }
  }
}
