import { IS_MOBILE_BUNDLE } from '@/config';
import { DISABLE_CHANGE_EVENT_ORGANIZER_MODAL_CLOSE_BUTTON, IS_TOUCH } from '@/config/constants';
import { CREATE_CALENDAR_TITLE, EDIT_CALENDAR_TITLE, IMPORT_CALENDAR } from '@/navigation';
import { CalendarModalId, ModalId } from '@/ui/modals';
import type { DialogId } from './dialog-props';

/** How the kit frames a dialog. */
export interface DialogFrame {
  kind: 'card' | 'page';
  /** Its name for a screen reader, where its first heading is not its title. */
  label?: string;
  hasDismissButton?: boolean;
  /** Width in pixels, where the screen is wide enough. */
  size?: number;
  settlingHeight?: number | undefined;
  isFullHeight?: boolean;
  noInnerPadding?: boolean;
  /** No tap beside it, swipe or Escape closes it. */
  preventClose?: boolean;
  /** Its opener's `onClose` means something else, and is not called when it is dismissed. */
  closesSilently?: boolean;
  /** It asks about the whole calendar, and stays while other pages come and go beneath it. */
  outlivesPage?: boolean;
  /** The dialog is given the close handler, too, under this name. */
  closeProp?: 'onClose' | 'onClickCancel';
}

const calendarFormWidth = 520;
const settlingHeight = IS_TOUCH ? undefined : 100;

const card: DialogFrame = { kind: 'card', hasDismissButton: true };
/** Its content brings its own edges and its own cross. */
const bareCard: DialogFrame = { kind: 'card', noInnerPadding: true };
const calendarForm: DialogFrame = { ...bareCard, size: calendarFormWidth, preventClose: true };

export const dialogFrames: Record<DialogId, DialogFrame> = {
  [ModalId.DROPDOWN_SHARE]: { ...card, closeProp: 'onClose' },
  [ModalId.EDIT_COMMENT_POPUP]: card,
  [ModalId.EDIT_RECURRENCE_POPUP]: card,
  [ModalId.DECLINE_COMMENT_POPUP]: card,
  [ModalId.DECLINE_RECURRENCE_POPUP]: card,
  [ModalId.REACT_EVENT_RECURRENCE_POPUP]: card,
  [ModalId.DELETE_COMMENT_POPUP]: card,
  [ModalId.DELETE_RECURRENCE_POPUP]: card,
  [ModalId.CUSTOM_RECURRENCE_POPUP]: { ...card, size: 440 },
  [ModalId.SUBSCRIBE_CALENDAR_POPUP]: { ...bareCard, size: calendarFormWidth },
  [ModalId.ADD_IMPORT_CALENDAR_LINK_POPUP]: bareCard,
  [ModalId.ADD_IMPORT_CALENDAR_POPUP]: { ...bareCard, label: IMPORT_CALENDAR },
  [ModalId.SHOW_AGAIN_POPUP]: card,
  [ModalId.CREATE_ALTERNATIVE_TIME_SUGGEST_POPUP]: card,
  [ModalId.CUSTOM_REMINDERS_POPUP]: card,
  [ModalId.TRUECONF_PLUGIN]: { ...card, size: 616, isFullHeight: true },
  [ModalId.EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU]: {
    kind: 'page',
    size: 420,
    noInnerPadding: true,
    hasDismissButton: !DISABLE_CHANGE_EVENT_ORGANIZER_MODAL_CLOSE_BUTTON && !IS_MOBILE_BUNDLE,
  },
  [ModalId.SPEC_PROJECT_ZIRE]: { kind: 'page', settlingHeight, closeProp: 'onClickCancel' },
  [ModalId.CLOUD_LICENSE]: { kind: 'page', size: 640, closesSilently: true },
  [ModalId.CONFROOM_BOOKING_FORM]: {
    kind: 'page',
    size: 1640,
    settlingHeight,
    preventClose: true,
    closesSilently: true,
  },
  [ModalId.UPDATE_TIMEZONE_SUGGEST]: { ...card, outlivesPage: true },
  [CalendarModalId.EDIT_CALENDAR_POPUP]: { ...calendarForm, label: EDIT_CALENDAR_TITLE },
  [CalendarModalId.CREATE_CALENDAR_POPUP]: { ...calendarForm, label: CREATE_CALENDAR_TITLE },
};
