/*
 * Shows a row's photo, or a coloured box with a building icon or initials when there is no photo
 * or it failed to load.
 */
import { useState } from 'react';
import { Icon20BuildingOutline } from '@/kit/icons';
import styles from './row-meta.module.css';
import type { ScheduleRow } from './timeline-records';

const AVATAR_COLORS = ['#9043ca', '#ef6176', '#f56d44', '#5684e3', '#839098', '#35a8c0', '#99c953'];

function getColors(name: string) {
  const sum = name.split('').reduce((total, letter) => total + letter.charCodeAt(0), 0);
  // The same name gives the same colour: "Al" is 65 + 108 = 173, and 173 % 7 = 5. Changing the
  // list's length reassigns the colours.
  const index = sum % AVATAR_COLORS.length;
  // Only the first is dark enough for white letters.
  const color = index === 0 ? 'var(--kesto--color_white)' : 'var(--kesto--color_text_on_white)';
  return { background: AVATAR_COLORS[index], color };
}

/** The address in brackets after a name of one word is no second word. */
function getInitials(name: string): string {
  const words = name.split(' ').filter((word) => word && !word.startsWith('('));
  // Destructuring takes a whole code point, so a surrogate pair is not split.
  return words
    .slice(0, 2)
    .map(([letter]) => letter)
    .join('');
}

interface PlannerAvatarProps extends Pick<ScheduleRow, 'name' | 'label'> {
  /** True when there is none. */
  photo: string | true;
}

export function PlannerAvatar({ photo, name, label }: PlannerAvatarProps) {
  // Keeps the address that failed rather than a flag, so a different `photo` is tried anew.
  const [brokenPhoto, setBrokenPhoto] = useState<string>();
  if (photo === true || photo === brokenPhoto) {
    return (
      <div aria-hidden className={styles.avatar} style={getColors(name)}>
        {label === 'confroom' ? <Icon20BuildingOutline /> : getInitials(name)}
      </div>
    );
  }
  // A photo without a query gets `?&nodefault=1`, one with a query `&nodefault=1`.
  const address = `${photo}${photo.includes('?') ? '' : '?'}&nodefault=1`;
  return <img src={address} alt={name} className={styles.avatar} onError={() => setBrokenPhoto(photo)} />;
}
