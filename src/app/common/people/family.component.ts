import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  signal,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { controlState } from '../fields/control-state';
import { CounterComponent } from '../fields/counter.component';
import { IconComponent } from '../look/icon.component';
import { childrenIn, countOf, Family, withCount, withEarlier } from './family.rules';
import { CHILDREN, isChild, relationInWords, several } from './relations';
import { RelativesComponent } from './relatives.component';

const CLOSEST = ['Self', 'Spouse', 'Father', 'Mother', ...CHILDREN];

/** Who is insured: boxes for the closest relatives, counters for the children, the rest on demand. */
@Component({
  selector: 'ui-family',
  imports: [CounterComponent, IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (state.disabled()) {
      <p>{{ inWords() }}</p>
    } @else {
      <fieldset [attr.aria-describedby]="error() ? 'family-error' : null">
        @for (relation of boxes(); track relation) {
          <label [class.long]="isLong(relation)">
            <input
              #box
              type="checkbox"
              [checked]="family().includes(relation)"
              [disabled]="isFull(relation) && !family().includes(relation)"
              (change)="choose(relation, box.checked ? 1 : 0)"
            />
            <span
              ><i><ui-icon name="check" /></i>{{ word(relation) }}</span
            >
          </label>
        }
        @for (relation of counters(); track relation) {
          <ui-counter
            [label]="several(relation)"
            [full]="isFull(relation)"
            [value]="count(relation)"
            (valueChange)="choose(relation, $event)"
          />
        }
      </fieldset>
      @if (error()) {
        <p class="error" id="family-error">{{ error() }}</p>
      }
      @if (others().length) {
        <button matButton type="button" (click)="addRelatives()">
          <ui-icon matButtonIcon name="plus" />Add another relative
        </button>
      }
    }
  `,
  host: { '[class.wrong]': '!!error()', '[attr.data-label]': 'label()' },
  styleUrl: '../fields/options.css',
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }
    fieldset {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, max(7rem, 50% - 5px)), 1fr));
      gap: 10px;
      min-inline-size: 0;
    }
    ui-counter {
      grid-column: 1 / -1;
    }
    span {
      display: flex;
      align-items: center;
      gap: 10px;
      min-block-size: 52px;
      padding: 4px 14px;
      line-height: 1.25rem;
    }
    i {
      display: grid;
      place-items: center;
      flex: none;
      inline-size: 22px;
      block-size: 22px;
      border: 1.5px solid var(--edge);
      border-radius: 6px;
      --icon: 16px;
    }
    input:not(:checked) + span ui-icon {
      visibility: hidden; /* high contrast shows what is only transparent */
    }
    input:checked + span {
      font-weight: 650;
    }
    input:checked + span i {
      background: var(--accent);
      border-color: var(--accent);
      color: var(--mat-sys-on-primary);
    }
    input:disabled + span {
      border-style: dashed;
      color: var(--text-soft);
    }
    @media (min-width: 720px) {
      fieldset {
        grid-template-columns: repeat(auto-fill, minmax(max(7rem, 25% - 8px), 1fr));
      }
      ui-counter,
      .long {
        grid-column: span 2;
      }
    }
  `,
})
export class FamilyComponent {
  /** In a form, the control; elsewhere the value, and what is wrong with it. */
  readonly control = input<FormControl<Family>>();
  readonly value = model<Family>([]);
  readonly problem = input('');
  /** What the whole is called when something is wrong with it. */
  readonly label = input('Family');
  /** All who can be insured, as the product's back end calls them. */
  readonly relations = input.required<readonly string[]>();
  /** Those of whom there can be several. */
  readonly counted = input(CHILDREN);
  readonly maxChildren = input(Infinity);
  readonly maxPeople = input(Infinity);

  private readonly dialogs = inject(MatDialog);
  protected readonly word = relationInWords;
  protected readonly several = several;
  protected readonly state = controlState<Family>(this.control, signal('family'));
  protected readonly error = computed(() => this.state.error() || this.problem());
  protected readonly family = computed(() => this.state.value() ?? this.value());
  protected readonly inWords = computed(() => this.family().map(relationInWords).join(', '));
  /** Whoever was added once stays in view, to be taken back by a second tap. */
  private readonly shown = linkedSignal<Family, readonly string[]>({
    source: this.family,
    computation: (family, before) =>
      this.relations().filter((relation) =>
        [...CLOSEST, ...family, ...(before?.value ?? [])].includes(relation),
      ),
  });
  private readonly everybody = linkedSignal<Family, Family>({
    source: this.family,
    computation: (family, before) => withEarlier(family, before?.value ?? []),
  });
  protected readonly boxes = computed(() =>
    this.shown().filter((relation) => !this.counted().includes(relation)),
  );
  protected readonly counters = computed(() =>
    this.shown().filter((relation) => this.counted().includes(relation)),
  );
  protected readonly others = computed(() =>
    this.relations().filter((relation) => !this.shown().includes(relation)),
  );

  /** "Grandmother" is wider than a quarter of the form. */
  protected isLong(relation: string): boolean {
    return /\w{11}/.test(relation);
  }

  protected count(relation: string): number {
    return countOf(this.family(), relation);
  }

  protected isFull(relation: string, family = this.family()): boolean {
    const isFullOfChildren = childrenIn(family) >= this.maxChildren();
    return family.length >= this.maxPeople() || (isChild(relation) && isFullOfChildren);
  }

  protected choose(relation: string, count: number): void {
    this.take(withCount(this.family(), relation, count, this.everybody()));
  }

  protected addRelatives(): void {
    this.dialogs
      .open<RelativesComponent, Family, Family>(RelativesComponent, {
        data: this.others(),
        width: '480px',
        maxWidth: 'calc(100vw - 24px)',
      })
      .afterClosed()
      .subscribe((chosen) => {
        if (!chosen) return; // "Cancel" gives an empty text
        const add = (all: Family, one: string) =>
          this.isFull(one, all) ? all : withCount(all, one, 1);
        this.take(chosen.reduce(add, this.family()));
      });
  }

  private take(family: Family): void {
    this.control()?.setValue(family);
    this.value.set(family);
  }
}
