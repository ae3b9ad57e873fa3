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
import { createQuoteBarScrollStrategy } from './quote-bar-margin';
import { SelectAllDirective } from './select-all.directive';
import { SYNONYMS } from './synonyms';

const MAX_SHOWN_OPTIONS = 50;

const LIST_POSITION_PROVIDER = {
  provide: MAT_AUTOCOMPLETE_SCROLL_STRATEGY,
  useFactory: (injector: Injector) => () => createQuoteBarScrollStrategy(injector),
  deps: [Injector],
};

/** A field for long lists, such as cities or occupations, that suggests options while the user types. */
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
          controlState.value() &&
            !allowsOtherText() &&
            trigger.panelOpen &&
            $event.preventDefault();
          trigger.closePanel()
        "
        (keydown.tab)="completeOptionOnTab()"
        (blur)="completeTypedOption()"
      />
      <ui-icon matSuffix name="magnifying-glass" />
      <mat-autocomplete
        #list
        [autoActiveFirstOption]="activatesFirstOption()"
        [displayWith]="formatOption()"
        (opened)="selectTextIfListed(field)"
        (closed)="isTyping.set(false)"
      >
        @if (noMatchText()) {
          <mat-option disabled>{{ noMatchText() }}</mat-option>
        }
        @for (option of shownOptions(); track option) {
          <mat-option [value]="option">{{ formatOption()(option) }}</mat-option>
        }
      </mat-autocomplete>
      <mat-error>{{ controlState.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
  styles: `
    ui-icon {
      --icon: 22px;
      margin-inline-end: -1px; /* aligns the icon with the larger calendar icons of other fields */
      color: var(--text-soft);
    }
  `,
})
export class SearchSelectComponent {
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  readonly options = input.required<readonly string[]>();
  protected readonly controlState = inject(FieldDirective<string>).controlState;
  private readonly applicationRef = inject(ApplicationRef);

  /** Returns the text that the list shows for an option, and that the search uses. By default, the option itself. */
  readonly formatOption = input((option: string) => option);
  readonly allowsOtherText = input(false, { transform: booleanAttribute });

  private readonly normalizedSearchText = computed(() =>
    this.normalizeForSearch(this.controlState.value() ?? ''),
  );
  private readonly matchingOptions = computed(() => {
    const searchText = this.normalizedSearchText();
    const ranks = this.options().map((option) =>
      getMatchRank(this.normalizeForSearch(option), searchText),
    );
    // Synonyms are used only if no option begins with the typed text.
    const hasDirectMatch = ranks.some((rank) => rank === 0 || rank === 1);
    return [0, 1, 2, ...(hasDirectMatch ? [] : [3])].flatMap((rank) =>
      this.options().filter((_, index) => ranks[index] === rank),
    );
  });
  private readonly isEntryListed = computed(() =>
    this.options().includes(this.controlState.value() ?? ''),
  );
  protected readonly isTyping = signal(false);
  /** Whether the first option is preselected, so that Enter chooses it. */
  protected readonly activatesFirstOption = computed(() => {
    const [searchText, [firstMatch, secondMatch]] = [
      this.normalizedSearchText(),
      this.matchingOptions(),
    ];
    if (!searchText || !firstMatch) return false;
    // If a synonym such as "spouse" matches both a husband and a wife, the user has to choose.
    if (secondMatch && getMatchRank(this.normalizeForSearch(firstMatch), searchText) === 3)
      return false;
    // If other texts are allowed, the typed text has to be the beginning of a word. Otherwise, Enter could replace a
    // typed number with an option whose longer number contains it.
    return (
      !this.allowsOtherText() ||
      ` ${this.normalizeForSearch(firstMatch)}`.includes(` ${searchText}`)
    );
  });
  /** Empty while the options are still loading. */
  protected readonly noMatchText = computed(() => {
    if (this.matchingOptions().length || this.allowsOtherText() || !this.options().length)
      return '';
    return `No matches found. ${this.options().length > MAX_SHOWN_OPTIONS ? 'Try another word' : 'Choose from the list'}`;
  });
  /**
   * The options in the list. While the user types, these are the matches. A short list without a match shows all
   * options. If an option is already chosen when the list opens, the others follow below it, so that the user can
   * change the choice.
   */
  protected readonly shownOptions = computed(() => {
    const [matchingOptions, options] = [this.matchingOptions(), this.options()];
    const isShortList = !this.allowsOtherText() && options.length <= MAX_SHOWN_OPTIONS;
    const isJustOpened = this.isEntryListed() && !this.isTyping();
    const otherOptions = isJustOpened || (!matchingOptions.length && isShortList) ? options : [];
    return [...new Set([...matchingOptions, ...otherOptions])].slice(0, MAX_SHOWN_OPTIONS);
  });

  protected selectTextIfListed(field: SelectAllDirective): void {
    if (this.isEntryListed()) field.selectAll();
  }

  /**
   * Replaces the typed text with the option that the user means: the only match, or the option that differs only in
   * capitals. If other texts are allowed, a partial match isn't enough: for "Meena Rao (SF204417)", the user has to
   * type the whole name or the whole number.
   */
  protected completeTypedOption(): void {
    const searchText = this.normalizeForSearch(this.control().value);
    const matchingOptions = searchText ? this.matchingOptions() : [];
    const candidates = this.allowsOtherText()
      ? matchingOptions.filter((option) =>
          this.normalizeForSearch(option)
            .split(/ ?[()]/)
            .includes(searchText),
        )
      : matchingOptions;
    const intendedOption =
      candidates.length === 1
        ? candidates[0]
        : matchingOptions.find((option) => this.normalizeForSearch(option) === searchText);
    if (intendedOption && intendedOption !== this.control().value)
      this.control().setValue(intendedOption);
  }

  /**
   * Completes the entry and renders the page before the Tab key moves the focus, because the entry may add or remove
   * the next field.
   */
  protected completeOptionOnTab(): void {
    this.completeTypedOption();
    this.applicationRef.tick();
  }

  private normalizeForSearch(option: string): string {
    return this.formatOption()(option).trim().toLowerCase();
  }
}

/**
 * Returns how well an option matches the typed text: 0 if it is equal, 1 if it begins with the text, 2 if it contains
 * the text, 3 if the text is a synonym, -1 if nothing matches.
 */
function getMatchRank(option: string, searchText: string): number {
  if (option === searchText) return 0;
  if (option.startsWith(searchText)) return 1;
  if (searchText.length < 2) return -1;
  if (option.includes(searchText)) return 2;
  return SYNONYMS[option]?.some((synonym) => synonym.startsWith(searchText)) ? 3 : -1;
}
