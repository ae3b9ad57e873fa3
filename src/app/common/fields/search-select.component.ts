import {
  ApplicationRef,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  input,
  signal,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import {
  MAT_AUTOCOMPLETE_SCROLL_STRATEGY,
  MatAutocompleteModule,
} from '@angular/material/autocomplete';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { IconComponent } from '../look/icon.component';
import { FieldDirective } from './field.directive';
import { FORM_FIELD_DEFAULTS } from './form-field-defaults';
import { quoteBarScrollStrategy } from './quote-bar-margin';
import { SelectAllDirective } from './select-all.directive';
import { SYNONYMS } from './synonyms';

/** A longer list is shown in part only. */
const MAX_OPTIONS = 50;

const LIST_POSITION = {
  provide: MAT_AUTOCOMPLETE_SCROLL_STRATEGY,
  useFactory: (injector: Injector) => () => quoteBarScrollStrategy(injector),
  deps: [Injector],
};

/** One of a long list (cities, occupations, insurers), found by typing. Only a listed entry is kept. */
@Component({
  selector: 'ui-search-select',
  imports: [
    IconComponent,
    MatAutocompleteModule,
    MatFormFieldModule,
    MatInputModule,
    ReactiveFormsModule,
    SelectAllDirective,
  ],
  providers: [FORM_FIELD_DEFAULTS, LIST_POSITION],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <input
        #field="uiSelectAll"
        matInput
        uiSelectAll
        autocomplete="off"
        [formControl]="control()"
        [matAutocomplete]="list"
        #trigger="matAutocompleteTrigger"
        (input)="isTyping.set(true)"
        (keydown.enter)="
          state.value() && !allowsOtherText() && trigger.panelOpen && $event.preventDefault();
          trigger.closePanel()
        "
        (keydown.tab)="completeOnTab()"
        (blur)="completeEntry()"
      />
      <ui-icon matSuffix name="magnifying-glass" />
      <mat-autocomplete
        #list
        [autoActiveFirstOption]="activatesFirst()"
        [displayWith]="inWords()"
        (opened)="selectListed(field)"
        (closed)="isTyping.set(false)"
      >
        @if (noMatchText()) {
          <mat-option disabled>{{ noMatchText() }}</mat-option>
        }
        @for (option of shownOptions(); track option) {
          <mat-option [value]="option">{{ inWords()(option) }}</mat-option>
        }
      </mat-autocomplete>
      <mat-error>{{ state.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
  styles: `
    ui-icon {
      --icon: 22px;
      margin-inline-end: -1px; /* its middle in line with the larger calendars of other fields */
      color: var(--text-soft);
    }
  `,
})
export class SearchSelectComponent {
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  readonly options = input.required<readonly string[]>();
  protected readonly state = inject(FieldDirective<string>).state;
  private readonly app = inject(ApplicationRef);

  /** How an entry is shown and found, where that isn't as it is kept. */
  readonly inWords = input((entry: string) => entry);
  /** What was typed may stay, though no entry fits. */
  readonly allowsOtherText = input(false, { transform: booleanAttribute });

  private readonly typedText = computed(() => this.normalize(this.state.value() ?? ''));
  private readonly matches = computed(() => {
    const typed = this.typedText();
    const fits = this.options().map((option) => matchRank(this.normalize(option), typed));
    // Everyday words count only where no entry begins with what was typed.
    const isNamed = fits.some((fit) => fit === 0 || fit === 1);
    return [0, 1, 2, ...(isNamed ? [] : [3])].flatMap((fit) =>
      this.options().filter((_, i) => fits[i] === fit),
    );
  });
  private readonly isListed = computed(() => this.options().includes(this.state.value() ?? ''));
  /** Since the list was opened. */
  protected readonly isTyping = signal(false);
  /** Enter takes the first entry, also one that is there as a whole: then it only closes the list. */
  protected readonly activatesFirst = computed(() => {
    const [typed, [first, second]] = [this.typedText(), this.matches()];
    if (!typed || !first) return false;
    // "Spouse" may mean a husband or a wife: that is for the user to say.
    if (second && matchRank(this.normalize(first), typed) === 3) return false;
    // Where any text may be typed, such as a number, a part of a longer one is no choice.
    return !this.allowsOtherText() || ` ${this.normalize(first)}`.includes(` ${typed}`);
  });
  /** While a list is loading, nobody knows what it lacks. */
  protected readonly noMatchText = computed(() => {
    if (this.matches().length || this.allowsOtherText() || !this.options().length) return '';
    return `No matches found. ${this.options().length > MAX_OPTIONS ? 'Try another word' : 'Choose from the list'}`;
  });
  /**
   * Whoever opens the list on an entry may want another one: the others follow below it. Not when an entry is
   * completed on leaving the field: the list would grow over what is being pressed.
   */
  protected readonly shownOptions = computed(() => {
    const [found, options] = [this.matches(), this.options()];
    const isShort = !this.allowsOtherText() && options.length <= MAX_OPTIONS;
    const isOpened = this.isListed() && !this.isTyping();
    const others = isOpened || (!found.length && isShort) ? options : [];
    return [...new Set([...found, ...others])].slice(0, MAX_OPTIONS);
  });

  /** Typing then looks for another entry, and doesn't go on with this one. */
  protected selectListed(field: SelectAllDirective): void {
    if (this.isListed()) field.selectAll();
  }

  /**
   * Takes the entry as it is listed, however it was typed, and the only one that is left to choose. Where any text
   * may be typed, it has to be the whole entry, or all before or within its brackets: "Meena Rao (SF204417)".
   */
  protected completeEntry(): void {
    const typed = this.normalize(this.control().value);
    const found = typed ? this.matches() : [];
    const meantOptions = this.allowsOtherText()
      ? found.filter((option) =>
          this.normalize(option)
            .split(/ ?[()]/)
            .includes(typed),
        )
      : found;
    const listed =
      meantOptions.length === 1
        ? meantOptions[0]
        : found.find((option) => this.normalize(option) === typed);
    if (listed && listed !== this.control().value) this.control().setValue(listed);
  }

  /** What follows from the entry is shown before the focus goes on: a field may go, or be filled in. */
  protected completeOnTab(): void {
    this.completeEntry();
    this.app.tick();
  }

  private normalize(entry: string): string {
    return this.inWords()(entry).trim().toLowerCase();
  }
}

/** How well an entry fits what was typed, from 0: it is the same, begins so, has it within, or means it. */
function matchRank(entry: string, typed: string): number {
  if (entry === typed) return 0;
  if (entry.startsWith(typed)) return 1;
  if (typed.length < 2) return -1;
  if (entry.includes(typed)) return 2;
  return SYNONYMS[entry]?.some((word) => word.startsWith(typed)) ? 3 : -1;
}
