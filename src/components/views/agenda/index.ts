export { useAgenda } from './data/use-agenda';
export { useAgendaEventsAnalytics } from './data/use-agenda-events-analytics';
export { useAgendaInterval } from './data/use-agenda-interval';
export { useCallLinkOpener } from './data/use-call-link-opener';
export { useReactButtons } from './data/use-react-buttons';
export { Agenda, type AgendaProps } from './list/agenda';
export { isButtonOrLinkElement } from './list/is-button-or-link-element';
