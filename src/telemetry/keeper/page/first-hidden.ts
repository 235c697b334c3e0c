/** When the page was hidden for the first time; what is measured later says little about its speed. */
export interface FirstHidden {
  time: number;
}

export function watchFirstHidden(): FirstHidden {
  const firstHidden = { time: document.hidden ? 0 : Number.POSITIVE_INFINITY };
  document.addEventListener(
    'visibilitychange',
    ({ timeStamp }) => {
      if (document.hidden) firstHidden.time = timeStamp;
    },
    // In the capturing phase, so that listeners to the same event know already.
    { once: true, capture: true },
  );
  return firstHidden;
}
