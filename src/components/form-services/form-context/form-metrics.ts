/** Travels with the statistics of creating an event, and with its draft. */
export interface EventFormMetrics {
  [name: string]: unknown;
  version?: number;
  fields?: readonly string[];
  create?: { createContent?: string };
  is_from_draft?: number;
}
