/*
 * Puts the login page into a frame inside the page and ties its port's messages to the host's
 * callbacks. The first repaint with a usable height resolves a shared promise, and both showing
 * and closing wait for it. When the page reports ready, the host may capture the controls;
 * otherwise the frame is shown without asking. A hand-over or a refusal closes the port, whose
 * closing callback removes the frame.
 */
import { createOpenPromise } from '@/foundation/async';
import { hasKey, isNumber, isString } from '@/foundation/guards';
import { MODE_EMBEDDED } from '../constants';
import type { FrameControls, LoginMode } from '../login-options';
import { Port } from '../port';
import type { SdkContext } from '../sdk-context';
import { EmbeddedFrame } from './embedded-frame';

interface EmbeddedLogin {
  mode: LoginMode;
  email?: string;
  /** The frame hands over to the full login page. */
  onHandOver: (email: string | undefined) => void;
  onUnavailable: (refusedMode: unknown) => void;
}

/** Anything lower is a page that has not been drawn yet. */
const MIN_CONTENT_HEIGHT = 100;

export function openEmbeddedPortal(context: SdkContext, login: EmbeddedLogin): Port {
  const { provider } = context;
  const { log } = provider;
  const { mode, email } = login;
  const count = (step: string) => provider.count(`popup_embedded_${mode}_${step}`);
  const view = new EmbeddedFrame(mode === MODE_EMBEDDED);
  const painted = createOpenPromise();
  // Shared by the port's closing callback and the controls: once true, show and close do no more
  // than warn.
  let isClosed = false;
  const port = new Port(context, view.frame, () => {
    isClosed = true;
    view.remove();
  });

  const controls: FrameControls = {
    async show(position) {
      await painted.promise;
      if (isClosed) {
        log.warn("Can't show OneTap, because it already closed (it's zombie)");
      } else {
        view.show(position);
        log.guard(provider.options.onshow, { mode });
      }
      return true;
    },
    async close() {
      // A close asked for before the first usable repaint takes effect only after it.
      await painted.promise;
      if (isClosed) log.warn("OneTap is already closed (it's zombie)");
      else port.simulate('cancel');
      isClosed = true;
      return true;
    },
  };

  function offerToShow(): void {
    // Read right after the callback returns, so capture must be called synchronously; a later call
    // still gets the controls, but the frame is already on its way.
    let isCaptured = false;
    const capture = () => {
      isCaptured = true;
      return controls;
    };
    log.guard(provider.options.onready, { mode, onetap: { capture } });
    if (!isCaptured) void controls.show();
  }

  view.open(port.getLoginUrl({ mode, email, isEmbedded: true }));
  count('try_open');
  return port
    .on('connect', () => {
      count('connected');
      port.send('connected');
    })
    .on('repaint', ({ rect }) => {
      // A height of 100 is ignored, while 101 fits the frame and lets waiting calls go on.
      if (!hasKey(rect, 'height') || !isNumber(rect.height) || rect.height <= MIN_CONTENT_HEIGHT) return;
      view.fitTo(rect.height);
      painted.resolve();
    })
    .on('ready', ({ hidden }) => {
      count('ready');
      count(`ready_hidden_${hidden}`);
      if (hidden) log.guard(provider.options.onready, { mode });
      else offerToShow();
    })
    .on('open:login', (detail) => {
      count('open_login');
      port.close();
      login.onHandOver(isString(detail.email) ? detail.email : undefined);
    })
    .on('unavailable', (detail) => {
      count(`unavailable_${detail.mode}`);
      login.onUnavailable(detail.mode);
      port.close();
    });
}
