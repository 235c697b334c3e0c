// Made from src/components/calendars/sharing-link/public-token.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type CreatePublicTokenVariables = Exact<{
  uid: string;
}>;


export type CreatePublicTokenAnswer = { createPublicToken: { token: string } };

export type DeletePublicTokenVariables = Exact<{
  uid: string;
}>;


export type DeletePublicTokenAnswer = { deletePublicToken: boolean };

export const CreatePublicToken: TypedDocumentNode<CreatePublicTokenAnswer, CreatePublicTokenVariables> = /* @__PURE__ */ gql(`mutation CreatePublicToken($uid: UID!) {
  createPublicToken(uid: $uid) {
    token
  }
}`);

export const DeletePublicToken: TypedDocumentNode<DeletePublicTokenAnswer, DeletePublicTokenVariables> = /* @__PURE__ */ gql(`mutation DeletePublicToken($uid: UID!) {
  deletePublicToken(uid: $uid)
}`);
