import { type Challenge429Options, getSolutionFor, isHandledHost, SOLUTION_HEADER } from './challenge-hosts';
import { handleChallenge429 } from './handle-challenge';
import { getUrlHost } from './request-host';

/** A `fetch` that sends solutions along, and repeats a request once when its challenge was solved. */
export function createChallenge429Fetch(options: Challenge429Options): typeof fetch {
  return async (input, init) => {
    const host = getUrlHost(input instanceof Request ? input.url : input);
    if (!isHandledHost(options, host)) return fetch(input, init);

    const send = () => {
      const solution = getSolutionFor(options, host);
      // The body of a request object can be sent only once.
      const source = input instanceof Request ? input.clone() : input;
      if (!solution) return fetch(source, init);
      const headers = new Headers(init?.headers ?? (input instanceof Request ? input.headers : undefined));
      headers.set(SOLUTION_HEADER, solution);
      return fetch(source, { ...init, headers });
    };
    const answer = await send();
    return (await handleChallenge429(answer, options)) ? send() : answer;
  };
}
