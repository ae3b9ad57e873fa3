import { Json } from './core';
import { pay } from './payments';
import { handIn } from './proposals';
import { Quote } from './store';
import { agent, AuthenticationBlock } from './users';

/** How a sale goes on once the proposal is complete; each stage comes after those before it. */
export const ENDING = ['link sent', 'consented', 'submitted', 'paid'] as const;
export type Ending = (typeof ENDING)[number];

/** Takes a complete proposal as far as told, on the way that the app takes. */
export function finish(quote: Quote, auth: AuthenticationBlock, last: string): void {
  const proposal = { quoteId: quote.id, premium: quote.due };
  const steps: Record<Ending, () => void> = {
    'link sent': () => handIn(quote, auth, { ...proposal, sendLinktoCustomer: 'Yes' }),
    consented: () => Object.assign(quote, { otpVerified: true, declared: true }),
    submitted: () => handIn(quote, auth, { ...proposal, sendLinktoCustomer: 'NO' }),
    paid: () => pay(quote, 'online'),
  };
  const reached = ENDING.indexOf(last as Ending);
  ENDING.filter((_, index) => index <= reached).forEach((stage) => steps[stage]());
}

/** Whether a sale that has come to `state` has passed another state. */
export function passedOn<S>(road: readonly S[], state: S): (other: S) => boolean {
  return (other) => road.indexOf(other) <= road.indexOf(state);
}

export interface Person {
  firstName: string;
  lastName: string;
  gender: 'Male' | 'Female';
  dateOfBirth: string;
  mobileNumber: string;
  city: string;
}

export const ARVIND: Person = {
  firstName: 'Arvind',
  lastName: 'Mehta',
  gender: 'Male',
  dateOfBirth: '14/03/1978',
  mobileNumber: '9822014321',
  city: 'Pune',
};

const NAMES = `
  Ramesh Iyer, Farida Khan, Joseph Mathew, Lakshmi Narayanan, Harpreet Singh, Anjali Deshpande,
  Vikram Rathore, Meenakshi Pillai, Suresh Reddy, Pooja Agarwal, Imran Shaikh, Kavitha Menon,
  Rajesh Gupta, Sneha Kulkarni, Thomas Kurian, Nandini Rao, Amit Banerjee, Shabana Ansari,
  Prakash Joshi, Divya Nair, Manoj Tiwari, Ritu Malhotra, Ganesh Patil, Sarita Yadav,
  Karthik Subramaniam, Neha Saxena, Dinesh Chauhan, Geeta Bhatt, Abdul Rahman, Swati Jadhav,
  Mohan Das, Rekha Sharma, Nikhil Bose`;
const CITIES = ['Mumbai', 'New Delhi', 'Nashik', 'Kochi', 'Jaipur', 'Bengaluru', 'Kolkata'];

/** Customers of the last weeks, Arvind Mehta the latest. */
export const PEOPLE: readonly Person[] = [
  ...NAMES.split(',').map((name, index): Person => {
    const [firstName, lastName] = name.trim().split(' ');
    return {
      firstName,
      lastName,
      gender: /[aiu]$/.test(firstName) ? 'Female' : 'Male',
      dateOfBirth: `${10 + (index % 18)}/0${1 + (index % 9)}/${1964 + ((index * 7) % 17)}`,
      mobileNumber: String(9820110000 + index * 13577),
      city: CITIES[index % CITIES.length],
    };
  }),
  ARVIND,
];

export function emailOf({ firstName, lastName }: Person): string {
  return `${firstName}.${lastName}@example.com`.toLowerCase();
}

/** Page model `auth` of a signed-in user. */
export function authOf(code: string) {
  const { agentid, apikey, userName } = agent(code)!;
  return { agentId: agentid, apiKey: apikey, apikey, userName };
}

/** Lays changes over a record: lists are replaced, objects are filled up. */
export function overlay(under: unknown, over: unknown): unknown {
  if (!isObject(under) || !isObject(over)) return over;
  const changed = Object.entries(over).map(([key, value]) => [
    key,
    key in under ? overlay(under[key], value) : value,
  ]);
  return { ...under, ...Object.fromEntries(changed) };
}

function isObject(value: unknown): value is Json {
  return !!value && typeof value === 'object' && !Array.isArray(value);
}
