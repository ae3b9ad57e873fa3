import { FormControl, Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { filled, pinCode } from '../fields/validators';
import { placeForm } from './city.form';

/** For back ends that take no more. */
export function twoLines() {
  return {
    address1: textControl(filled('Enter the house number and street')),
    address2: textControl(),
  };
}

export function fourLines() {
  return { ...twoLines(), address3: textControl(), address4: textControl() };
}

/** The city, its state and the PIN code. Some back ends know only `placeForm`. */
export function townFields() {
  return { pinCode: textControl(Validators.required, pinCode), ...placeForm().controls };
}

export function addressFields() {
  return { ...fourLines(), ...townFields() };
}

type Fields = ReturnType<typeof addressFields>;
type Optional = 'address3' | 'address4' | 'pinCode' | 'state';

export interface AddressForm {
  /** Some back ends keep the area apart from the lines. */
  controls: Omit<Fields, Optional> &
    Partial<Pick<Fields, Optional>> & { area?: FormControl<string> };
}
