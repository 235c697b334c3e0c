/*
 * Puts one web view on the screen: the title bar, the page's frame, and over the frame a loading
 * or error cover and the toasts. The frame reports its load to the app, and the retry button asks
 * the app for a reload. The frame stays mounted under both covers. While the list of views is
 * open, an extra button catches a tap outside it and closes the list.
 */
import triangleAlert from 'lucide-static/icons/triangle-alert.svg?raw';
import { Icon } from './icon';
import type { NativeApp } from './native-app';
import type { PhoneState, WebView } from './phone-state';
import { TitleBar } from './title-bar';
import { Toasts } from './toasts';

interface WebViewScreenProps {
  app: NativeApp;
  view: WebView;
  state: PhoneState;
  isTop: boolean;
  isPopup: boolean;
}

export function WebViewScreen({ app, view, state, isTop, isPopup }: WebViewScreenProps) {
  // The open part belongs to the top view alone; a covered screen gets null, so its title bar
  // shows nothing open.
  const openPart = isTop ? state.openPart : null;
  return (
    <section className={isPopup ? 'screen popup' : 'screen'} inert={!isTop || state.alert !== null}>
      <TitleBar isPopup={isPopup} app={app} view={view} openPart={openPart} />
      <div className="web-view">
        <iframe name={view.id} src={view.path} title="Календарь" onLoad={() => app.finishDocument(view.id)} />
        {view.isLoading && !view.error && (
          <div className="cover" role="status" aria-label="Загрузка">
            <span className="spinner" />
          </div>
        )}
        {view.error && (
          <div className="cover" role="alert">
            <Icon svg={triangleAlert} size={44} />
            <h2>{view.error.title}</h2>
            <p>{view.error.text}</p>
            <button type="button" className="main-button" onClick={() => app.reload(view.id)}>
              Повторить
            </button>
          </div>
        )}
        {isTop && <Toasts app={app} toasts={state.toasts.filter((toast) => toast.view === view.id)} />}
      </div>
      {openPart === 'views' && (
        <button
          type="button"
          className="catch-tap"
          aria-label="Закрыть меню"
          onClick={() => app.store.change({ openPart: null })}
        />
      )}
    </section>
  );
}
