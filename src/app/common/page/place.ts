import { Product } from '../record/product';

export interface Place {
  /** From 1; 0 for a screen outside the steps. */
  step: number;
  of: number;
  name: string;
  /** Where the back arrow leads. */
  back: string;
}

/** Where an address stands in a sale. */
export function placeOf(steps: Product<object>['steps'], address: string): Place {
  const [path] = address.split('?');
  const cut = path.lastIndexOf('/') + 1;
  const names = Object.keys(steps);
  const at = names.findIndex((name) => steps[name].includes(path.slice(cut)));
  const first = steps[names[at]]?.[0];
  const back = first === path.slice(cut) ? steps[names[at - 1]]?.[0] : first;
  return {
    step: at + 1,
    of: names.length,
    name: names[at] ?? '',
    back: back ? path.slice(0, cut) + back : '/',
  };
}
