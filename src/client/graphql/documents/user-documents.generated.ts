// Made from src/client/graphql/documents/user-documents.graphql by the build: change that file, not this one.

import { gql, type TypedDocumentNode } from '@apollo/client/core';

/** Internal type. DO NOT USE DIRECTLY. */
type Exact<T extends { [key: string]: unknown }> = { [K in keyof T]: T[K] };
/** Internal type. DO NOT USE DIRECTLY. */
export type Incremental<T> = T | { [P in keyof T]?: P extends ' $fragmentName' | '__typename' ? T[P] : never };
import type { TutorialState, WeekDayName } from '@/config';
/**
 * An index signature of never leaves no room for variables: passing { email: 'a' } does not
 * compile, while {} does.
 */
export type UserQueryVariables = Exact<{ [key: string]: never; }>;


/**
 * The user may be null here, unlike in CreateUserAnswer, so callers must handle a successful
 * answer that holds no user.
 */
export type UserQueryAnswer = { user: { email: string, name: string, workingDays: Array<WeekDayName>, tutorial: TutorialState, workingTime: { from: string, to: string }, timezone: { name: string, offset: number, regionID: number } } | null };

export type CreateUserVariables = Exact<{ [key: string]: never; }>;


export type CreateUserAnswer = { createUser: { email: string, name: string, workingDays: Array<WeekDayName>, tutorial: TutorialState, workingTime: { from: string, to: string }, timezone: { name: string, offset: number } } };

export const UserQuery: TypedDocumentNode<UserQueryAnswer, UserQueryVariables> = /* @__PURE__ */ gql(`query UserQuery {
  user {
    email
    name
    workingDays
    workingTime {
      from
      to
    }
    timezone {
      name
      offset
      regionID
    }
    tutorial
  }
}`);

/**
 * Selects the same fields as UserQuery except timezone.regionID. Code that accepts a user from
 * either answer can't rely on regionID, and a field added to one selection has to be added to the
 * other if both are to stay interchangeable.
 */
export const CreateUser: TypedDocumentNode<CreateUserAnswer, CreateUserVariables> = /* @__PURE__ */ gql(`mutation CreateUser {
  createUser {
    email
    name
    workingDays
    workingTime {
      from
      to
    }
    timezone {
      name
      offset
    }
    tutorial
  }
}`);
