/*
 * Shows the dialog for proposing another time, with two made-up events and a GraphQL client that
 * answers by itself. The button opens the dialog; a proposal sent from it ends in the client's
 * link, which passes the comment to the section's state, and the page then prints it. The dialog
 * gets its way to close from a manager made here.
 */
import { ApolloClient, ApolloLink, ApolloProvider, InMemoryCache, Observable } from '@apollo/client';
import { useState } from 'react';
import { CreateAlternativeTimeSuggestPopup } from '@/components/attendees/alternative-time/create-alternative-time-suggest-popup';
import { setDateLibraryDefaults } from '@/config/date-texts';
import { Button, ModalCard, ModalRoot, Text } from '@/kit';
import { ModalManagerContext } from '@/ui/modals';
import { createManager } from '../create-manager';
import { Row, Section } from '../section';

const DIALOG_ID = 'alternative-time';
const event = { uid: 'sample', calendar: { uid: 'work' }, recurrenceID: null };
/**
 * Months count from zero, so these are 17 March 2027, 13:00 to 14:00, and below it 18 March, 15:30
 * to 16:30, both in the browser's own time zone.
 */
const planned = { ...event, from: new Date(2027, 2, 17, 13), to: new Date(2027, 2, 17, 14) };
const proposed = { ...event, from: new Date(2027, 2, 18, 15, 30), to: new Date(2027, 2, 18, 16, 30) };

/** Takes every proposal, and tells what it was given. */
function createClient(onProposal: (comment: string) => void) {
  // The link never forwards an operation, so nothing goes to a network. The input comes back as
  // the result, and an operation without an input variable would fail here.
  const link = new ApolloLink(({ variables: { input } }) => {
    onProposal(input.comment);
    return Observable.of({ data: { createSuggestEventTime: { ...input, author: null } } });
  });
  return new ApolloClient({ link, cache: new InMemoryCache() });
}

/** No screen of a phone proposes another time, so this is the place to try it. */
export function AlternativeTimeSection() {
  // Undefined means that nothing was sent yet. An empty comment is still a proposal and gets its
  // line on the page.
  const [sentComment, setSentComment] = useState<string>();
  // Made in the state's initialiser so that later renders keep the same client and its cache.
  const [client] = useState(() => createClient(setSentComment));
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const open = () => {
    // Called before the dialog is shown, so that its first render comes after the defaults are
    // set.
    setDateLibraryDefaults();
    setIsOpen(true);
  };

  return (
    <Section id="alternative-time" title="Перенос встречи">
      <Row name="Предложение организатору">
        <Button size="l" mode="secondary" onClick={open}>
          Предложить другое время
        </Button>
        {sentComment !== undefined && <Text>Отправлено: «{sentComment}»</Text>}
      </Row>
      <ApolloProvider client={client}>
        <ModalManagerContext value={createManager(close)}>
          <ModalRoot activeModal={isOpen ? DIALOG_ID : null} onClose={close}>
            <ModalCard id={DIALOG_ID}>
              <CreateAlternativeTimeSuggestPopup originalEvent={planned} updatedEvent={proposed} />
            </ModalCard>
          </ModalRoot>
        </ModalManagerContext>
      </ApolloProvider>
    </Section>
  );
}
