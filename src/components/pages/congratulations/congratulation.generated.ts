// Made from src/components/pages/congratulations/congratulation.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type CongratulationVariables = Exact<{
  name: string;
  length: string;
  userContext: string;
  holiday: string;
}>;


export type CongratulationAnswer = { congratulation: string };

export const Congratulation: TypedDocumentNode<CongratulationAnswer, CongratulationVariables> = /* @__PURE__ */ gql(`query Congratulation($name: String!, $length: String!, $userContext: String!, $holiday: String!) {
  congratulation(
    name: $name
    length: $length
    userContext: $userContext
    holiday: $holiday
  )
}`);
