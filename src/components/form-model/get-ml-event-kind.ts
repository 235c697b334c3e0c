import { MlEventKind } from '@/config';

interface MlData {
  type?: string | null;
  subtype?: string | null;
}

/** What the letter was about in which the server found an event. */
export function getMlEventKind(mlData: MlData | null | undefined): MlEventKind {
  switch (mlData?.type) {
    case 'delivery':
      return mlData.subtype === 'subscriptions' ? MlEventKind.SUBSCRIBES : MlEventKind.ORDER;
    case 'transfer':
    case 'booking':
      return MlEventKind.TRAVEL;
    case 'event':
      return MlEventKind.EVENTS;
    case 'appointment':
      return mlData.subtype === 'task' ? MlEventKind.OTHERS : MlEventKind.APPOINTMENT;
    default:
      return MlEventKind.OTHERS;
  }
}
