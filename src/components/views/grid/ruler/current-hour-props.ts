/** The same for the ruler and the rows, so that both stretch the same hour. */
export interface CurrentHourProps {
  className?: string;
  isCurrentHour: (hour: number) => boolean;
}

export const NO_CURRENT_HOUR: CurrentHourProps = { className: 'currentHour', isCurrentHour: () => false };
