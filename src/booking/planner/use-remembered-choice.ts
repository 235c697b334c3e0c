import { useEffect, useState } from 'react';

// Some web views have no local storage: the planner then starts with the first of each list.
function readId(key: string): number {
  try {
    return Number(localStorage.getItem(key));
  } catch {
    return 0;
  }
}

function writeId(key: string, id: number): void {
  try {
    localStorage.setItem(key, String(id));
  } catch {
    return;
  }
}

/** One of a list: the one chosen last, here or in an earlier planner, as long as it is offered; else the first. */
export function useRememberedChoice<T extends { id: number }>(
  key: string,
  offered: readonly T[] | undefined,
) {
  const [wantedId, choose] = useState(() => readId(key));
  const chosen = offered?.find(({ id }) => id === wantedId) ?? offered?.[0] ?? null;
  const chosenId = chosen?.id;
  useEffect(() => {
    if (chosenId) writeId(key, chosenId);
  }, [key, chosenId]);
  return [chosen, choose] as const;
}
