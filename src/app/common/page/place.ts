import { Product } from '../record/product';

/** Where an address stands in a sale, and where the back arrow leads. */
export function placeOf(steps: Product<object>['steps'], address: string) {
  const [path] = address.split('?');
  const cut = path.lastIndexOf('/') + 1;
  const names = Object.keys(steps);
  const at = names.findIndex((name) => steps[name].includes(path.slice(cut)));
  const first = steps[names[at]]?.[0];
  const back = first === path.slice(cut) ? steps[names[at - 1]]?.[0] : first;
  return {
    step: at + 1,
    of: names.length,
    name: names[at],
    back: back ? path.slice(0, cut) + back : '/',
  };
}
