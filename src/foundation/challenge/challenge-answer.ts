import { getMember, hasKey, isFunction, isNumber, isString, matchesShape } from '@/foundation/guards';

/** What the HTTP client answers, as far as the challenge looks at it. */
interface HttpClientAnswer {
  status: number;
  headers: unknown;
  data: unknown;
}

export type ChallengeAnswer = XMLHttpRequest | Response | HttpClientAnswer;

const CHALLENGE_STATUS = 429;
const CHALLENGE_HEADER = 'x-challenge';

const CHALLENGE_BODY = { error: { error_code: isNumber, error_msg: isString, challenge_url: isString } };

interface ChallengeBody {
  error: { error_code: number; error_msg: string; challenge_url: string };
}

function isChallengeBody(value: unknown): value is ChallengeBody {
  return matchesShape(value, CHALLENGE_BODY);
}

function readHeader(answer: ChallengeAnswer, name: string): unknown {
  if ('getResponseHeader' in answer) return answer.getResponseHeader(name);
  const { headers } = answer;
  if (hasKey(headers, 'get') && isFunction(headers.get)) return headers.get(name);
  return getMember(headers, name);
}

/** True when the anti-bot service answered in place of the API and wants a challenge solved. */
export function isChallenge429Response(answer: ChallengeAnswer): boolean {
  return answer.status === CHALLENGE_STATUS && readHeader(answer, CHALLENGE_HEADER) === 'required';
}

async function readBody(answer: ChallengeAnswer): Promise<unknown> {
  if ('getResponseHeader' in answer) return answer.response;
  // A copy is read: whoever asked gets the answer itself when the challenge stays unsolved.
  if ('clone' in answer) return answer.clone().text();
  return answer.data instanceof Blob ? answer.data.text() : answer.data;
}

/** Address of the challenge page, or nothing when the answer does not have the expected body. */
export async function readChallengeUrl(answer: ChallengeAnswer): Promise<URL | null> {
  try {
    const body = await readBody(answer);
    const parsed: unknown = isString(body) ? JSON.parse(body) : body;
    return isChallengeBody(parsed) ? new URL(`https://${parsed.error.challenge_url}`) : null;
  } catch {
    return null;
  }
}
