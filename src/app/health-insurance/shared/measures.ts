interface Measures {
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  weightInKgs?: number;
}

/** Before anybody was asked, they may come as 0. Only the inches can really be that. */
export function readMeasures<P extends Measures>(person: P): P {
  const known = Object.entries(person).filter(
    ([name, value]) => value !== 0 || name === 'heightInInch',
  );
  return Object.fromEntries(known) as P;
}
