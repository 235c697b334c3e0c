import { type Challenge429Options, getSolutionFor, isHandledHost, SOLUTION_HEADER } from './challenge-hosts';
import { handleChallenge429 } from './handle-challenge';
import { getUrlHost } from './request-host';

/** A request that was opened and is about to be sent, with what it was opened with. */
export interface OpenedXhr {
  request: XMLHttpRequest;
  argsOpen: [method: string, url: string | URL, isAsync: boolean];
  argsSend: [body?: XMLHttpRequestBodyInit | Document | null];
}

/** A hook for plain requests: sends solutions along, and repeats a request once when its challenge was solved. */
export function createChallenge429XhrHook(
  options: Challenge429Options,
): (opened: OpenedXhr) => XMLHttpRequest {
  return ({ request, argsOpen, argsSend }) => {
    const host = getUrlHost(argsOpen[1]);

    function addHeader(): void {
      const solution = getSolutionFor(options, host);
      if (solution) request.setRequestHeader(SOLUTION_HEADER, solution);
    }

    async function repeatSolved(): Promise<void> {
      if (!isHandledHost(options, host) || !(await handleChallenge429(request, options))) return;
      request.open(...argsOpen);
      addHeader();
      request.send(...argsSend);
    }

    addHeader();
    request.addEventListener('load', () => void repeatSolved(), { once: true });
    return request;
  };
}
