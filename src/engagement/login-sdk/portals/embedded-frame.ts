import { createProviderFrame } from '../provider-frame';
import { POPUP_WIDTH } from './login-popup';
import { createSpinner } from './spinner';

/** Numbers are pixels. */
export type FramePosition = 'center' | { top: number | string; left: number | string };

const WIDE_MARGIN = 20;
const NARROW_MARGIN = 10;
const FIRST_HEIGHT = 10;
const TOPMOST = 2_147_483_647;
const ENTRANCE_MS = 1000;

const toLength = (value: number | string) => (typeof value === 'number' ? `${value}px` : value);

export function getFrameGeometry(viewportWidth: number, viewportHeight: number) {
  const isNarrow = viewportWidth <= POPUP_WIDTH + 2 * WIDE_MARGIN;
  const margin = isNarrow ? NARROW_MARGIN : WIDE_MARGIN;
  return {
    margin,
    width: isNarrow ? viewportWidth - 2 * margin : POPUP_WIDTH,
    maxHeight: viewportHeight - 2 * margin,
  };
}

/** The login page inside ours: in the middle over a veil, or, for one-tap, in the corner. */
export class EmbeddedFrame {
  readonly frame = createProviderFrame();
  private readonly root = document.createElement('div');
  private readonly overlay: HTMLElement | undefined;
  private readonly geometry = getFrameGeometry(window.innerWidth, window.innerHeight);
  private height = FIRST_HEIGHT;
  private isCentred: boolean;

  constructor(private readonly isModal: boolean) {
    const { width, margin } = this.geometry;
    const size = { width: toLength(width), height: toLength(FIRST_HEIGHT) };
    Object.assign(this.frame.style, size, { display: 'block' });
    Object.assign(this.root.style, size, {
      position: 'fixed',
      opacity: '0',
      borderRadius: '4px',
      transform: 'translateY(20px)',
      boxShadow: 'rgba(0,0,0,.16) 0 4px 20px',
      background: 'white',
      zIndex: TOPMOST,
      pointerEvents: 'none',
      overflow: 'hidden',
      ...(isModal ? { top: '50%', left: '50%' } : { top: toLength(margin), right: toLength(margin) }),
    });
    this.root.append(this.frame);
    this.isCentred = isModal;
    this.overlay = isModal ? createOverlay() : undefined;
  }

  open(url: string): void {
    this.frame.src = url;
    if (this.overlay) document.body.append(this.overlay);
    document.body.append(this.root);
  }

  fitTo(contentHeight: number): void {
    this.height = Math.min(contentHeight, this.geometry.maxHeight);
    this.frame.setAttribute('scrolling', contentHeight > this.height ? 'yes' : 'no');
    this.frame.style.height = toLength(this.height);
    this.root.style.height = toLength(this.height);
    this.setMargins();
  }

  show(position?: FramePosition): void {
    const { style } = this.root;
    if (position) {
      const { top, left } = position === 'center' ? { top: '50%', left: '50%' } : position;
      Object.assign(style, { top: toLength(top), left: toLength(left), right: '' });
      this.isCentred = position === 'center';
      this.setMargins();
    }
    // The transition must begin at the new place.
    this.root.getBoundingClientRect();
    if (this.overlay) this.overlay.textContent = '';
    const timing = this.isModal ? '.6s ease-out' : '.25s';
    Object.assign(style, {
      transition: `transform ${timing}, opacity ${timing}`,
      pointerEvents: '',
      opacity: '1',
      transform: '',
    });
    setTimeout(() => style.setProperty('transition', 'height .15s ease-out'), ENTRANCE_MS);
    // The keyboard must not stay behind the veil.
    if (this.isModal) this.frame.focus();
  }

  remove(): void {
    this.root.remove();
    this.overlay?.remove();
  }

  private setMargins(): void {
    this.root.style.marginTop = this.isCentred ? toLength(-this.height / 2) : '';
    this.root.style.marginLeft = this.isCentred ? toLength(-this.geometry.width / 2) : '';
  }
}

function createOverlay(): HTMLElement {
  const overlay = document.createElement('div');
  Object.assign(overlay.style, {
    position: 'fixed',
    inset: '0',
    zIndex: TOPMOST - 1,
    background: 'rgba(0,0,0,.5)',
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
  });
  overlay.append(createSpinner('white'));
  return overlay;
}
