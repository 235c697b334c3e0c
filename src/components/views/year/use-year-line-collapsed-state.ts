import { useEffect, useState } from 'react';
import { superappConfig } from '@/config';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { getKeyValueStorage } from '@/storage/key-value';

const STORAGE_KEY = 'collapsed_year_line_state_key';

const getKey = () => `${superappConfig.SUPERAPP_USER_EMAIL}___${STORAGE_KEY}`;

function store(isCollapsed: boolean): void {
  getKeyValueStorage()
    .then((storage) => storage.setItem(getKey(), String(isCollapsed)))
    .catch(noop);
}

async function read(): Promise<boolean> {
  try {
    const text = await (await getKeyValueStorage()).getItem(getKey());
    if (text === null) store(false);
    return text === 'true';
  } catch {
    // What is stored may still be good: nothing is written over it.
    return false;
  }
}

/** Whether the user has folded the list of years away. */
export function useYearLineCollapsedState() {
  const [state, setState] = useState<boolean>();
  useEffect(() => void read().then(setState), []);

  return {
    isCollapsed: state ?? false,
    loading: state === undefined,
    setIsCollapsed: useLatestCallback((isCollapsed: boolean) => {
      setState(isCollapsed);
      store(isCollapsed);
    }),
  };
}
