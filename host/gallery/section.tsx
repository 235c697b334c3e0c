import type { ReactNode } from 'react';
import { Caption, Flex, Header } from '@/kit';

/** A group of controls under a title; its id is its address. */
export function Section({ id, title, children }: { id: string; title: string; children: ReactNode }) {
  return (
    <section id={id} className="gallery__section">
      <Header Component="h2" className="gallery__title">
        {title}
      </Header>
      {children}
    </section>
  );
}

/** Controls side by side, and what they show. */
export function Row({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div className="gallery__row">
      <Caption className="gallery__name">{name}</Caption>
      <Flex gap={12} align="center">
        {children}
      </Flex>
    </div>
  );
}
