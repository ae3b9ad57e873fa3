import { subHours } from 'date-fns';
import { Json, Refusal } from '../core';
import { blockOf } from '../users';
import { pay } from './payments';
import { ARVIND, PEOPLE, Person } from './people';
import { handIn } from './proposals';
import { Numbered, Product, Quote } from './quote';
import { keepQuote } from './store';

/** Defines a product's sample quotes. Some are created when the server starts, others by tests. */
export interface Samples<R> {
  newRecord(): R;
  /** Stages of a proposal, in order. Each returns its changes to the previous stage's record. */
  stages: Record<string, Stage<R>>;
  /** Changes to a complete proposal for special cases, such as a trip that has begun. */
  special?: Record<string, Stage<R>>;
  /** Number of sample quotes that are created when the server starts. */
  count: number;
  /** Login id of the seller, from sign-ins.ts. By default, "agent". */
  seller?: string;
  /** Agent codes for users without a sign-in. Each code gets a few sample quotes. */
  shared?: readonly string[];
}

type Stage<R> = (person: Person, auth: Auth) => Changes<R>;

/** Changes to a record. Lists must be complete, because they replace the old ones. */
export type Changes<T> = T extends readonly unknown[]
  ? T
  : T extends object
    ? { [K in keyof T]?: Changes<T[K]> }
    : T;

type Step = (quote: Quote<Numbered>, auth: Auth) => void;

const proposalOf = ({ id: quoteId, due: premium }: Quote<Numbered>) => ({ quoteId, premium });
const sendLink: Step = (quote, auth) =>
  handIn(quote, auth, { ...proposalOf(quote), sendLinktoCustomer: 'Yes' });
const consent: Step = (quote) => Object.assign(quote, { otpVerified: true, declared: true });
const submit: Step = (quote, auth) =>
  handIn(quote, auth, { ...proposalOf(quote), sendLinktoCustomer: 'NO' });

/** States of a sale after the proposal is complete, and the steps that lead to each state. */
const ENDINGS = {
  'link sent': [sendLink],
  consented: [sendLink, consent],
  submitted: [sendLink, consent, submit],
  paid: [sendLink, consent, submit, (quote) => pay(quote, 'online')],
  'paid offline': [(quote) => pay(quote, 'offline')],
} satisfies Record<string, Step[]>;

export type SampleState<S extends { stages: object; special?: object }> =
  keyof S['stages'] | keyof S['special'] | keyof typeof ENDINGS;

export interface SampleDetails {
  /** Changes to the record that are made before its price is calculated. */
  changes?: Json;
  /** Login id of the seller, from sign-ins.ts. */
  loginId?: string;
}

interface Sold {
  product: Product<Numbered>;
  samples: Samples<object>;
}

export function sampleQuote(
  { product, samples: { newRecord, seller = 'agent', stages, special = {} } }: Sold,
  state: string,
  { changes = {}, loginId = seller }: SampleDetails = {},
  person = ARVIND,
): Quote<Numbered> {
  const all = { ...stages, ...special };
  const states = Object.keys({ ...all, ...ENDINGS });
  if (!states.includes(state)) {
    throw new Refusal(`${product.name} has the states ${states.join(', ')}`);
  }
  const passed = Object.keys(stages);
  if (state in stages) passed.splice(passed.indexOf(state) + 1);
  if (state in special) passed.push(state);

  const auth = authOf(loginId);
  const parts = [...passed.map((stage) => all[stage](person, auth)), changes];
  const quote = keepQuote(product, parts.reduce(overlay, newRecord()) as Numbered);
  const ending: Step[] = ENDINGS[state as keyof typeof ENDINGS] ?? [];
  for (const step of ending) step(quote, auth);
  return quote;
}

/**
 * Creates the sample quotes that exist when the server starts. The latest is a complete proposal,
 * the one before it has the state "link sent", and so on through all states.
 */
export function addSamples(sold: Sold): void {
  const { stages, count, shared = [] } = sold.samples;
  const states = Object.keys({ ...stages, ...ENDINGS });
  const complete = Object.keys(stages).length - 1;
  PEOPLE.slice(-count).forEach((person, index) => {
    const later = count - 1 - index;
    const quote = sampleQuote(sold, states[(complete + later) % states.length], {}, person);
    quote.createdOn = subHours(new Date(), 11 * (later + 1));
  });
  for (const loginId of shared) {
    ['paid', 'consented', Object.keys(stages)[0]].forEach((state, index) =>
      sampleQuote(sold, state, { loginId }, PEOPLE[index]),
    );
  }
}

export type Auth = ReturnType<typeof authOf>;

/** Returns the user's agent id and API key, as the app stores them under the key `auth`. */
export function authOf(code: string) {
  const block = blockOf(code);
  return { ...block, apiKey: block.apikey };
}

/** Returns `under` with the changes in `over`. Objects are merged, and lists are replaced. */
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
