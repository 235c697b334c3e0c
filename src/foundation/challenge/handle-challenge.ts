import { isDocumentContext } from '@/foundation/page';
import { type ChallengeAnswer, isChallenge429Response, readChallengeUrl } from './challenge-answer';
import { solveChallenge } from './challenge-frame';
import { storeSolution } from './challenge-storage';

export interface Challenge429Handlers {
  onTrigger?: (answer: ChallengeAnswer) => void;
  onSuccess?: (answer: ChallengeAnswer, solution: string) => void;
  onFail?: (answer: ChallengeAnswer) => void;
}

/** Solves the challenge that the answer may hold; true when it did and the request is worth sending again. */
export async function handleChallenge429(
  answer: ChallengeAnswer,
  { onTrigger, onSuccess, onFail }: Challenge429Handlers = {},
): Promise<boolean> {
  // A worker has no document to put the challenge page into: the answer goes to the caller.
  if (!isChallenge429Response(answer) || !isDocumentContext()) return false;
  const url = await readChallengeUrl(answer);
  if (!url) return false;
  onTrigger?.(answer);
  const solution = await solveChallenge(url);
  if (!solution) {
    onFail?.(answer);
    return false;
  }
  storeSolution(url.host, solution);
  onSuccess?.(answer, solution);
  return true;
}
