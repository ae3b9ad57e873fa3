interface Measures {
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  weightInKgs?: number;
}

/**
 * Removes measurements of 0, which mean that nobody has entered them yet. Inches can be 0, because 5 ft 0 in is a real
 * height. If a reply omits the inches, they are calculated from the centimetres.
 */
export function removeZerosAndAddInches<P extends Measures>(person: P): P {
  const nonZeroEntries = Object.entries(person).filter(([, value]) => value !== 0);
  const heightInInch = inferMissingInches(person);
  return {
    ...(person.heightInFeet && { heightInInch }),
    ...Object.fromEntries(nonZeroEntries),
  } as P;
}

/** Calculates the inches from the centimetres if only the inches are missing. Otherwise, returns 0. */
function inferMissingInches({ height, heightInFeet = 0, heightInInch }: Measures): number {
  if (!height || heightInInch !== undefined) return 0;
  const inches = Math.round(height / 2.54) - heightInFeet * 12;
  return inches > 0 && inches < 12 ? inches : 0;
}
