import { getOrCreate, listen } from '@/foundation/functions';
import { isBoolean, isError, isString, matchesShape } from '@/foundation/guards';

/** The page's design sets no limit; without one, a silent challenge page would hold the request for ever. */
const SOLUTION_TIMEOUT_MS = 30_000;

const SOLUTION_MESSAGE = {
  solution429: (value: unknown) => value === undefined || isString(value),
  success: isBoolean,
  error: (value: unknown) => value === undefined || isError(value),
};

interface SolutionMessage {
  solution429?: string;
  success: boolean;
}

function isSolutionMessage(value: unknown): value is SolutionMessage {
  return matchesShape(value, SOLUTION_MESSAGE);
}

function openFrame(url: URL): HTMLDialogElement {
  const frame = document.createElement('iframe');
  frame.src = url.href;
  frame.width = '100%';
  frame.height = '100%';
  const dialog = document.createElement('dialog');
  dialog.style.cssText = 'position:absolute;top:-1000px;left:-1000px;display:none';
  dialog.append(frame);
  document.body.append(dialog);
  dialog.show();
  return dialog;
}

function waitForSolution(origin: string): Promise<string | null> {
  return new Promise((resolve) => {
    const finish = (solution: string | null) => {
      clearTimeout(timer);
      stopListening();
      resolve(solution);
    };
    const stopListening = listen(window, 'message', ({ origin: sender, data }) => {
      if (sender === origin && isSolutionMessage(data)) finish((data.success && data.solution429) || null);
    });
    const timer = setTimeout(finish, SOLUTION_TIMEOUT_MS, null);
  });
}

async function solveInFrame(url: URL): Promise<string | null> {
  const dialog = openFrame(url);
  try {
    return await waitForSolution(url.origin);
  } finally {
    // Also after a failure: the frame has said what it had to say, and the next challenge needs a new one.
    dialog.close();
    dialog.remove();
  }
}

const openChallenges = new Map<string, Promise<string | null>>();

/** Lets the challenge page solve itself, hidden; requests that meet a challenge of one host share one frame. */
export function solveChallenge(url: URL): Promise<string | null> {
  return getOrCreate(openChallenges, url.host, () =>
    solveInFrame(url).finally(() => openChallenges.delete(url.host)),
  );
}
