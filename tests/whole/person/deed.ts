import type { Person } from './person';

/** Something that a person may do next, or that may happen to them. */
interface Deed {
  /** How likely it is beside the others, where the person is now; zero where it cannot be done. */
  weigh: (person: Person) => number;
  act: (person: Person) => Promise<void>;
}

/** By what the story calls them. */
export type Deeds = Record<string, Deed>;
