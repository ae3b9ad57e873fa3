/** Dates travel as "dd/MM/yyyy". */
export function readDate(text: string | undefined): Date | undefined {
  const [, day, month, year] = /^(\d\d)\/(\d\d)\/(\d{4})$/.exec(text ?? '')?.map(Number) ?? [];
  const date = new Date(year, month - 1, day);
  return date.getDate() === day && date.getMonth() === month - 1 ? date : undefined;
}

export function writeDate(date: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  return `${two(date.getDate())}/${two(date.getMonth() + 1)}/${date.getFullYear()}`;
}

export function addDays(date: Date, days: number): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
}

/** The last day of a policy that runs for some years from `start`. */
export function lastDay(start: Date, years: number): Date {
  return new Date(start.getFullYear() + years, start.getMonth(), start.getDate() - 1);
}

/** Completed years from a birth date to today. */
export function ageOf(birth: Date, today = new Date()): number {
  const hadBirthday =
    today.getMonth() * 31 + today.getDate() >= birth.getMonth() * 31 + birth.getDate();
  return today.getFullYear() - birth.getFullYear() - (hadBirthday ? 0 : 1);
}
