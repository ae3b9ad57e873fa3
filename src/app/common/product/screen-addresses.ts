import { Product } from './product';

export interface StepPosition {
  /** From 1; 0 for a screen outside the steps. */
  step: number;
  total: number;
  name: string;
  /** Where the back arrow leads. */
  back: string;
}

/** Where an address stands in a sale that leaves out the screens `skipped`. */
export function positionOf(
  { root, steps }: Pick<Product<object>, 'root' | 'steps'>,
  address: string,
  skipped: readonly string[] = [],
): StepPosition {
  const [path] = address.split('?');
  const screen = path === root ? '' : path.replace(`${root}/`, '');
  const names = Object.keys(steps);
  const at = names.findIndex((name) => steps[name].includes(screen));
  const screens = Object.values(steps)
    .flat()
    .filter((one) => one === screen || !skipped.includes(one));
  const before = screens[screens.indexOf(screen) - 1];
  return {
    step: at + 1,
    total: names.length,
    name: names[at] ?? '',
    back: before === undefined ? '/' : before ? `${root}/${before}` : root,
  };
}

/** The addresses of the screens before the summary, in their order. */
export function formAddresses({
  root,
  steps,
  summaryScreen,
}: Pick<Product<object>, 'root' | 'steps' | 'summaryScreen'>): string[] {
  const screens = Object.values(steps).flat();
  return screens
    .slice(0, screens.indexOf(summaryScreen))
    .map((screen) => (screen ? `${root}/${screen}` : root));
}

/** The addresses of the screens that this sale leaves out. */
export function skippedAddresses<R>({ root, skips }: Product<R>, record: R): string[] {
  return skips?.(record).map((screen) => `${root}/${screen}`) ?? [];
}

/** The address of the screen on which a proposal is checked, agreed to and paid. */
export function summaryAddress({
  root,
  summaryScreen,
}: Pick<Product<object>, 'root' | 'summaryScreen'>): string {
  return `${root}/${summaryScreen}`;
}
