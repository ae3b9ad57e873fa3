import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { IconComponent } from '../look/icon.component';
import { FIELD_LOOK } from './field-look';
import { FieldDirective } from './field.directive';

/** One of a long list (cities, occupations, insurers), found by typing. Only a listed entry is kept. */
@Component({
  selector: 'ui-search-select',
  imports: [
    IconComponent,
    MatAutocompleteModule,
    MatFormFieldModule,
    MatInputModule,
    ReactiveFormsModule,
  ],
  providers: [FIELD_LOOK],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <input
        matInput
        autocomplete="off"
        [formControl]="control()"
        [matAutocomplete]="list"
        (click)="selectListed($event)"
        (blur)="settle()"
      />
      <ui-icon matSuffix name="magnifying-glass" />
      <mat-autocomplete #list autoActiveFirstOption>
        @for (option of offered(); track option) {
          <mat-option [value]="option">{{ option }}</mat-option>
        }
      </mat-autocomplete>
      <mat-error>{{ state.error() }}</mat-error>
    </mat-form-field>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label'] }],
  styles: `
    ui-icon {
      --icon: 22px;
      margin-inline-end: 14px;
      color: var(--text-soft);
    }
  `,
})
export class SearchSelectComponent {
  readonly label = input.required<string>();
  readonly control = input.required<FormControl<string>>();
  readonly options = input.required<readonly string[]>();
  protected readonly state = inject(FieldDirective<string>).state;

  private readonly found = computed(() => {
    const typed = (this.state.value() ?? '').trim().toLowerCase();
    const starting = this.options().filter((option) => option.toLowerCase().startsWith(typed));
    const containing = this.options().filter(
      (option) => typed.length > 1 && option.toLowerCase().indexOf(typed) > 0,
    );
    return [...starting, ...containing];
  });
  /** Whoever opens the list on an entry may want another one: the others follow below it. */
  protected readonly offered = computed(() => {
    const found = this.found();
    const others = this.isListed(this.state.value())
      ? this.options().filter((option) => !found.includes(option))
      : [];
    return [...found, ...others].slice(0, 50);
  });

  /** Typing then looks for another entry, and doesn't go on with this one. */
  protected selectListed({ target }: Event): void {
    if (this.isListed(this.control().value)) (target as HTMLInputElement).select();
  }

  /** Takes the entry as it is listed, however it was typed, and the only one that is left to choose. */
  protected settle(): void {
    const typed = this.control().value.trim().toLowerCase();
    const found = typed ? this.found() : [];
    const listed =
      found.length === 1 ? found[0] : found.find((option) => option.toLowerCase() === typed);
    if (listed && listed !== this.control().value) this.control().setValue(listed);
  }

  private isListed(entry = ''): boolean {
    return this.options().includes(entry);
  }
}
