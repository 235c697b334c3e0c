/** What the native side may say to the page. */
export const BRIDGE_IN_EVENTS = {
  SetTheme: 'SetTheme',
  SetBgColor: 'SetBgColor',
  TabPressed: 'TabPressed',
  BackPressed: 'BackPressed',
  ReadDataResult: 'ReadDataResult',
  ToggleSidebar: 'ToggleSidebar',
  OpenAgendaView: 'OpenAgendaView',
  OpenDayView: 'OpenDayView',
  OpenEventView: 'OpenEventView',
  SetConfig: 'SetConfig',
  Poll: 'Poll',
  GetAuthSuccess: 'GetAuthSuccess',
  Ping: 'Ping',
  SetOauthToken: 'SetOauthToken',
  SetOauthTokenFailed: 'SetOauthTokenFailed',
  OnHapticFeedback: 'onHapticFeedback',
} as const;
/**
 * The union of the values, not of the keys: `'onHapticFeedback'` belongs to it,
 * `'OnHapticFeedback'` does not. It rests on the `as const` above, without which it would widen to
 * `string` and `MailCoreBridge.subscribe` would accept a misspelt name. A value added to the
 * object joins the union and is also registered on `ExternalRouter` when the mail app's page is
 * set up. The names in `ATTACHES_BRIDGE_EVENTS` are registered there too but stay outside this
 * type, so they are heard through `subscribeAnyEvent`.
 */
export type BridgeInEvent = (typeof BRIDGE_IN_EVENTS)[keyof typeof BRIDGE_IN_EVENTS];

/** What the page says to the native side. */
export const BRIDGE_OUT_EVENTS = {
  HideSpinner: 'HideSpinner',
  ShowSpinner: 'ShowSpinner',
  OnAnalyticEventSent: 'onAnalyticEventSent',
  SendLog: 'SendLog',
  Pong: 'Pong',
  OpenPopup: 'OpenPopup',
  ClosePopup: 'ClosePopup',
  CloseWidget: 'CloseWidget',
  HandleAuthError: 'HandleAuthError',
  OnRouteChange: 'onRouteChange',
  OnLayoutChange: 'onLayoutChange',
  OnBackPressed: 'onBackPressed',
  OnDateChanged: 'onDateChanged',
  OnErrorOccurred: 'onErrorOccurred',
  OnGraphqlRequestSend: 'onGraphqlRequestSend',
  OnOpenDeeplink: 'onOpenDeeplink',
  OnHapticFeedback: 'onHapticFeedback',
  OnShowDialog: 'onShowDialog',
  OnInitializationCompleted: 'onInitializationCompleted',
  RefreshOauthToken: 'RefreshOauthToken',
  DownloadFile: 'DownloadFile',
} as const;

/** Answers and news of the native side's attachment store. */
export const ATTACHES_BRIDGE_EVENTS = [
  'AttachmentsExport_Failure',
  'AttachmentsExport_Reply',
  'AttachmentsGetStatus_Failure',
  'AttachmentsGetStatus_Reply',
  'AttachmentsOpen_Failure',
  'AttachmentsOpen_Reply',
  'AttachmentsSave_Failure',
  'AttachmentsSave_Reply',
  'AttachmentsStatus',
] as const;
