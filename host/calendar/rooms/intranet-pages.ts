/*
 * Draws the intranet's pages: the form that books or edits, the one that cancels, and the result
 * that reports to the window behind it. The forms name no action, so the browser posts back to the
 * address they were opened from, and its query tells the handler again which event is meant. The
 * optional pieces rely on hono's `html`, which leaves out `false` and escapes plain strings.
 */
import { html } from 'hono/html';
import { renderPlainPage } from '../../server/plain-page';
import { rooms } from './sample-rooms';

const pageStyles = `
  :root { color-scheme: light dark; font: 16px/1.4 system-ui, sans-serif }
  body { max-width: 420px; margin: 32px auto; padding: 0 16px }
  h1 { margin: 4px 0 24px; font-size: 24px }
  small, label span { opacity: 0.7; font-size: 14px }
  form, label { display: grid; gap: 16px }
  label { gap: 4px }
  input, select, button { box-sizing: border-box; width: 100%; height: 48px; padding: 0 12px; border: 1px solid #8886; border-radius: 12px; background: Field; font: inherit }
  button { border: 0; background: #2a5fd0; color: #fff; font-weight: 600 }
  [role="alert"] { margin: 0; color: #d63a49 }
`;

function renderPage(title: string, content: unknown) {
  const body = html`<small>Интранет</small>
    <h1>${title}</h1>
    ${content}`;
  return renderPlainPage(title, pageStyles, body);
}

/**
 * Times and numbers stay text as typed, so a rejected form can come back just as it was sent.
 */
export interface BookingFields {
  title: string;
  /** "2027-03-17T13:00" on the user's clock. */
  start: string;
  duration: string;
  /**
   * A room's id as text. If it matches no option, none is marked and the browser shows the first.
   */
  room: string;
  isSeries: boolean;
}

export function renderBookingForm(
  { title, start, duration, room, isSeries }: BookingFields,
  problem?: string,
) {
  const options = rooms.map(
    ({ record: { id, name, location } }) =>
      html`<option value="${id}" ${String(id) === room && 'selected'}>${name}, ${location.name}</option>`,
  );
  return renderPage(
    'Бронирование переговорной',
    html`<form method="post">
      <label><span>Название</span><input name="title" value="${title}" /></label>
      <label><span>Начало</span><input name="start" type="datetime-local" value="${start}" required /></label>
      <label><span>Длительность, минут</span><input name="duration" type="number" min="1" value="${duration}" required /></label>
      <label><span>Переговорная</span><select name="room">${options}</select></label>
      ${isSeries && html`<small>Встреча повторяется: переговорная будет забронирована на свободные даты.</small>`}
      ${problem && html`<p role="alert">${problem}</p>`}
      <button>Забронировать</button>
    </form>`,
  );
}

export function renderCancelForm(title: string) {
  return renderPage(
    'Отмена бронирования',
    html`<form method="post">${title}<button>Отменить встречу</button></form>`,
  );
}

/** A sandboxed frame has an origin of its own. */
export function renderResult(type: string, status: number, isFromStranger: boolean) {
  // `top` reaches from the frame to this page's window, whose opener gets the message; without an
  // opener nothing is sent.
  const script = `top.opener?.postMessage(${JSON.stringify({ type, data: { status } })}, '*')`;
  // This stays a plain string, so `html` escapes its quotes inside `srcdoc`; the browser turns
  // them back before it reads the frame.
  const frame = `<script>${script}</script>`;
  // With `allow-same-origin` the message bears this page's origin, without it the origin `null`.
  return renderPage(
    status === 200 ? 'Готово' : 'Не получилось',
    html`<p>Это окно можно закрыть.</p>
      <iframe hidden title="Ответ календарю" sandbox="allow-scripts ${!isFromStranger && 'allow-same-origin'}" srcdoc="${frame}"></iframe>`,
  );
}
