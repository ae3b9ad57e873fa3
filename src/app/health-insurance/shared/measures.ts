interface Measures {
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  weightInKgs?: number;
}

/** Before anybody was asked, they may come as 0. Only inches beside feet can really be that, and may be left out. */
export function normalizeMeasures<P extends Measures>(person: P): P {
  const nonZeroEntries = Object.entries(person).filter(([, value]) => value !== 0);
  const heightInInch = inferMissingInches(person);
  return {
    ...(person.heightInFeet && { heightInInch }),
    ...Object.fromEntries(nonZeroEntries),
  } as P;
}

/** Where only they are left out, the centimetres tell them. */
function inferMissingInches({ height, heightInFeet = 0, heightInInch }: Measures): number {
  if (!height || heightInInch !== undefined) return 0;
  const inches = Math.round(height / 2.54) - heightInFeet * 12;
  return inches > 0 && inches < 12 ? inches : 0;
}
