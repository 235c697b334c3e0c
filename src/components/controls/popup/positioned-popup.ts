/*
 * Hands components a popup's refs, state and controls through a React context. Where no provider
 * stands above the caller, the hook returns the context's default object, so a caller need not
 * check for one. That default is created once for the module, and its refs start out null.
 */
import { createContext, createRef, useContext } from 'react';

/**
 * The object and the type share a name: PopupPosition.CENTER works as a value, while the type is
 * the union of the three strings.
 */
const PopupPosition = { CENTER: 'center', RIGHT: 'right', NEAR_ELEMENT: 'nearElement' } as const;
type PopupPosition = (typeof PopupPosition)[keyof typeof PopupPosition];

/** @public */
export const PopupCloseMessage = {
  CLOSE: 'close',
  NEED_PERMISSION_FOR_CLOSE: 'need-permission-for-close',
  ANSWER_FOR_PERMISSION: 'allowed-to-close',
} as const;
export type PopupCloseMessage = (typeof PopupCloseMessage)[keyof typeof PopupCloseMessage];

const ignore: (...args: unknown[]) => void = () => {};
const getNearElement = (): PopupPosition => PopupPosition.NEAR_ELEMENT;

/** A popup beside an element, as wide screens have it. On a phone nobody provides one, and these calls do nothing. */
const PositionedPopupContext = createContext({
  containerRef: createRef<HTMLElement>(),
  gridRef: createRef<HTMLElement>(),
  messagePopupRef: createRef<HTMLElement>(),
  modalRef: createRef<HTMLElement>(),
  sidebarRect: null,
  isVisible: false,
  modalPosition: { top: '50%', left: '50%' },
  // Gives back a function rather than a position: the caller has to call the result to get
  // 'nearElement', whereas selectOpenPopupVariant returns it at once.
  getOpenPopupMethod: () => getNearElement,
  selectOpenPopupVariant: getNearElement,
  setSidebarRectFromRef: ignore,
  openNearElement: ignore,
  openAtScreenCenter: ignore,
  openAtScreenRight: ignore,
  moveToNewPosition: ignore,
  moveToNearElement: ignore,
  show: ignore,
  close: ignore,
  hide: ignore,
  disableCloseByOutsideClick: ignore,
  enableCloseByOutsideClick: ignore,
  subscribeToEvent: ignore,
  unsubscribeFromEvent: ignore,
  triggerForceResize: ignore,
  handleEvent: ignore,
  addIncludedRootRefsOnOutsideClick: ignore,
  setIsFixed: ignore,
  setModalPosition: ignore,
});

/** @public */
export function usePositionedPopup() {
  return useContext(PositionedPopupContext);
}
