import { ApolloClient, ApolloLink, InMemoryCache } from '@apollo/client/core';
import { ApolloProvider } from '@apollo/client/react';
import { useState } from 'react';
import { FormField } from '@/components/controls';
import { LettrixEditor } from '@/components/event-form/lettrix/lettrix-editor';
import { Icon24Description } from '@/kit/icons';
import { Section } from '../section';

const SAMPLE = '<p>Повестка встречи</p><p>Выделите слово, и рядом появится панель.</p>';

/** A phone's form shows the editor without its toolbar, so this is the place to try that. */
export function EditorSection() {
  const [value, setValue] = useState(SAMPLE);
  // Links are not opened here: no server wraps them.
  const [client] = useState(() => new ApolloClient({ cache: new InMemoryCache(), link: ApolloLink.empty() }));
  return (
    <Section id="editor" title="Редактор">
      <ApolloProvider client={client}>
        <FormField icon={<Icon24Description />}>
          <LettrixEditor value={value} placeholder="Добавьте описание" onChange={setValue} />
        </FormField>
      </ApolloProvider>
    </Section>
  );
}
