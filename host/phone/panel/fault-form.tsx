/*
 * Builds a Fault from what is typed and hands it to onAdd, leaving it to the caller to send it.
 * Only the target is React state, because it decides which kinds can be chosen; the other fields
 * keep their own text and are read from the form on submit.
 */
import { type FormEvent, useState } from 'react';
import { messageFaults, messageFaultsAtLoad, requestFaults } from '../../server/faults/fault-kinds';
import type { Fault } from '../../server/faults/faults';

/** The last ones of each belong to single services. */
const kinds = {
  request: [
    ...requestFaults,
    'network-disabled',
    'refused-token',
    'no-account',
    'no-user',
    'expired-links',
    'same-updated-at',
    'cloud-error',
    'cloud-inactive',
    'no-folder',
    'other-name',
    'slow-upload',
    'cut-upload',
    'worker-silent',
    'worker-slow',
    'worker-throws',
  ],
  message: [...messageFaults, ...messageFaultsAtLoad, 'expired'],
};

/** Makes any fault that the server knows. */
export function FaultForm({ onAdd }: { onAdd: (fault: Fault) => void }) {
  // Serves both as the key into kinds and as the name of the fault's property that holds the
  // pattern.
  const [target, setTarget] = useState<keyof typeof kinds>('request');
  const submit = (event: FormEvent<HTMLFormElement>) => {
    // Otherwise the browser would submit the form itself and load the page anew.
    event.preventDefault();
    const fields = new FormData(event.currentTarget);
    const getText = (name: string) => String(fields.get(name) ?? '').trim();
    // An empty field must become undefined, as Number('') would be 0. A typed "0" is a non-empty
    // text and stays 0.
    const getNumber = (name: string) => (getText(name) ? Number(getText(name)) : undefined);
    // With "bridge message", StoreDataV2 and 502 this gives message: 'StoreDataV2' and value: 502.
    // An empty name becomes '*'. Fields left undefined vanish when the fault is written as JSON.
    onAdd({
      [target]: getText('name') || '*',
      kind: getText('kind'),
      value: readValue(getText('value')),
      times: getNumber('times'),
      after: getNumber('after'),
    });
  };
  // Nothing clears the fields after submitting, so a similar fault can be added with one change.
  return (
    <form className="fault-form" onSubmit={submit}>
      <label className="labelled">
        What
        <select
          className="field"
          value={target}
          onChange={(event) => setTarget(event.target.value as typeof target)}
        >
          <option value="request">request</option>
          <option value="message">bridge message</option>
        </select>
      </label>
      <label className="labelled wide">
        Name
        <input
          className="field"
          name="name"
          placeholder={target === 'request' ? 'FetchEvents, /host/api/v1/* or services' : 'StoreDataV2'}
        />
      </label>
      <label className="labelled">
        Fault
        <select className="field" name="kind">
          {kinds[target].map((kind) => (
            <option key={kind}>{kind}</option>
          ))}
        </select>
      </label>
      <label className="labelled">
        Value
        <input className="field" name="value" placeholder="502, 3000, {…}" />
      </label>
      <label className="labelled">
        Times
        <input className="field" name="times" type="number" min="1" placeholder="always" />
      </label>
      <label className="labelled">
        After
        <input className="field" name="after" type="number" min="0" placeholder="0" />
      </label>
      <button type="submit" className="push">
        Switch on
      </button>
    </form>
  );
}

/**
 * Takes the text as JSON where it is JSON: 502 becomes a number and {"a":1} an object. Empty text
 * means no value at all.
 */
function readValue(text: string): unknown {
  if (!text) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    // A plain word is not JSON and is kept as text, so it needs no quotes. Quotes are needed only
    // to pass something like "502" as text.
    return text;
  }
}
