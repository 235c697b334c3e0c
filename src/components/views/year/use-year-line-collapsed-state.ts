import { useEffect } from 'react';
import { superappConfig } from '@/config';
import { noop } from '@/foundation/functions';
import { getKeyValueStorage } from '@/storage/key-value';
import { createStateCell, useStateCell } from '@/ui/state';

const STORAGE_KEY = 'collapsed_year_line_state_key';

const getKey = () => `${superappConfig.SUPERAPP_USER_EMAIL}___${STORAGE_KEY}`;

/** It outlives the page: opened again, the year does not stay blank until the storage has answered. */
const isLineCollapsed = createStateCell<boolean | undefined>(undefined);

function store(isCollapsed: boolean): void {
  getKeyValueStorage()
    .then((storage) => storage.setItem(getKey(), String(isCollapsed)))
    .catch(noop);
}

/** Nothing when it could not be read. What is stored may still be good then: nothing is written over it. */
async function read(): Promise<boolean | undefined> {
  try {
    const text = await (await getKeyValueStorage()).getItemOrThrow(getKey());
    if (text === null) store(false);
    return text === 'true';
  } catch {
    return undefined;
  }
}

async function restore(): Promise<void> {
  const known = isLineCollapsed.get();
  const stored = await read();
  // A tap in the meantime is newer than what was read.
  if (isLineCollapsed.get() === known) isLineCollapsed(stored ?? known ?? false);
}

function setIsCollapsed(isCollapsed: boolean): void {
  isLineCollapsed(isCollapsed);
  store(isCollapsed);
}

/** Whether the user has folded the list of years away. */
export function useYearLineCollapsedState() {
  const isCollapsed = useStateCell(isLineCollapsed);
  useEffect(() => void restore(), []);
  return { isCollapsed: isCollapsed ?? false, loading: isCollapsed === undefined, setIsCollapsed };
}
