/*
 * Hands an action sheet's items the maker of their click handlers, along with the mode of the
 * sheet.
 */
import { createContext, type MouseEvent, type MouseEventHandler } from 'react';

export type ActionSheetMode = 'menu' | 'sheet';
export type CloseReason = 'action-item' | 'cancel-item' | 'other';
export type ItemAction = (event: MouseEvent<HTMLElement>) => void;

export interface ActionSheetItems {
  /** Makes the click handler of an item. */
  onItemClick: (
    action: ItemAction | undefined,
    immediateAction: ItemAction | undefined,
    isAutoClose: boolean,
    isCancelItem: boolean,
  ) => MouseEventHandler<HTMLElement>;
  mode?: ActionSheetMode;
}

/**
 * Outside a sheet an item still renders, but its handler does nothing.
 */
export const ActionSheetItemsContext = createContext<ActionSheetItems>({ onItemClick: () => () => {} });
