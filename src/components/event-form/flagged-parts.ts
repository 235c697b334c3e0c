/*
 * Declares the form parts that depend on flags as lazy components, so that their code is loaded
 * apart from the form. `EventForm` asks for the list of enabled ones when its module loads and
 * preloads them before it first shows. The components that draw the parts import them from here
 * too, and so share the preloaded code.
 */
import { EventFormVersion } from '@/config';
import {
  BUTTON_ML_EVENT_TRAVEL,
  EMOJI_DROPDOWN,
  EVENT_BOARD_ENABLED,
  EVENT_NOTE_READ_ENABLED,
  FORMATTED_EVENT_DESCRIPTION_ENABLED,
  SHORT_FORM_OPEN_BUTTON_VERSION,
  TRUECONF_PLUGIN_ENABLED,
} from '@/config/constants';
import { type LazyCode, lazyComponent } from '@/shell/lazy';
import { getCallCreateOptions } from './call/call-providers';

/**
 * Either flag is enough, because one component serves both the notes and the board.
 */
export const HAS_NOTES = EVENT_NOTE_READ_ENABLED || EVENT_BOARD_ENABLED;
export const HAS_SHORT_FORM_TABS = SHORT_FORM_OPEN_BUTTON_VERSION === EventFormVersion.VERSION_THREE;

export const ButtonMLEventTravel = lazyComponent(
  async () => (await import('./extra-rows/button-ml-event-travel')).ButtonMLEventTravel,
);
export const CallCreateButton = lazyComponent(
  async () => (await import('./call/call-create-button')).CallCreateButton,
);
export const CallPluginLink = lazyComponent(
  async () => (await import('./call-plugin/call-plugin-link')).CallPluginLink,
);
export const DescriptionWithNotes = lazyComponent(
  async () => (await import('./notes/description-with-notes')).DescriptionWithNotes,
);
export const DropdownEmoji = lazyComponent(
  async () => (await import('./title/dropdown-emoji')).DropdownEmoji,
);
export const FormattedDescriptionField = lazyComponent(
  async () => (await import('./description/formatted-description-field')).FormattedDescriptionField,
);
export const ShortFormTabs = lazyComponent(
  async () => (await import('./frame/short-form-tabs')).ShortFormTabs,
);

/** The parts of the form that only some users have, as far as this user has them. */
export function getFlaggedParts(): LazyCode[] {
  // Each pair ties a part to its condition. A new flagged part needs a pair here, or the form will
  // not wait for it and its rows may shift.
  const parts: [isOn: boolean, code: LazyCode][] = [
    [BUTTON_ML_EVENT_TRAVEL, ButtonMLEventTravel],
    [getCallCreateOptions().length > 0, CallCreateButton],
    [TRUECONF_PLUGIN_ENABLED, CallPluginLink],
    [HAS_NOTES, DescriptionWithNotes],
    [EMOJI_DROPDOWN, DropdownEmoji],
    [FORMATTED_EVENT_DESCRIPTION_ENABLED, FormattedDescriptionField],
    [HAS_SHORT_FORM_TABS, ShortFormTabs],
  ];
  // With only `EMOJI_DROPDOWN` on, the result is `[DropdownEmoji]`. With nothing on it is empty,
  // and `EventForm` is then the plain component without a lazy wrapper.
  return parts.flatMap(([isOn, code]) => (isOn ? [code] : []));
}
