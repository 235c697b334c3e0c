import type { AttendeeStatus } from '@/config';
import { createStateCell, useStateCell } from '@/ui/state';

interface PendingAnswer {
  uid: string;
  /** Absent when the answer is for a whole series. */
  recurrenceID?: string | null;
  /** Null when the last one has ended without an answer: nobody here knows which one stands. */
  status: AttendeeStatus | null;
}

/** Whichever screen sends them: an event that was answered in the agenda may be opened before the server knows. */
const pendingAnswers = createStateCell<readonly PendingAnswer[]>([]);

const isFor = (answer: PendingAnswer, uid: string, recurrenceID?: string | null) =>
  answer.uid === uid &&
  (!answer.recurrenceID || Date.parse(answer.recurrenceID) === Date.parse(recurrenceID ?? ''));

/** Call the result when the answer has ended. A newer one takes its place before that. */
export function addPendingAnswer(answer: PendingAnswer): (isUnsure?: boolean) => void {
  pendingAnswers([
    answer,
    ...pendingAnswers.get().filter((other) => !isFor(answer, other.uid, other.recurrenceID)),
  ]);
  return (isUnsure = false) => {
    const left = isUnsure ? [{ ...answer, status: null }] : [];
    pendingAnswers(pendingAnswers.get().flatMap((other) => (other === answer ? left : [other])));
  };
}

const find = (uid: string, recurrenceID?: string | null) =>
  pendingAnswers.get().find((answer) => isFor(answer, uid, recurrenceID));

/** The answer being sent, the last one if there are several. Until it has failed, it is the one that stands. */
export function getPendingStatus(uid: string, recurrenceID?: string | null): AttendeeStatus | null {
  return find(uid, recurrenceID)?.status ?? null;
}

export function usePendingStatus(uid: string, recurrenceID?: string | null): AttendeeStatus | null {
  useStateCell(pendingAnswers);
  return getPendingStatus(uid, recurrenceID);
}

/** The answer that the person need not give again. */
export function getStandingStatus(
  { uid, recurrenceId }: { uid: string; recurrenceId?: string | null },
  known: AttendeeStatus | null | undefined,
): AttendeeStatus | null | undefined {
  const pending = find(uid, recurrenceId);
  return pending ? pending.status : known;
}
