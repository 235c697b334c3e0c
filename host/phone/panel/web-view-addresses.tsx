import { useEffect, useState } from 'react';
import type { NativeApp } from '../native-app';

/** Where each open web view is. Frames tell nobody when they move on, so they are asked. */
export function WebViewAddresses({ app }: { app: NativeApp }) {
  const [, setRound] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => setRound((round) => round + 1), 500);
    return () => clearInterval(timer);
  }, []);
  return (
    <ul className="addresses">
      {app.store.get().views.map(({ id }) => (
        <li key={id}>
          <b>{id}</b> <span className="quiet">{app.getAddress(id)}</span>
        </li>
      ))}
    </ul>
  );
}
