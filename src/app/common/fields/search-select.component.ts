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

const LIST_POSITION_PROVIDER = {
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
  providers: [FORM_FIELD_DEFAULTS, LIST_POSITION_PROVIDER],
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
          fieldState.value() && !allowsOtherText() && trigger.panelOpen && $event.preventDefault();
          trigger.closePanel()
        "
        (keydown.tab)="completeOnTab()"
        (blur)="completeEntry()"
      />
      <ui-icon matSuffix name="magnifying-glass" />
      <mat-autocomplete
        #list
        [autoActiveFirstOption]="activatesFirstOption()"
        [displayWith]="formatOption()"
        (opened)="selectListedEntry(field)"
        (closed)="isTyping.set(false)"
      >
        @if (noMatchText()) {
          <mat-option disabled>{{ noMatchText() }}</mat-option>
        }
        @for (option of shownOptions(); track option) {
          <mat-option [value]="option">{{ formatOption()(option) }}</mat-option>
        }
      </mat-autocomplete>
      <mat-error>{{ fieldState.error() }}</mat-error>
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
  protected readonly fieldState = inject(FieldDirective<string>).fieldState;
  private readonly applicationRef = inject(ApplicationRef);

  /** How an entry is shown and found, where that isn't as it is kept. */
  readonly formatOption = input((option: string) => option);
  /** What was typed may stay, though no entry fits. */
  readonly allowsOtherText = input(false, { transform: booleanAttribute });

  private readonly typedText = computed(() => this.normalizeOption(this.fieldState.value() ?? ''));
  private readonly matchingOptions = computed(() => {
    const typedText = this.typedText();
    const ranks = this.options().map((option) =>
      matchRank(this.normalizeOption(option), typedText),
    );
    // Everyday words count only where no entry begins with what was typed.
    const hasDirectMatch = ranks.some((rank) => rank === 0 || rank === 1);
    return [0, 1, 2, ...(hasDirectMatch ? [] : [3])].flatMap((rank) =>
      this.options().filter((_, index) => ranks[index] === rank),
    );
  });
  private readonly isEntryListed = computed(() =>
    this.options().includes(this.fieldState.value() ?? ''),
  );
  /** Since the list was opened. */
  protected readonly isTyping = signal(false);
  /** Enter takes the first entry, also one that is there as a whole: then it only closes the list. */
  protected readonly activatesFirstOption = computed(() => {
    const [typedText, [firstMatch, secondMatch]] = [this.typedText(), this.matchingOptions()];
    if (!typedText || !firstMatch) return false;
    // "Spouse" may mean a husband or a wife: that is for the user to say.
    if (secondMatch && matchRank(this.normalizeOption(firstMatch), typedText) === 3) return false;
    // Where any text may be typed, such as a number, a part of a longer one is no choice.
    return (
      !this.allowsOtherText() || ` ${this.normalizeOption(firstMatch)}`.includes(` ${typedText}`)
    );
  });
  /** While a list is loading, nobody knows what it lacks. */
  protected readonly noMatchText = computed(() => {
    if (this.matchingOptions().length || this.allowsOtherText() || !this.options().length)
      return '';
    return `No matches found. ${this.options().length > MAX_OPTIONS ? 'Try another word' : 'Choose from the list'}`;
  });
  /**
   * Whoever opens the list on an entry may want another one: the others follow below it. Not when an entry is
   * completed on leaving the field: the list would grow over what is being pressed.
   */
  protected readonly shownOptions = computed(() => {
    const [matchingOptions, options] = [this.matchingOptions(), this.options()];
    const isShortList = !this.allowsOtherText() && options.length <= MAX_OPTIONS;
    const isJustOpened = this.isEntryListed() && !this.isTyping();
    const otherOptions = isJustOpened || (!matchingOptions.length && isShortList) ? options : [];
    return [...new Set([...matchingOptions, ...otherOptions])].slice(0, MAX_OPTIONS);
  });

  /** Typing then looks for another entry, and doesn't go on with this one. */
  protected selectListedEntry(field: SelectAllDirective): void {
    if (this.isEntryListed()) field.selectAll();
  }

  /**
   * Takes the entry as it is listed, however it was typed, and the only one that is left to choose. Where any text
   * may be typed, it has to be the whole entry, or all before or within its brackets: "Meena Rao (SF204417)".
   */
  protected completeEntry(): void {
    const typedText = this.normalizeOption(this.control().value);
    const matchingOptions = typedText ? this.matchingOptions() : [];
    const candidates = this.allowsOtherText()
      ? matchingOptions.filter((option) =>
          this.normalizeOption(option)
            .split(/ ?[()]/)
            .includes(typedText),
        )
      : matchingOptions;
    const intendedOption =
      candidates.length === 1
        ? candidates[0]
        : matchingOptions.find((option) => this.normalizeOption(option) === typedText);
    if (intendedOption && intendedOption !== this.control().value)
      this.control().setValue(intendedOption);
  }

  /** What follows from the entry is shown before the focus goes on: a field may go, or be filled in. */
  protected completeOnTab(): void {
    this.completeEntry();
    this.applicationRef.tick();
  }

  private normalizeOption(option: string): string {
    return this.formatOption()(option).trim().toLowerCase();
  }
}

/** How well an entry fits what was typed, from 0: it is the same, begins so, has it within, or means it. */
function matchRank(option: string, typedText: string): number {
  if (option === typedText) return 0;
  if (option.startsWith(typedText)) return 1;
  if (typedText.length < 2) return -1;
  if (option.includes(typedText)) return 2;
  return SYNONYMS[option]?.some((synonym) => synonym.startsWith(typedText)) ? 3 : -1;
}
