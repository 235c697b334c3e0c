export { buildComposeMailLink } from './compose-mail-link';
export {
  calendarWindowOpen,
  hasAllowedProtocol,
  openLink,
  openWindow,
} from './open-link';
export { getPMTransport } from './pm-transport';
