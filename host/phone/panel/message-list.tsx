/*
 * Lists what went over the bridges, filtered by text and with SendLog hidden at first. The list
 * reads the app's message log as an external store, narrows it down, and gives the rest to
 * MessageRows, which keeps the scroll position at the newest one. Arguments are written briefly
 * for the rows, at more length for the search, and in full only for an opened row.
 */
import { memo, useDeferredValue, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import type { NotedMessage } from '../message-log';
import { FilterField } from './filter-field';
import type { SectionProps } from './section-props';

/**
 * Taken after filtering, so a search still reaches older messages that the unfiltered list no
 * longer shows.
 */
const shownMessages = 500;

export function MessageList({ app }: SectionProps) {
  const messages = useSyncExternalStore(app.messages.subscribe, app.messages.get);
  const [filter, setFilter] = useState('');
  const [withLogs, setWithLogs] = useState(false);
  // The field shows each letter at once, while the filtering of a long list may lag behind the
  // typing.
  const words = useDeferredValue(filter.trim().toLowerCase());
  const shown = useMemo(
    () =>
      messages
        .filter((message) => withLogs || message.name !== 'SendLog')
        .filter((message) => !words || getSearchText(message).includes(words))
        .slice(-shownMessages),
    [messages, words, withLogs],
  );

  return (
    <div className="section messages">
      <div className="row">
        <FilterField label="Filter messages" value={filter} onChange={setFilter} />
        <label className="check">
          <input type="checkbox" checked={withLogs} onChange={(event) => setWithLogs(event.target.checked)} />
          SendLog
        </label>
        <button type="button" className="push" onClick={() => app.messages.clear()}>
          Clear
        </button>
      </div>
      <MessageRows messages={shown} />
    </div>
  );
}

function MessageRows({ messages }: { messages: readonly NotedMessage[] }) {
  const list = useRef<HTMLOListElement>(null);
  // A ref, because scrolling should not draw the list again. It starts as true, so the first
  // messages are shown from their end.
  const isAtEnd = useRef(true);
  // The id tells of a new message even when the list is full: its length stays at 500 while old
  // ones drop out.
  const last = messages[messages.length - 1]?.id;

  // The newest message stays in sight unless somebody reads further up.
  useEffect(() => {
    // Runs after the new rows are in the document, so scrollHeight already counts them.
    if (last !== undefined && isAtEnd.current) list.current?.scrollTo({ top: list.current.scrollHeight });
  }, [last]);

  if (messages.length === 0) return <p className="quiet">Nothing was said yet.</p>;
  return (
    <ol
      className="message-rows"
      ref={list}
      onScroll={({ currentTarget: { scrollTop, clientHeight, scrollHeight } }) => {
        // Being within 40 pixels of the end counts as the end. With a height of 1000 and 400 in
        // view, 561 still follows new messages and 560 does not.
        isAtEnd.current = scrollTop + clientHeight > scrollHeight - 40;
      }}
    >
      {messages.map((message) => (
        <MessageRow key={message.id} message={message} />
      ))}
    </ol>
  );
}

/** Messages can hold a whole day's answers: each is written once, and in full only for those who open it. */
const MessageRow = memo(function MessageRow({ message }: { message: NotedMessage }) {
  // Follows the details element, so the full text is made on opening and dropped on closing.
  const [isOpen, setIsOpen] = useState(false);
  const isOut = message.direction === 'out';
  const content = message.args.map((arg) => writeShort(arg)).join(', ');
  return (
    <li data-direction={message.direction}>
      <details onToggle={({ currentTarget }) => setIsOpen(currentTarget.open)}>
        <summary>
          <span className="arrow" title={isOut ? 'From the page to the phone' : 'From the phone to the page'}>
            {isOut ? '→' : '←'}
          </span>
          <b>{message.name}</b>
          <span className="content">{content}</span>
          {message.view !== 'calendar' && <i>{message.view}</i>}
          <time>{message.at.toTimeString().slice(0, 8)}</time>
        </summary>
        {isOpen && <pre>{message.args.map((arg) => writeFull(arg)).join('\n')}</pre>}
      </details>
    </li>
  );
});

function getSearchText(message: NotedMessage): string {
  // Only the first 5000 characters of each argument are searched. Lower case matches the words,
  // which are lowered too.
  return `${message.name} ${message.args.map((arg) => writeShort(arg, 5000)).join(' ')}`.toLowerCase();
}

function writeShort(value: unknown, length = 160): string {
  // JSON.stringify gives undefined for undefined and for functions, which String then writes.
  const text = typeof value === 'string' ? value : (JSON.stringify(value) ?? String(value));
  return text.length > length ? `${text.slice(0, length)}…` : text;
}

/** Layouts and dialogs travel as JSON text. */
function writeFull(value: unknown): string {
  if (typeof value !== 'string') return JSON.stringify(value, null, 2) ?? String(value);
  // Only what looks like an object or a list is parsed; a text such as 123 is shown as it came.
  if (!/^[[{]/.test(value)) return value;
  try {
    return JSON.stringify(JSON.parse(value), null, 2);
  } catch {
    // A text like "[info] started" begins with a bracket without being JSON.
    return value;
  }
}
