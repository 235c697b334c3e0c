interface Changed {
  uid: string;
  /** Of one time of a series. */
  recurrenceID?: string | null;
  /** The later ones change with it. */
  isWithFollowing?: boolean;
}

/** The fields that newer attempts have changed since. It goes on growing. */
export class Overtaken<Field> extends Set<Field> {
  /** Those of its own with a newer value at some of the times only: a retry can neither send them nor leave them out. */
  readonly inPart = new Set<Field>();
}

interface Attempt {
  uid: string;
  fields: readonly string[];
  /** Times of a series from the first to the last one that it changes. */
  first: number;
  last: number;
  overtaken: WeakRef<Overtaken<string>>;
}

/** Those that may still be tried again: whoever can do that holds `overtaken`. */
const attempts = new Set<Attempt>();

/**
 * To be called before something is changed that can be tried again from a toast, which outlives its page. A retry must
 * not bring back what stood there before newer attempts. A change of a whole series and one of a single time overtake
 * each other.
 */
export function startAttempt<Field extends string>(
  fields: readonly Field[],
  { uid, recurrenceID, isWithFollowing }: Changed,
): Overtaken<Field> {
  const first = recurrenceID ? Date.parse(recurrenceID) : Number.NEGATIVE_INFINITY;
  const last = recurrenceID && !isWithFollowing ? first : Number.POSITIVE_INFINITY;
  for (const earlier of attempts) {
    const known = earlier.overtaken.deref();
    const isSame = earlier.uid === uid && earlier.first <= last && first <= earlier.last;
    if (!known) attempts.delete(earlier);
    if (!known || !isSame) continue;
    const isWhole = first <= earlier.first && earlier.last <= last;
    for (const field of fields) {
      if (isWhole) known.inPart.delete(field);
      else if (earlier.fields.includes(field) && !known.has(field)) known.inPart.add(field);
      known.add(field);
    }
  }
  const overtaken = new Overtaken<Field>();
  attempts.add({ uid, fields, first, last, overtaken: new WeakRef(overtaken) });
  return overtaken;
}
