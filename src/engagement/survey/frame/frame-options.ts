export interface FrameAnimation {
  /** The side from which the frame slides in. */
  direction?: 'left' | 'right' | 'top' | 'bottom';
  gap?: string;
  duration?: string;
}

export interface FrameLoaderOptions {
  /** Host of the survey page. */
  domain?: string;
  email?: string;
  clientId?: string;
  project?: string;
  darkTheme?: boolean;
  internal?: boolean;
  theme?: string;
  locale?: string;
  /** Takes the page's whole width. */
  isMobile?: boolean;
  /** Style properties of the frame element, over its usual ones. */
  styles?: Readonly<Record<string, unknown>>;
  testId?: string;
  rootElement?: Element;
  /** With null the frame stands in its place from the start. */
  animation?: FrameAnimation | null;
  /** Milliseconds from an answer to the frame's end; with 0 it stays until its page closes it. */
  successHideTimeout?: number;
  /** Milliseconds between hiding and closing after an answer. */
  forTestHideAfterSuccessHideTimeout?: number;
  onClose?: () => void;
}
