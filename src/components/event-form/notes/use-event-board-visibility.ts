import { useState } from 'react';

/** The board is offered once somebody has turned to the description. */
export function useEventBoardVisibility(enabled = false) {
  const [wasAskedFor, setWasAskedFor] = useState(false);
  return { isEventBoardShown: enabled && wasAskedFor, handleDescriptionFocus: () => setWasAskedFor(true) };
}
