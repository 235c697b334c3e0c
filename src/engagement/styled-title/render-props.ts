export interface MousePosition {
  clientX: number;
  clientY: number;
}

export interface RenderProps {
  hidden: boolean;
  content: string;
  target: Element | null;
  /** It follows another tooltip so closely that it comes without delay or animation. */
  isQuickSwitch: boolean;
  /** What scrolls the target. */
  scrollable: Element | Document | null;
  mousePosition: MousePosition;
}

export interface Renderer {
  show: (props: RenderProps) => void;
  update: (props: RenderProps) => void;
  hide: (props: RenderProps) => void;
  kill: () => void;
}
