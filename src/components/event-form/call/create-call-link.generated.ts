// Made from src/components/event-form/call/create-call-link.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type CallLinkInput = {
  userEmail?: string | null | undefined;
  eventTitle?: string | null | undefined;
  type?: string | null | undefined;
};

export type CreateCallLinkVariables = Exact<{
  input: CallLinkInput;
}>;


export type CreateCallLinkAnswer = { createCallLink: { link: string, numericID: string | null, pin: string | null } | null };

export const CreateCallLink: TypedDocumentNode<CreateCallLinkAnswer, CreateCallLinkVariables> = /* @__PURE__ */ gql(`mutation CreateCallLink($input: CallLinkInput!) {
  createCallLink(input: $input) {
    link
    numericID
    pin
  }
}`);
