/*
 * Draws the inbox and, over it, the letter handed in as opened. A press on an entry only writes it
 * to the store as mailView; which letter is shown is decided by the caller. An open letter is a
 * page in an iframe that speaks through window messages: MailView records each call of its own
 * frame in the app's log and then reacts to a few of them.
 */
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw';
import { useEffect, useRef, useState } from 'react';
import type { ViewMessage } from '../bridge/host-view';
import { getViewPath, type InboxEntry, inbox } from '../mail-views/inbox';
import { showCourier } from '../mail-views/map/map-operations';
import { Icon } from './icon';
import type { NativeApp } from './native-app';

/** What the app says when one of its small pages tells of an outcome. */
const notices: Record<string, string | undefined> = {
  onFormSubmitPrevented: 'Отправка форм из писем выключена',
  onWendrelSuccess: 'Вход подтверждён',
  onWendrelClosed: 'Окно закрыто',
  onWendrelCanceled: 'Вход отменён',
  onWendrelError: 'Не удалось подтвердить вход',
  error: 'Не удалось показать письмо',
};

/** The app's first tab, where a press of "back" on the calendar leads. */
export function MailScreen({ app, opened }: { app: NativeApp; opened: InboxEntry | null }) {
  // The list stays mounted under an open letter, and inert keeps taps and focus out of it
  // meanwhile. The hues step by 47 degrees from 220, so the second entry gets 267 and the fourth
  // 361, which CSS takes as 1.
  return (
    <>
      <section className="screen mail" inert={opened !== null}>
        <header className="title-bar">
          <h1 className="bar-title">Входящие</h1>
        </header>
        <ul>
          {inbox.map((entry, index) => (
            <li key={entry.id}>
              <button type="button" onClick={() => app.store.change({ mailView: entry })}>
                <i aria-hidden style={{ background: `hsl(${220 + index * 47} 55% 48%)` }}>
                  {entry.sender[0]}
                </i>
                <b>{entry.sender}</b>
                <span>{entry.subject}</span>
                <small>{entry.preview}</small>
              </button>
            </li>
          ))}
        </ul>
      </section>
      {opened && <MailView app={app} entry={opened} />}
    </>
  );
}

function MailView({ app, entry }: { app: NativeApp; entry: InboxEntry }) {
  const frame = useRef<HTMLIFrameElement>(null);
  // Undefined until the page has told its height, so that the stylesheet decides until then.
  const [height, setHeight] = useState<number>();
  const [notice, setNotice] = useState<string>();

  useEffect(() => {
    const hear = ({ source, data }: MessageEvent<{ mailViewCall?: ViewMessage }>) => {
      const view = frame.current?.contentWindow;
      // Messages of every window that posts here arrive in this listener. The data is looked into
      // only after the source proved to be this frame, because others may post anything, null
      // included.
      const call = source === view ? data.mailViewCall : undefined;
      if (!call) return;
      // Noted before any reaction, so that calls which nothing below handles show in the log as
      // well.
      app.messages.add(entry.view, call);
      const [first] = call.args;
      // The height comes in device pixels: 2401 at a ratio of 2 gives 1200.5, and rounding up to
      // 1201 keeps the last row from being cut.
      if (call.name === 'messageHeightComputed') setHeight(Math.ceil(Number(first) / devicePixelRatio));
      // The first argument of a mapEvent is JSON text. The courier waits for the "load" event.
      if (call.name === 'mapEvent' && view && JSON.parse(String(first)).type === 'load')
        showCourier(view.window.controller);
      // A call without a text of its own leaves the former notice standing.
      if (notices[call.name]) setNotice(notices[call.name]);
    };
    addEventListener('message', hear);
    // Without this, a change of entry would leave the old listener behind, and each call would be
    // noted twice.
    return () => removeEventListener('message', hear);
  }, [app, entry]);

  // The map controls of the panel find this iframe by its name "mail", so the two must change
  // together.
  return (
    <section className="screen popup mail-view">
      <header className="title-bar">
        <button type="button" className="bar-button" aria-label="Назад" onClick={() => app.pressBack()}>
          <Icon svg={arrowLeft} />
        </button>
        <h1 className="bar-title">{entry.subject}</h1>
      </header>
      <div className="web-view" data-view={entry.view}>
        <iframe ref={frame} name="mail" src={getViewPath(entry)} title={entry.subject} style={{ height }} />
      </div>
      <output>{notice}</output>
    </section>
  );
}
