/*
 * Asks for the address of the insured home and saves it in the policy record. On start, the form
 * is filled from the record and the draft, and only then does the PIN code look-up begin, if the
 * product has one. The place it finds supplies the areas to choose from, the warning about a
 * different state, and part of what is saved. The button submits a step that joins the product's
 * settings with what this page adds itself.
 */
import { ChangeDetectionStrategy, Component, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createFormSignal } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { createValidator } from '../../common/fields/validators';
import { MessageComponent } from '../../common/look/message.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { AddressComponent } from '../../common/people/address.component';
import { createFullAddressControls } from '../../common/people/address.form';
import { CurrentSale } from '../../common/record/current-sale';
import { Step } from '../../common/record/step';
import { getTextForUser } from '../../common/session/text-for-user';
import { HomePolicyRecord } from './home.model';
import { PinCodeLookUp, VerifyPinCode } from './pin-code-look-up';
import { applyPropertyEntries, getPropertyEntries, PropertyEntries } from './property.rules';

/**
 * The product decides how the entries are validated and sent and how the reply is applied. The
 * page adds the busy text, the transfer of entries into the record and the next screen.
 */
export interface PropertySettings<R, T> extends Pick<
  Step<R, T>,
  'prepareAndValidate' | 'send' | 'applyReply'
> {
  /** Whether the form asks for the floor and the owner of the building. Not every back end saves them. */
  asksForFloorAndOwner: boolean;
  /** Looks up the state and the areas of a PIN code. Unset if the back end can't do this. */
  verifyPinCode?: VerifyPinCode;
}

/** Form for the address of the insured home. */
@Component({
  selector: 'app-property-page',
  imports: [
    AddressComponent,
    ChoiceComponent,
    MessageComponent,
    PageComponent,
    QuoteBarComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [currentSale]="currentSale()" title="Where is the home?">
      <div class="stack">
        <ui-address [form]="form" [pinCodeAreas]="pinCodeLookUp?.pinCodePlace()?.areas" />
        @if (stateConflictText(); as text) {
          <ui-message kind="warn">{{ text }}</ui-message>
        }
        @if (formSettings().asksForFloorAndOwner) {
          <div class="fields">
            <ui-text
              label="Floor (optional)"
              hint="Leave this field empty for the ground floor"
              format="digits"
              [maxLength]="3"
              [control]="form.controls.floorNumber"
            />
          </div>
        }
        @if (formSettings().asksForFloorAndOwner && currentSale().value().homeProduct.homeShield) {
          <ui-choice class="line" [label]="ownerQuestion" [control]="form.controls.isOwner" />
        }
      </div>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale()"
        (buttonClicked)="currentSale().submit(createPropertyStep(), form)"
      />
    </ui-page>
  `,
})
export class PropertyPageComponent<R extends HomePolicyRecord, T> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<PropertySettings<R, T>>();

  protected readonly ownerQuestion = getTextForUser(
    'Do you own the home?',
    'Does the proposer own the home?',
  );
  /**
   * All controls exist even if the questions about floor and owner aren't shown, so the entries
   * passed to `setValue` need a value for each of them. A floor of 0 is refused, because the
   * ground floor is stated by an empty field.
   */
  protected readonly form = new FormGroup({
    ...createFullAddressControls(),
    area: textControl(),
    floorNumber: textControl(
      createValidator(
        (floor) => Number(floor) > 0,
        'Enter 1 or higher, or leave this field empty for the ground floor',
      ),
    ),
    isOwner: textControl(),
  });

  /**
   * Created in `ngOnInit`, because the inputs can't be read yet while fields are initialised. It
   * stays undefined for a product without `verifyPinCode`, so each use has to allow for that.
   */
  protected pinCodeLookUp?: PinCodeLookUp;
  /**
   * Warning if the PIN code is in another state than the city, or ''. It doesn't stop the user, because the two
   * look-ups may spell the same state differently.
   */
  protected readonly stateConflictText = createFormSignal(this.form, (form) => {
    const { city, state } = form.getRawValue();
    const stateOfPinCode = this.pinCodeLookUp?.pinCodePlace().state;
    // Both states must be known, so there is no warning while the PIN code has no place or the
    // city no state. Capital letters don't matter: "KERALA" and "Kerala" count as the same.
    const isOtherState =
      stateOfPinCode && state && stateOfPinCode.toLowerCase() !== state.toLowerCase();
    return isOtherState
      ? `The PIN code is in ${stateOfPinCode}, but ${city} is in ${state}. Check both`
      : '';
  });

  ngOnInit(): void {
    const { pinCode, area } = this.form.controls;
    const { verifyPinCode } = this.formSettings();
    const entries = getPropertyEntries(this.currentSale().value());
    if (verifyPinCode) entries.state = ''; // the saved state is that of the PIN code, but this field shows that of the city
    // `setValue` throws an error if the entries lack a control of the form or have one too many,
    // so a new control also needs a value in the restored entries.
    this.form.setValue(this.currentSale().restoreAndTrackDraft(entries, this.form));
    // The constructor validates the PIN code control at once, so the restored values must already
    // be in the form. When the reply arrives, a restored area stays if it is listed for the PIN
    // code. Otherwise it is replaced by the only listed area, or emptied if there are several.
    if (verifyPinCode) this.pinCodeLookUp = new PinCodeLookUp(pinCode, area, verifyPinCode);
  }

  protected createPropertyStep(): Step<R, T> {
    return {
      ...this.formSettings(),
      busyText: 'Saving the address',
      // The place is read when the entries are applied, not when the step is created, so a reply
      // that arrives in between still counts. Without a look-up, `applyPropertyEntries` gets
      // undefined.
      applyEntries: (record, entries: PropertyEntries) =>
        applyPropertyEntries(record, entries, this.pinCodeLookUp?.pinCodePlace()),
      next: () => `${this.currentSale().product.root}/proposerDetails`,
    };
  }
}
