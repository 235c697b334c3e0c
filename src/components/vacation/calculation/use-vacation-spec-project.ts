/*
 * Gives a one-time reward for entering a salary and remembers it through a stored flag. On mount,
 * a flag that is already active opens the promo-code modal; otherwise a debounced salary change
 * saves the flag first and opens the modal after that. Without an active campaign neither path
 * does anything.
 */
import { useEffect } from 'react';
import { getMailFlags, mailFlags, SPEC_PROJECT_PROMO_PAGE } from '@/config/helper-flags';
import { SpecProjectKind, useSpecProject } from '@/engagement/special-projects';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { ModalId, useModalManager } from '@/ui/modals';
import { useDebouncedCallback } from '@/ui/screen';

const getFlag = async () => (await getMailFlags()).get(SPEC_PROJECT_PROMO_PAGE.title);

/** The campaign's task is to enter a salary; its reward, the promo codes, shows then and at every later visit. */
export function useVacationSpecProject() {
  const { isSpecProject, specProjectSettings } = useSpecProject(SpecProjectKind.ZIRE);
  const isActive = isSpecProject && specProjectSettings !== undefined;
  // A missing setting or one that is no number turns into NaN, and so into 0.
  const timeout = Number(specProjectSettings?.timeout) || 0;
  const modals = useModalManager();
  const showPromoCodes = useLatestCallback((statistic: string) => {
    getVexor().send(statistic);
    modals?.showModal(ModalId.SPEC_PROJECT_ZIRE);
  });

  useEffect(() => {
    if (!isActive) return;
    // The flag arrives later than the effect runs, so a reply after unmounting, or after the
    // campaign has changed, must not open a modal.
    let isMounted = true;
    void getFlag().then((flag) => isMounted && flag?.isActive() && showPromoCodes('show_promo_code_zire'));
    return () => {
      isMounted = false;
    };
  }, [isActive, showPromoCodes]);

  const completeTask = async () => {
    const flag = isActive ? await getFlag() : undefined;
    // An active flag means that the task is done, so further salary edits neither save nor open
    // the modal again.
    if (!flag || flag.isActive()) return;
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    try {
      await flag.save({ state: true });
      // A flag takes a failed save back without a word.
      if (!flag.isActive()) throw new Error('The flag was not saved');
      showPromoCodes('calculate_pay_done_zire');
    } catch (error) {
      getVexor().send('set_zire_flag_error');
      coreLoggerDispatchSelfError('flags', error, { state: true }, 'flags_err');
    }
  };
  const handleSalaryChange = useDebouncedCallback(() => void completeTask(), timeout);

  return {
    isModalDue: isActive && Boolean(mailFlags.get(SPEC_PROJECT_PROMO_PAGE.title)?.isActive()),
    handleSalaryChange,
  };
}
