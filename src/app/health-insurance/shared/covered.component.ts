/*
 * Renders a button that gathers the texts about a product and shows them in a dialog. The button's
 * component builds a flat list of name and text pairs: fixed benefits first, then the extra
 * covers, then what is not covered. That list travels as dialog data to the second component,
 * which shapes it once for its template.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogModule } from '@angular/material/dialog';
import { Benefit, BENEFITS } from '../../../environments/insurer/benefits';
import { COVERS } from '../../../environments/insurer/health';
import { IconComponent } from '../../common/look/icon.component';

/** Opens what a product pays for, plan beside plan where it has several. */
@Component({
  selector: 'app-covered',
  imports: [IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button matButton type="button" (click)="open()">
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
export class CoveredComponent {
  /** The name of the product. */
  readonly by = input.required<string>();
  /** The extra covers on offer. */
  readonly covers = input<readonly { name: string }[]>([]);
  private readonly dialogs = inject(MatDialog);

  protected open(): void {
    // The product name must be a key of BENEFITS. The cast only satisfies the compiler, and
    // destructuring a missing entry would throw.
    const { covered, notCovered } = BENEFITS[this.by() as keyof typeof BENEFITS];
    // The wider type lets any cover name be looked up and makes the compiler treat a text as
    // possibly missing.
    const told: Partial<Record<string, string>> = COVERS;
    const data: readonly Benefit[] = [
      ...covered,
      ...this.covers().flatMap(({ name }): Benefit[] => {
        // A cover without a text adds no row, because flatMap drops the empty array. With a text,
        // “Hospital cash” becomes “Hospital cash, if chosen”.
        const text = told[name];
        return text ? [[`${name}, if chosen`, text]] : [];
      }),
      ['Not covered', notCovered],
    ];
    this.dialogs.open(BenefitsComponent, { data });
  }
}

/**
 * Exists only inside the dialog that CoveredComponent opens, since it needs the injected list.
 */
@Component({
  selector: 'app-benefits-window',
  imports: [MatButton, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>What is covered</h2>
    <!-- Who has no mouse scrolls it from here. -->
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
export class BenefitsComponent {
  protected readonly benefits = inject<readonly Benefit[]>(MAT_DIALOG_DATA).map(([name, text]) => {
    // A plain string applies to the whole product and has no `plans`, which sends the template to
    // its paragraph branch. Otherwise the text is an object with one entry for each plan.
    if (typeof text === 'string') return { name, text };
    // One text of 31 characters or more puts all plans of this benefit below each other; with 30
    // at most, they stay side by side.
    const plans = Object.entries(text);
    // Beside each other, whole sentences would be columns of single words on a phone.
    return { name, plans, isLong: plans.some(([, words]) => words.length > 30) };
  });
}
