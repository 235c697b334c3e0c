// Made from src/components/controls/clicker-links/clicker-links.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
export type clickerLinksMobileVariables = Exact<{
  links: Array<string> | string;
}>;


export type clickerLinksMobileAnswer = { clickerLinksMobile: Array<{ original: string, clickerLink: string }> };

export const clickerLinksMobile: TypedDocumentNode<clickerLinksMobileAnswer, clickerLinksMobileVariables> = /* @__PURE__ */ gql(`query clickerLinksMobile($links: [String!]!) {
  clickerLinksMobile(links: $links) {
    original
    clickerLink
  }
}`);
