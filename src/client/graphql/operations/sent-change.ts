import type { DocumentNode } from '@apollo/client/core';

/** What the server gets. */
export interface SentChange {
  mutation: DocumentNode;
  variables: Record<string, unknown>;
}
