import { toInterval } from './make-event';

/** What the phone's store holds until the person has saved or thrown away a draft. The form fills in the rest. */
export function writeSampleDrafts({ email, timezone }: { email: string; timezone: string }): string {
  const draft = {
    title: 'Обсудить планы на квартал',
    description: 'Позвать Ольгу и найти переговорную.',
    ...toInterval({ day: 3, time: '14:00' }, { now: Date.now(), timezone }),
    fullDay: false,
    calendar: {
      uid: 'WORK',
      title: 'Работа',
      color: '#86DE8C',
      type: 'PERSONAL',
      owner: { email, name: '' },
    },
    attendees: [],
    attendeesCount: 1,
    call: '',
    color: '',
  };
  return JSON.stringify({ sample: draft });
}
