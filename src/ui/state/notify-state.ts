import type { ReactNode } from 'react';
import { createGlobalState } from '@/foundation/state';

interface ToastData {
  testId?: string;
  /** True unless said otherwise. */
  closable?: boolean;
  onClose?: () => void;
  /** False keeps the toast until somebody removes it. */
  autohide?: boolean;
  /** Lets one that stays go some time after a touch: it may have come while the phone lay on a table. */
  goesWhenRead?: boolean;
  /** It only tells what the next page finds out for itself, and must not keep this one from leaving. */
  holdsNothing?: boolean;
  /** Closes the toast too. An error has it only without its retry button. */
  additionalAction?: ToastAction | undefined;
}

export interface ToastAction {
  text: string;
  onClick: () => void;
}

export interface SuccessToastData extends ToastData {
  comment?: ReactNode;
}

export interface ErrorToastData extends ToastData {
  error?: ReactNode;
  onRetryClick?: (() => void) | undefined;
  /** The retry button; true unless said otherwise. */
  withButton?: boolean;
  /** Comes last, and closes the toast too. */
  otherAction?: ToastAction | undefined;
}

export interface CustomToastData extends ToastData {
  text?: ReactNode;
  icon?: ReactNode;
}

export type ToastContent =
  | { type: 'success'; data: SuccessToastData }
  | { type: 'error'; data: ErrorToastData }
  | { type: 'custom'; data: CustomToastData };

export type Toast = ToastContent & { id: number };

export type NotifyAction =
  | { id: string; type: 'add'; payload: { data: Toast } }
  | { id: string; type: 'remove'; payload: { id: number } };

export interface NotifyState {
  /** On the screen, oldest first. */
  messages: readonly Toast[];
  actionQueue: readonly NotifyAction[];
  /** What is being animated; nothing else starts meanwhile. */
  processingAction: NotifyAction | null;
  promoMessage: unknown;
}

/** Only `notifyStack` changes it. */
export const notifyState = createGlobalState<NotifyState>('calendar/state/notify', {
  messages: [],
  actionQueue: [],
  processingAction: null,
  promoMessage: null,
});
