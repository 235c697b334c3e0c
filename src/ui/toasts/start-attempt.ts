interface Changed {
  uid: string;
  /** Of one time of a series. */
  recurrenceID?: string | null;
  /** The later ones change with it. */
  isWithFollowing?: boolean;
}

interface Attempt {
  uid: string;
  /** Times of a series from the first to the last one that it changes. */
  first: number;
  last: number;
  overtaken: WeakRef<Set<string>>;
}

/** Those that may still be tried again: whoever can do that holds `overtaken`. */
const attempts = new Set<Attempt>();

/**
 * To be called before something is changed that can be tried again from a toast, which outlives its page. Gives the
 * fields that newer attempts have changed since, as a set that goes on growing: a retry must not bring back what stood
 * there before. A change of a whole series and one of a single time overtake each other.
 */
export function startAttempt<Field extends string>(
  fields: readonly Field[],
  { uid, recurrenceID, isWithFollowing }: Changed,
): ReadonlySet<Field> {
  const first = recurrenceID ? Date.parse(recurrenceID) : Number.NEGATIVE_INFINITY;
  const last = recurrenceID && !isWithFollowing ? first : Number.POSITIVE_INFINITY;
  for (const earlier of attempts) {
    const known = earlier.overtaken.deref();
    const isSame = earlier.uid === uid && earlier.first <= last && first <= earlier.last;
    if (!known) attempts.delete(earlier);
    else if (isSame) for (const field of fields) known.add(field);
  }
  const overtaken = new Set<Field>();
  attempts.add({ uid, first, last, overtaken: new WeakRef(overtaken) });
  return overtaken;
}
