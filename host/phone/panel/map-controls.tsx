/*
 * Lets somebody call the open map's controller by hand and see what it answers and reports. It
 * follows two stores: the phone's state tells whether the map letter is open, and the message log
 * supplies the events. Without the map it offers only a button that opens it.
 */
import { useState, useSyncExternalStore } from 'react';
import type { Controller } from '@/standalone/map/controller';
import { inbox } from '../../mail-views/inbox';
import { mapOperations } from '../../mail-views/map/map-operations';
import type { SectionProps } from './section-props';

/**
 * Counted after the steps of moves are filtered out, so a long drag cannot empty the list. The
 * newest comes first.
 */
const shownEvents = 12;

/** The native side of the map screen: a button for each of its calls, and the events that come back. */
export function MapControls({ app }: SectionProps) {
  const { mailView, tab } = useSyncExternalStore(app.store.subscribe, app.store.get);
  const messages = useSyncExternalStore(app.messages.subscribe, app.messages.get);
  const [answer, setAnswer] = useState('');

  // Has to stay below the hooks, which React needs to run in the same order in every drawing.
  if (tab !== 'mail' || mailView?.view !== 'map') {
    const map = inbox.find(({ view }) => view === 'map');
    return (
      <div className="section">
        <div className="buttons">
          <button
            type="button"
            className="push"
            onClick={() => app.store.change({ tab: 'mail', mailView: map })}
          >
            Open the map
          </button>
        </div>
      </div>
    );
  }

  const call = (operation: (controller: Controller) => unknown) => {
    // Looked up at each press and not kept, because the iframe and its controller come and go with
    // the letter.
    const controller =
      document.querySelector<HTMLIFrameElement>('iframe[name="mail"]')?.contentWindow?.window.controller;
    try {
      // An operation that returns nothing makes JSON.stringify give undefined, and the empty text
      // then clears the former answer.
      setAnswer(controller ? (JSON.stringify(operation(controller)) ?? '') : 'The map is still loading');
    } catch (error) {
      // What the controller throws is shown as the answer, so that a refused call can be read
      // here.
      setAnswer(String(error));
    }
  };
  // The steps of a move would push everything else out.
  const events = messages
    .filter(
      ({ name, args }) => name === 'mapEvent' && !/^\{"type":"(move|zoom|rotate)"/.test(String(args[0])),
    )
    .slice(-shownEvents)
    .reverse();

  return (
    <div className="section">
      {Object.entries(mapOperations).map(([title, operations]) => (
        <div className="group" key={title}>
          <h3>{title}</h3>
          <div className="buttons">
            {Object.entries(operations).map(([name, operation]) => (
              <button key={name} type="button" className="push" onClick={() => call(operation)}>
                {name}
              </button>
            ))}
          </div>
        </div>
      ))}
      <output className="quiet">{answer}</output>
      <h2>Events from the map</h2>
      <ul className="map-events">
        {events.map(({ id, args }) => (
          <li key={id}>{String(args[0])}</li>
        ))}
      </ul>
    </div>
  );
}
