import { type ChangeEvent, useState } from 'react';
import { useModalManager } from '@/ui/modals';
import { askToTurnOff } from './ask-to-turn-off';

interface LinkSwitch {
  /** Before anything is done or asked. */
  onSwitch: (isOn: boolean) => void;
  turnOn: () => Promise<unknown>;
  /** Tells whether the question about it may close. */
  turnOff: () => Promise<boolean>;
}

/** The switch of a calendar's link, which rests until the last choice has been carried out or taken back. */
export function useLinkSwitch({ onSwitch, turnOn, turnOff }: LinkSwitch) {
  const manager = useModalManager();
  const [clickableShare, setClickableShare] = useState(true);
  const release = () => setClickableShare(true);

  function onChangeShare({ target }: ChangeEvent<HTMLInputElement>): void {
    setClickableShare(false);
    onSwitch(target.checked);
    if (target.checked) turnOn().then(release, release);
    else askToTurnOff(manager, { turnOff, onEnd: release });
  }

  return { clickableShare, onChangeShare };
}
