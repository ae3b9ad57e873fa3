/*
 * Shows the address controls of a form that is passed in, so entries go straight into that form
 * and the component has no outputs. Which fields appear depends on the controls the form has and
 * on `pinCodeAreas`. A signal decides whether the extra address lines are shown: it is set at the
 * start if one of them has a value, and otherwise by a button. The city field gets the whole form,
 * because it also fills in the state.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { injectShowAndFocusField } from '../fields/open-and-focus';
import { SelectComponent } from '../fields/select.component';
import { TextComponent } from '../fields/text.component';
import { IconComponent } from '../look/icon.component';
import { AddressForm } from './address.form';
import { injectAutocompleteGetter } from './autofill';
import { CityComponent } from './city.component';

/** Asks for an address. Leaves out the fields for which the form has no control. */
@Component({
  selector: 'ui-address',
  imports: [
    CityComponent,
    IconComponent,
    MatButton,
    NgTemplateOutlet,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @if (pinCodeAreas()) {
      <ng-container [ngTemplateOutlet]="pinCode" />
    }
    <ui-text
      class="wide"
      label="House and street"
      [autocomplete]="getAutocompleteValue('address-line1')"
      [control]="fields.address1"
    />
    @if (pinCodeAreas()?.length) {
      <ui-select
        class="wide"
        label="Area (optional)"
        [options]="pinCodeAreas()!"
        [control]="fields.area!"
      />
    } @else {
      <ui-text class="wide" label="Area (optional)" [control]="fields.area ?? fields.address2" />
    }
    @if (showsAllAddressLines()) {
      @if (fields.area) {
        <ui-text class="wide" label="Second line (optional)" [control]="fields.address2" />
      }
      @if (fields.address3) {
        <ui-text class="wide" label="Third line (optional)" [control]="fields.address3" />
      }
      @if (fields.address4) {
        <ui-text class="wide" label="Fourth line (optional)" [control]="fields.address4" />
      }
    } @else if (fields.area || fields.address3) {
      <button matButton class="wide" type="button" (click)="showAllAddressLines()">
        <ui-icon matButtonIcon name="plus" />Add address lines
      </button>
    }
    <div class="pair wide">
      @if (fields.pinCode && !pinCodeAreas()) {
        <ng-container [ngTemplateOutlet]="pinCode" />
      }
      <ui-city [requiresKnownState]="requiresKnownState()" [form]="form()" />
    </div>
    <ng-template #pinCode>
      <ui-text
        label="PIN code"
        format="digits"
        [maxLength]="6"
        [autocomplete]="getAutocompleteValue('postal-code')"
        [control]="fields.pinCode!"
      />
    </ng-template>
  `,
  host: { class: 'fields' },
  styles: `
    button {
      margin-block: -8px;
    }
  `,
})
export class AddressComponent implements OnInit {
  /**
   * Must have a `pinCode` control if `pinCodeAreas` is set, even to an empty list, and an `area`
   * control if that list has entries. The template then uses these controls without a check.
   */
  readonly form = input.required<AddressForm>();
  /** The areas that share the entered PIN code, for a drop-down list. If set, the PIN code is the first field. */
  readonly pinCodeAreas = input<readonly string[]>();
  /** Whether to refuse a city whose state can't be found. */
  readonly requiresKnownState = input(true);
  /** Whether this is the proposer's address. A customer's browser can then fill it in. */
  readonly isProposerAddress = input(false, { transform: booleanAttribute });
  private readonly showAndFocusField = injectShowAndFocusField();
  /**
   * Gets the signal itself, not its value, because the function reads it at each call. The input
   * must stay declared above this line, as class fields are initialized in order.
   */
  protected readonly getAutocompleteValue = injectAutocompleteGetter(this.isProposerAddress);
  protected readonly showsAllAddressLines = signal(false);

  /**
   * Runs once, when the inputs are set. A value that reaches a hidden line later doesn't show the
   * lines.
   */
  ngOnInit(): void {
    const { address2, address3, address4, area } = this.form().controls;
    // `address2` counts only beside an `area` control, because without one it is already shown as
    // the area. So "Near the lake" in `address2` shows all lines if the form has `area`, and makes
    // no difference otherwise.
    this.showsAllAddressLines.set(
      !!((area && address2.value) || address3?.value || address4?.value),
    );
  }

  /**
   * Works one way: nothing hides the lines again. The change also removes the clicked button,
   * which had the focus.
   */
  protected showAllAddressLines(): void {
    this.showAndFocusField(() => this.showsAllAddressLines.set(true));
  }
}
