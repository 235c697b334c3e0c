import { createContext, type RefObject } from 'react';

export interface ModalContextValue {
  isClosing: boolean;
  onClose?: () => void;
  /** What a tap beside the dialog does: the dialog that is open fills it in. */
  requestClose: RefObject<(() => void) | undefined>;
}

export const ModalContext = createContext<ModalContextValue | null>(null);
