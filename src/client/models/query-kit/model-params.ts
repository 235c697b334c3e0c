import type { DocumentNode, OperationVariables } from '@apollo/client/core';
import isEqual from 'fast-deep-equal';
import { useEffect } from 'react';
import { getOrCreate } from '@/foundation/functions';
import { useMemoArg } from '@/foundation/state/react';
import type { AnyQueryDefinition } from './define-model';
import { liveModelQueries } from './live-model-queries';

interface Registration {
  readonly variables: OperationVariables;
  holders: number;
}

/** Variables with which screens query a document outside the kit. */
const modelExtraParams = new Map<DocumentNode, Registration[]>();

/** The variables with which the query is known to be in the cache. */
export function getModelQueryParams(query: AnyQueryDefinition): OperationVariables[] {
  const live = liveModelQueries.filter(({ modelQuery }) => modelQuery.query === query);
  const extra = modelExtraParams.get(query.raw) ?? [];
  return [...live.map(({ modelQuery }) => modelQuery.params), ...extra.map(({ variables }) => variables)];
}

/** Lets optimistic updates reach the answer that the component has asked for by itself. */
export function useModelExtraParams(document: DocumentNode, variables: OperationVariables): void {
  const stableVariables = useMemoArg(variables);
  useEffect(() => register(document, stableVariables), [document, stableVariables]);
}

function register(document: DocumentNode, variables: OperationVariables): () => void {
  const registrations = getOrCreate(modelExtraParams, document, () => []);
  const registration = registrations.find((known) => isEqual(known.variables, variables)) ?? {
    variables,
    holders: 0,
  };
  if (registration.holders === 0) registrations.push(registration);
  registration.holders += 1;
  return () => {
    registration.holders -= 1;
    if (registration.holders === 0) registrations.splice(registrations.indexOf(registration), 1);
  };
}
