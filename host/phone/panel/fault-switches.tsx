/*
 * Shows the faults that the server holds and switches them on and off. The server owns the list:
 * every change is sent there first and then read back, and a timer reads it once a second besides.
 * Whether the phone counts as offline is derived from that list, and the app is told to check its
 * network when the two disagree.
 */
import { useCallback, useEffect, useState } from 'react';
import { noop } from '@/foundation/functions';
import type { Fault } from '../../server/faults/faults';
import { clearFault, type LiveFault, playPart, readFaults, refuseTokens, setFault } from './control';
import { FaultForm } from './fault-form';
import type { SectionProps } from './section-props';
import { isOutage, noNetwork, parts, usualFaults } from './usual-faults';

export function FaultSwitches({ app }: SectionProps) {
  const [faults, setFaults] = useState<LiveFault[]>([]);
  // Keeps its identity between drawings; otherwise the effect below would start its timer anew
  // each time.
  const refresh = useCallback(async () => setFaults(await readFaults()), []);
  useEffect(() => {
    // The timer's first call comes only after a second, so the list is read once right away.
    void refresh();
    // Counts go on while the page calls, and again after a restart of the server.
    const timer = setInterval(() => void refresh().catch(noop), 1000);
    return () => clearInterval(timer);
  }, [refresh]);

  const add = async (list: Fault[]) => {
    // One after another, so that the server gets them in the order of the list.
    for (const fault of list) await setFault(fault);
    await refresh();
  };
  const remove = async (id: number) => {
    await clearFault(id);
    // Shows the result without waiting for the timer.
    await refresh();
  };
  const outages = faults.filter(isOutage);
  const isOffline = outages.length > 0;
  useEffect(() => {
    // One says offline and the other online, so equal values mean that they disagree. Faults are
    // still empty on mounting, so an app that is offline already gets checked once too;
    // checkNetwork asks the server itself and changes nothing if the state is right.
    if (isOffline === app.isOnline()) void app.checkNetwork();
  }, [app, isOffline]);
  const switchNetwork = async () => {
    if (!isOffline) await add([noNetwork]);
    // Every outage has to go, since a single one left would keep the phone offline. The list is
    // that of the drawing in which the box was pressed: when switching off the network it is
    // empty, and the loop does not undo the fault just added.
    for (const { id } of outages) await remove(id);
  };

  // The checkbox shows the server's state, so it moves only once the list has been read again.
  return (
    <div className="section faults">
      <label className="check network-switch">
        <input type="checkbox" checked={isOffline} onChange={() => void switchNetwork()} />
        <b>No network</b> The calendar believes it after five seconds.
      </label>
      <h2>Switched on</h2>
      {faults.length === 0 && <p className="quiet">Everything works.</p>}
      <ul className="live-faults">
        {faults.map((fault) => (
          <li key={fault.id}>
            <b>{fault.kind}</b>
            <span>{fault.message ?? fault.request ?? 'any'}</span>
            {fault.value !== undefined && <code>{JSON.stringify(fault.value)}</code>}
            <small>
              {fault.seen} seen{fault.times ? `, ${fault.times} fail` : ''}
              {fault.after ? ` after ${fault.after}` : ''}
            </small>
            <button type="button" className="push" onClick={() => void remove(fault.id)}>
              Off
            </button>
          </li>
        ))}
      </ul>
      <h2>Switch on</h2>
      <div className="buttons">
        {Object.entries(usualFaults).map(([title, list]) => (
          <button key={title} type="button" className="push" onClick={() => void add(list)}>
            {title}
          </button>
        ))}
        <button type="button" className="push" onClick={() => void refuseTokens()}>
          Refuse every token
        </button>
      </div>
      <p className="quiet">
        Faults of the bridge's methods and of scripts show after a reload of the page. "Missing" and "throws"
        are set as it loads. Scripts that the browser has kept are asked for again only while its developer
        tools disable the cache.
      </p>
      <h2>Meanwhile</h2>
      <div className="buttons">
        {Object.entries(parts).map(([part, title]) => (
          <button key={part} type="button" className="push" onClick={() => void playPart(part)}>
            {title}
          </button>
        ))}
      </div>
      <h2>Another one</h2>
      <FaultForm onAdd={(fault) => void add([fault])} />
    </div>
  );
}
