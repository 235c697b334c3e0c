interface Attempt {
  uid: string;
  /** Of the one time of a series that it changes. */
  time?: number;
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
  { uid, recurrenceID }: { uid: string; recurrenceID?: string | null },
): ReadonlySet<Field> {
  const time = recurrenceID ? Date.parse(recurrenceID) : undefined;
  for (const earlier of attempts) {
    const known = earlier.overtaken.deref();
    const isSame = earlier.uid === uid && (!earlier.time || !time || earlier.time === time);
    if (!known) attempts.delete(earlier);
    else if (isSame) for (const field of fields) known.add(field);
  }
  const overtaken = new Set<Field>();
  attempts.add({ uid, time, overtaken: new WeakRef(overtaken) });
  return overtaken;
}
