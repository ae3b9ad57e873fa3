interface Measures {
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  weightInKgs?: number;
}

/** Before anybody was asked, they may come as 0. Only inches beside feet can really be that, and may be left out. */
export function readMeasures<P extends Measures>(person: P): P {
  const known = Object.entries(person).filter(([, value]) => value !== 0);
  return { ...(person.heightInFeet && { heightInInch: 0 }), ...Object.fromEntries(known) } as P;
}
