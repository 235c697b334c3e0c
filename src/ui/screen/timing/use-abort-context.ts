import { useEffect, useState } from 'react';
import { withAbortSignal } from '@/foundation/errors';

/** A context for requests that end with the component. */
export function useAbortContext(): ReturnType<typeof withAbortSignal> {
  const [{ controller, context }] = useState(() => {
    const controller = new AbortController();
    return { controller, context: withAbortSignal(controller.signal) };
  });
  useEffect(() => () => controller.abort(), [controller]);
  return context;
}
