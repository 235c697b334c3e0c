/*
 * Opens the calendar dialogs from a row of buttons and lets them talk to the host's GraphQL
 * address. A button asks the modal manager for a dialog by its id; the dialog's requests go
 * through a client whose fetch adds a bearer token first. The providers have to enclose the
 * buttons, since the manager comes from a hook.
 */
import { ApolloClient, HttpLink, InMemoryCache } from '@apollo/client/core';
import { ApolloProvider } from '@apollo/client/react';
import { useState } from 'react';
import { MemoryRouter } from 'react-router';
import { Button, Text } from '@/kit';
import { NotifyStack } from '@/shell/toasts';
import { ModalsProvider } from '@/shell/touch/modals/modals-provider';
import { CalendarModalId, ModalId, useModalManager } from '@/ui/modals';
import { Row } from '../section';

/** The gallery has no phone to sign it in. */
async function fetchSignedIn(address: RequestInfo | URL, request?: RequestInit): Promise<Response> {
  // A new token is asked for before every request and none is kept, so there is no expiry to
  // watch. If this call fails, the GraphQL request fails with it.
  const { token } = await (await fetch('/host/control/token', { method: 'POST' })).json();
  // The copy accepts headers in whatever form they come, or none at all. It is spread in last
  // below, so it replaces the original headers and keeps the method and body.
  const headers = new Headers(request?.headers);
  headers.set('authorization', `Bearer ${token}`);
  return fetch(address, { ...request, headers });
}

const createClient = () =>
  new ApolloClient({
    cache: new InMemoryCache(),
    link: new HttpLink({ uri: '/host/api/calendar/graphql', fetch: fetchSignedIn }),
  });

function Openers() {
  const manager = useModalManager();
  // Handed to the dialogs as their confirm and cancel handlers too, so confirming one of those
  // only closes it.
  const close = () => manager?.closeActiveModal();
  const uri = { uid: 'sample', calendar: 'WORK' };
  const content = <Text>Перед печатью выберите альбомную ориентацию.</Text>;
  // The keys are the button labels and the React keys at once, and the buttons follow the order in
  // which they are written here.
  const openers = {
    'Новый календарь': () => manager?.showAdditionalModal(CalendarModalId.CREATE_CALENDAR_POPUP),
    'Настройки календаря': () =>
      manager?.showAdditionalModal(CalendarModalId.EDIT_CALENDAR_POPUP, { uid: 'WORK' }),
    'Импорт по ссылке': () => manager?.showModal(ModalId.ADD_IMPORT_CALENDAR_LINK_POPUP),
    Подписка: () => manager?.showModal(ModalId.SUBSCRIBE_CALENDAR_POPUP),
    Промокоды: () => manager?.showModal(ModalId.SPEC_PROJECT_ZIRE),
    'Причина отказа': () => manager?.showModal(ModalId.DECLINE_COMMENT_POPUP, { handleReactEvent: close }),
    'Причина удаления': () =>
      manager?.showModal(ModalId.DELETE_COMMENT_POPUP, { event: uri, handleDeleteEvent: close }),
    'Причина изменения': () =>
      manager?.showModal(ModalId.EDIT_COMMENT_POPUP, { event: { uri, event: {} }, handleUpdateEvent: close }),
    'Больше не показывать': () =>
      manager?.showModal(ModalId.SHOW_AGAIN_POPUP, {
        uniqueKey: 'gallery',
        content,
        onConfirm: close,
        onCancel: close,
      }),
  };

  return (
    <Row name="Работают с настоящим сервером">
      {Object.entries(openers).map(([title, open]) => (
        <Button key={title} size="l" mode="secondary" onClick={open}>
          {title}
        </Button>
      ))}
    </Row>
  );
}

export function CalendarDialogs() {
  // The function is passed uncalled, so React runs it for the first render and keeps that client,
  // with its cache, for the later ones.
  const [client] = useState(createClient);
  // The router keeps its location in memory, so navigation inside a dialog leaves the page's own
  // address alone.
  return (
    <MemoryRouter>
      <ApolloProvider client={client}>
        <ModalsProvider>
          <Openers />
        </ModalsProvider>
        <NotifyStack position="centerBottom" />
      </ApolloProvider>
    </MemoryRouter>
  );
}
