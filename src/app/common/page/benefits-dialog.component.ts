/*
 * Opens a Material dialog that lists the benefits of one product, then its optional covers, then
 * the exclusions. The product travels as dialog data: the open function passes it to Material and
 * the component injects it. The list is built once, during construction, so a later change of the
 * product doesn't reach an open dialog. Each entry is either one text or a set of plans, and the
 * template picks the layout by whether `plans` exists.
 */
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogModule } from '@angular/material/dialog';
import { Benefit, BENEFITS } from '../../../environments/insurer/benefits';
import { COVERS } from '../../../environments/insurer/health';
import { Product } from '../product/product';

type CoveredProduct = Pick<Product<never>, 'name' | 'offers'>;

/** Does nothing if a dialog is already open, for example after a double tap. */
export function openBenefitsDialog(injector: Injector, coveredProduct: CoveredProduct): void {
  const matDialog = injector.get(MatDialog);
  // Counts every dialog that MatDialog has open, not just this one, so the benefits don't cover
  // another dialog either.
  if (!matDialog.openDialogs.length)
    matDialog.open<BenefitsDialogComponent, CoveredProduct>(BenefitsDialogComponent, {
      data: coveredProduct,
    });
}

@Component({
  selector: 'ui-benefits-dialog',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>What is covered</h2>
    <!-- The tabindex lets keyboard users scroll the text. -->
    <mat-dialog-content tabindex="0">
      @for (benefit of benefits; track benefit.name) {
        <h3>{{ benefit.name }}</h3>
        @if (benefit.plans) {
          <dl [class.below]="benefit.isLong">
            @for (plan of benefit.plans; track plan[0]) {
              <div>
                <dt>{{ plan[0] }}</dt>
                <dd>{{ plan[1] }}</dd>
              </div>
            }
          </dl>
        } @else {
          <p>{{ benefit.text }}</p>
        }
      }
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton mat-dialog-close>Close</button>
    </mat-dialog-actions>
  `,
  styles: `
    h3 {
      font-size: 1rem;
      font-weight: 600;
      color: var(--text);
    }
    h3:not(:first-child) {
      margin-block-start: 16px;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 5.5rem), 1fr));
      gap: 8px 12px;
    }
    dl.below {
      grid-template-columns: 1fr;
    }
    dt {
      font-size: 0.875rem;
      color: var(--text-soft);
    }
    dd,
    p {
      color: var(--text);
    }
  `,
})
export class BenefitsDialogComponent {
  protected readonly benefits = getBenefitsAndExclusions(
    inject<CoveredProduct>(MAT_DIALOG_DATA),
  ).map(([name, text]) => {
    if (typeof text === 'string') return { name, text };
    // An object such as `{ Silver: 'Yes' }` becomes `[['Silver', 'Yes']]`. One text of 31 or more
    // characters is enough to stack all plans of this benefit.
    const plans = Object.entries(text);
    // On a phone, long texts side by side would be only one word wide.
    return { name, plans, isLong: plans.some(([, planText]) => planText.length > 30) };
  });
}

function getBenefitsAndExclusions({ name, offers = [] }: CoveredProduct): readonly Benefit[] {
  // The name must be a key of BENEFITS. The cast only satisfies the compiler, and for an unknown
  // name the destructuring would throw.
  const { covered, notCovered } = BENEFITS[name as keyof typeof BENEFITS];
  const coverTexts: Partial<Record<string, string>> = COVERS;
  const extraCovers = offers.map((cover): Benefit => [
    `${cover.name}, if chosen`,
    coverTexts[cover.name] ?? '',
  ]);
  // Drops entries whose text is empty, such as an optional cover that COVERS doesn't describe, so
  // that no heading stands without content.
  return [...covered, ...extraCovers, ['Not covered', notCovered] as const].filter(
    ([, text]) => text,
  );
}
