import { numberIn, reading } from '../../common/backend/reply-values';

interface Measures {
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  weightInKgs?: number;
}

/** They may come as texts, and as 0 before anybody was asked. Only the inches can really be 0. */
export function readMeasures<P extends Measures>(person: P): P {
  const known = (value: number) => numberIn(value) || undefined;
  const told = reading(person, known, 'heightInFeet', 'height', 'weight', 'weightInKgs');
  return reading(told, numberIn, 'heightInInch');
}
