/*
 * Turns what happens in an event form into statistics events, one callback for each kind of
 * action. The hook derives the form kind from the mode and hands it to a factory, which puts it
 * into most labels. Callbacks without details have their label ready from the start, while the
 * others build their parameters from the arguments of the call.
 */
import { useMemo } from 'react';
import type { VexorParams } from '@/foundation/page';
import { EFormRadarNames, ERadarActions, RadarCallNames, RadarEmoji } from '@/telemetry/radar';
import { getRadarFormKind, type SendRadar } from './form-radar';

function createFormRadarCallbacks(kind: string, sendRadar: SendRadar) {
  const send = (label: string, params?: VexorParams) => sendRadar({ label, params });
  // Several of these are handed to elements as they are: the event they are called with must not travel.
  const plain = (label: string) => () => send(label);
  // The calls, the emoji and the repeated invitation use labels without the form kind, so their
  // events look the same from a new and a saved event.
  const names = EFormRadarNames;

  return {
    clickTitle: plain(names.clickTitle(kind)),
    clickDescription: plain(names.clickDescription(kind)),
    clickCalendars: plain(names.clickCalendars(kind)),
    // The chosen key becomes a field name: 'weekly' is sent as { i: { weekly: 1 } }.
    clickRecurrence: (key: string) => send(names.clickRecurrenceEvent(kind), { i: { [key]: 1 } }),

    clickReminderAdd: plain(names.clickReminderAdd(kind)),
    clickReminderDelete: plain(names.clickReminderDelete(kind)),
    // The unit names the field and the amount is its value: 15 with 'MINUTE' gives { i: { minute:
    // 15 } }.
    changeReminderInterval: (amount: number, unit: string) =>
      send(names.changeReminderInterval(kind), { i: { [unit.toLowerCase()]: amount } }),
    changeReminderType: (type: string) => send(names.changeReminderType(kind), { i: type }),
    clickCustomReminder: plain(names.customReminderClick(kind)),

    // One click makes two events: the first carries the provider, the second has no parameters.
    callCreateClick: (provider: string) => {
      send(RadarCallNames.CREATE_CALL_CLICK, { i: provider });
      send(RadarCallNames.CREATE_CALL_CLICK_NEW_FORM);
    },
    callCreateSuccess: (provider: string) => send(RadarCallNames.CREATE_CALL_SUCCESS, { i: provider }),
    callMenuOpen: plain(RadarCallNames.CALL_MENU_OPEN),
    callCopyClick: plain(RadarCallNames.CALL_COPY_CLICK),
    callPasteAnotherUrl: plain(RadarCallNames.CALL_PASTE_ANOTHER_URL),
    callDeleteClick: plain(RadarCallNames.CALL_DELETE_CLICK),
    callLinkClick: plain(RadarCallNames.CALL_LINK_CLICK),

    clickLocation: plain(names.clickLocation(kind)),
    clickLocationCommon: plain(`${kind}_${ERadarActions.click('meeting_place')}`),
    renderLocationGeo: plain(names.renderLocationGeo(kind)),
    clickLocationGeo: plain(names.clickLocationGeo(kind)),
    renderPhone: plain(names.renderPhone(kind)),
    clickPhone: plain(names.clickPhone(kind)),

    openAttendees: plain(names.openAttendees(kind)),
    closeAttendees: plain(names.closeAttendees(kind)),
    deleteAttendee: plain(names.deleteAttendee(kind)),
    selectAttendee: plain(names.selectAttendee(kind)),
    /** Every address of a pasted list counts as chosen. */
    pasteAttendees: (count: number) => {
      // A list of three gives three separate events, the same as three single choices; a count of
      // 0 sends nothing.
      for (let sent = 0; sent < count; sent++) send(names.selectAttendee(kind));
    },
    reInviteAttendee: plain(ERadarActions.reinvite),
    // Unlike a pasted list, the suggestions make one event, with their number as its value.
    renderSuggests: (count: number) => send(names.renderSuggests(kind), { v: count }),
    clickSendToAll: plain(names.clickSendToAll(kind)),

    renderSymbolCounterError: plain(names.renderSymbolCounterError(kind)),
    // The file type is part of the label, not a parameter: 'PDF' ends it with _pdf.
    openAttach: (fileType: string) => send(`${names.openAttach(kind)}_${fileType.toLowerCase()}`),
    openMessage: plain(names.openMessage(kind)),
    clickEmoji: (isEmoji: boolean) => send(RadarEmoji.CLICK_EMOJI, { dwh: { is_emoji: isEmoji } }),
    choiceEmoji: (code?: string) => send(RadarEmoji.CHOICE_EMOJI, { dwh: { code } }),
  };
}

/**
 * Taken from the factory, so a callback added there appears in the type by itself.
 */
export type FormRadarCallbacks = ReturnType<typeof createFormRadarCallbacks>;

export function useFormRadarCallbacks(
  mode: string | null | undefined,
  sendRadar: SendRadar,
): FormRadarCallbacks {
  // The sender must keep its identity between renders: a new function each time would rebuild all
  // the callbacks each time.
  return useMemo(() => createFormRadarCallbacks(getRadarFormKind(mode), sendRadar), [mode, sendRadar]);
}
