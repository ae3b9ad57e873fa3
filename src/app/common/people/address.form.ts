/*
 * Creates the controls of an address in sets that can be spread into a form, from two lines up to
 * the full address. Each call makes new controls, because an Angular control has only one parent.
 * The types follow from the full set, so a control added to it is required in `AddressForm` unless
 * `Optional` names it.
 */
import { FormControl, Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { pinCodeValidator, required } from '../fields/validators';
import { createCityForm } from './city.form';

export function createTwoAddressLineControls() {
  return {
    address1: textControl(required('Enter the house number and street')),
    address2: textControl(),
  };
}

export function createFourAddressLineControls() {
  return { ...createTwoAddressLineControls(), address3: textControl(), address4: textControl() };
}

/**
 * The city controls leave the form they were created in. The form group that receives them becomes
 * their parent.
 */
export function createPinCodeAndCityControls() {
  return {
    pinCode: textControl(Validators.required, pinCodeValidator),
    ...createCityForm().controls,
  };
}

export function createFullAddressControls() {
  return { ...createFourAddressLineControls(), ...createPinCodeAndCityControls() };
}

type Fields = ReturnType<typeof createFullAddressControls>;
type Optional = 'address3' | 'address4' | 'pinCode' | 'state';

export interface AddressForm {
  /** `area` is set if the back end has a separate field for the area. Otherwise, `address2` has the area. */
  controls: Omit<Fields, Optional> &
    Partial<Pick<Fields, Optional>> & { area?: FormControl<string> };
}
