// Made from src/client/graphql/documents/contact-documents.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
/**
 * Both variables are `Any` in the document and `unknown` here, so neither side checks their shape;
 * that is left to the caller.
 */
export type ContactsVariables = Exact<{
  queryParams?: unknown;
  body?: unknown;
}>;


/**
 * `contacts` can be null on two levels, and the inner list is `unknown`, so narrow it before use.
 */
export type ContactsAnswer = { contacts: { body: { contacts: unknown } | null } | null };

export type SmartSuggestsMutationVariables = Exact<{
  queryParams?: unknown;
  body?: unknown;
}>;


export type SmartSuggestsMutationAnswer = { contacts: { body: { contacts: unknown } | null } | null };

export type OlmexContactsGetVariables = Exact<{
  queryParams?: unknown;
  body?: unknown;
}>;


/**
 * The names lie directly on each person, unlike in the search answer below, where they are inside
 * `anketa`. Entries of the list may themselves be null.
 */
export type OlmexContactsGetAnswer = { contacts: { results: { persons: Array<{ sn: string | null, firstName: string | null, lastName: string | null, friendly: string | null } | null> | null } | null } | null };

export type OlmexContactsSeachMutationVariables = Exact<{
  queryParams?: unknown;
  body?: unknown;
}>;


/**
 * `anketa` can be null even when `sn` is there, so an entry may have an identifier and no names.
 */
export type OlmexContactsSeachMutationAnswer = { contacts: { results: { data: Array<{ sn: string | null, anketa: { firstName: string | null, lastName: string | null, friendly: string | null } | null } | null> | null } | null } | null };

export const Contacts: TypedDocumentNode<ContactsAnswer, ContactsVariables> = /* @__PURE__ */ gql(`mutation Contacts($queryParams: Any, $body: Any) {
  contacts(queryParams: $queryParams, body: $body) @rest(path: "/api/v1/ab/smart{args.queryParams}", method: "POST", bodyKey: "body") {
    body {
      contacts
    }
  }
}`);

export const SmartSuggestsMutation: TypedDocumentNode<SmartSuggestsMutationAnswer, SmartSuggestsMutationVariables> = /* @__PURE__ */ gql(`mutation SmartSuggestsMutation($queryParams: Any, $body: Any) {
  contacts(queryParams: $queryParams, body: $body) @rest(path: "/api/v1/ab/smart/suggest{args.queryParams}", method: "POST", bodyKey: "body") {
    body {
      contacts
    }
  }
}`);

/**
 * `endpoint` selects one of the base addresses configured in the REST link. The path has no
 * placeholder, so `queryParams` does not become part of it.
 */
export const OlmexContactsGet: TypedDocumentNode<OlmexContactsGetAnswer, OlmexContactsGetVariables> = /* @__PURE__ */ gql(`mutation OlmexContactsGet($queryParams: Any, $body: Any) {
  contacts(queryParams: $queryParams, body: $body) @rest(path: "/rapi/contacts/get", endpoint: "zuntal", method: "POST", bodyKey: "body") {
    results {
      persons {
        sn
        firstName
        lastName
        friendly
      }
    }
  }
}`);

/**
 * Shares the root field `contacts` with the other three documents, but the results are under
 * `data`, not `persons`.
 */
export const OlmexContactsSeachMutation: TypedDocumentNode<OlmexContactsSeachMutationAnswer, OlmexContactsSeachMutationVariables> = /* @__PURE__ */ gql(`mutation OlmexContactsSeachMutation($queryParams: Any, $body: Any) {
  contacts(queryParams: $queryParams, body: $body) @rest(path: "/rapi/search", endpoint: "zuntal", method: "POST", bodyKey: "body") {
    results {
      data {
        anketa {
          firstName
          lastName
          friendly
        }
        sn
      }
    }
  }
}`);
