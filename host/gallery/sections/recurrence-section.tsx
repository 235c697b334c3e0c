/*
 * Opens two dialogs about repeating events and shows their results as text on the page. The rule
 * dialog starts from the stored rule and writes back to it, and the text beside the button is
 * rebuilt from that rule. The decline dialog returns a range and a comment, which are joined into
 * one line. Each dialog has its own modal root and open flag.
 */
import { useState } from 'react';
import { CustomRecurrencePopup } from '@/components/event-form/custom-recurrence/custom-recurrence-popup';
import { DeclineRecurrencePopup } from '@/components/event-pages/range-dialogs/reaction-popups';
import { recurrenceToText, withRecurrenceDefaults } from '@/components/recurrence';
import { setDateLibraryDefaults } from '@/config/date-texts';
import { Button, ModalCard, ModalRoot, Text } from '@/kit';
import { ModalManagerContext } from '@/ui/modals';
import { createManager } from '../create-manager';
import { Row, Section } from '../section';

/**
 * Wednesday, 17 March 2027, 13:00, as months count from zero. The popup and the text get the same
 * date, so the description fits the event being edited.
 */
const START = new Date(2027, 2, 17, 13);
/**
 * Used both as the active id and as the card's id, which have to agree for the card to show.
 */
const DIALOG_ID = 'custom-recurrence';

function DeclineWithReason() {
  const [answer, setAnswer] = useState('');
  const [isOpen, setIsOpen] = useState(false);
  // Stores the answer before closing; both updates land in one render, so the text appears as the
  // dialog goes.
  const decline = (range: string, comment: string) => {
    setAnswer(`${range}: ${comment}`);
    setIsOpen(false);
  };

  return (
    <Row name="Ответ с комментарием">
      <Button size="l" mode="secondary" onClick={() => setIsOpen(true)}>
        Отказаться с причиной
      </Button>
      <Text>{answer}</Text>
      <ModalRoot activeModal={isOpen ? 'decline' : null} onClose={() => setIsOpen(false)}>
        <ModalCard id="decline">
          <DeclineRecurrencePopup hideRange="FOLLOWING" handleReactEvent={decline} />
        </ModalCard>
      </ModalRoot>
    </Row>
  );
}

/** No screen of a phone opens these dialogs, so this is the place to try them. */
export function RecurrenceSection() {
  // The function itself is passed, so React calls it once, without arguments, to make the first
  // rule.
  const [rule, setRule] = useState(withRecurrenceDefaults);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  // The defaults are set before the state changes, so the popup's first render already comes after
  // them.
  const open = () => {
    setDateLibraryDefaults();
    setIsOpen(true);
  };

  return (
    <Section id="recurrence" title="Повторы">
      <Row name="Своё правило">
        <Button size="l" mode="secondary" onClick={open}>
          Настроить повторы
        </Button>
        <Text>{recurrenceToText(rule, START)}</Text>
      </Row>
      <DeclineWithReason />
      <ModalManagerContext value={createManager(close)}>
        <ModalRoot activeModal={isOpen ? DIALOG_ID : null} onClose={close}>
          <ModalCard id={DIALOG_ID} size={440}>
            <CustomRecurrencePopup
              date={START}
              initialState={rule}
              setRecurrenceValue={setRule}
              radarPrefix="gallery"
            />
          </ModalCard>
        </ModalRoot>
      </ModalManagerContext>
    </Section>
  );
}
