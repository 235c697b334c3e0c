export { buildComposeMailLink, generateSendEmailUrl } from './compose-mail-link';
export {
  calendarWindowOpen,
  hasAllowedProtocol,
  type OpenLinkOptions,
  openLink,
  openWindow,
} from './open-link';
export { getPMTransport, type ParentMessageListener, PMTransportService } from './pm-transport';
