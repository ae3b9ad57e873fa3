import { Product } from './product';

export interface StepPosition {
  /** 1 for the first step, or 0 if the screen belongs to no step. */
  stepNumber: number;
  stepCount: number;
  stepName: string;
  backAddress: string;
}

/** Returns the step of the screen at `address`, and the path of the previous screen, not counting `skippedScreens`. */
export function getStepPosition(
  { root, steps }: Pick<Product<object>, 'root' | 'steps'>,
  address: string,
  skippedScreens: readonly string[] = [],
): StepPosition {
  const [path] = address.split('?');
  const screen = path === root ? '' : path.replace(`${root}/`, '');
  const stepNames = Object.keys(steps);
  const stepIndex = stepNames.findIndex((name) => steps[name].includes(screen));
  const screens = Object.values(steps)
    .flat()
    .filter((stepScreen) => stepScreen === screen || !skippedScreens.includes(stepScreen));
  const previousScreen = screens[screens.indexOf(screen) - 1];
  return {
    stepNumber: stepIndex + 1,
    stepCount: stepNames.length,
    stepName: stepNames[stepIndex] ?? '',
    backAddress:
      previousScreen === undefined ? '/' : previousScreen ? `${root}/${previousScreen}` : root,
  };
}

/** Returns the paths of all screens before the summary, in their order. */
export function getFormAddresses({
  root,
  steps,
  summaryScreen,
}: Pick<Product<object>, 'root' | 'steps' | 'summaryScreen'>): string[] {
  const screens = Object.values(steps).flat();
  return screens
    .slice(0, screens.indexOf(summaryScreen))
    .map((screen) => (screen ? `${root}/${screen}` : root));
}

export function getSkippedScreenAddresses<R>(
  { root, skippedScreens }: Product<R>,
  record: R,
): string[] {
  return skippedScreens?.(record).map((screen) => `${root}/${screen}`) ?? [];
}

export function getSummaryAddress({
  root,
  summaryScreen,
}: Pick<Product<object>, 'root' | 'summaryScreen'>): string {
  return `${root}/${summaryScreen}`;
}
