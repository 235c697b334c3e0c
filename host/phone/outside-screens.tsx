/*
 * Stands in for whatever the phone would open outside the mail app. It shows the address in full
 * and then, depending on its protocol, either a link that the browser can follow or a table of the
 * address's parameters.
 */
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw';
import externalLink from 'lucide-static/icons/external-link.svg?raw';
import { Icon } from './icon';
import type { OutsideScreen } from './phone-state';

/** Names the screen of another app that would open now. */
export function OtherAppScreen({ screen, onClose }: { screen: OutsideScreen; onClose: () => void }) {
  // The base only matters for relative addresses, while a full one keeps its own protocol.
  const { protocol, searchParams } = new URL(screen.address, window.location.origin);
  const isOpenable = /^(https?|mailto|tel|geo):$/.test(protocol);
  return (
    <section className="screen popup">
      <header className="title-bar">
        <button type="button" className="bar-button" aria-label="Назад" onClick={onClose}>
          <Icon svg={arrowLeft} />
        </button>
        <h1 className="bar-title">{screen.title}</h1>
      </header>
      <div className="other-app">
        <Icon svg={externalLink} size={40} />
        <p>Здесь приложение открыло бы</p>
        <code>{screen.address}</code>
        {searchParams.size > 0 && !isOpenable && (
          <dl>
            {[...searchParams].map(([name, value]) => (
              <div key={name}>
                <dt>{name}</dt>
                <dd>{value}</dd>
              </div>
            ))}
          </dl>
        )}
        {isOpenable && (
          <a className="main-button" href={screen.address} target="_blank" rel="noreferrer">
            Открыть в браузере
          </a>
        )}
      </div>
    </section>
  );
}
