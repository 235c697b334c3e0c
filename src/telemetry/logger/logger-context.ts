/*
 * Holds the one context of this module that counts as active, and lets a caller swap it for a
 * short while. A switch changes two things: the module's variable and the given context object
 * itself, in place. It therefore returns a snapshot, and the revert writes that back; nested
 * switches have to be reverted in the opposite order.
 */
import type { LogEntry } from './log-entry';
import type { LogAdder, LoggerOptions } from './logger-options';

/** Where a logger's top-level entries land at the moment. */
export interface ScopeContext {
  logger: LogAdder;
  parent: LogEntry;
}

interface ContextScope {
  scope(): LogEntry;
}

/** The scope whose callback runs. */
export interface LoggerContext {
  entry: LogEntry;
  scope: ContextScope;
  logger: LogAdder;
  options: LoggerOptions;
  scopeContext?: ScopeContext;
}

export interface SavedLoggerContext {
  activeContext: LoggerContext | null;
  ctx: LoggerContext;
  scope: ContextScope;
  scopeContext: ScopeContext | undefined;
  scopeContextParent: LogEntry | null;
}

let activeContext: LoggerContext | null = null;

export function getLoggerContext(): LoggerContext | null {
  return activeContext;
}

export function setLoggerContext(context: LoggerContext | null): void {
  activeContext = context;
}

/** Lets what runs later log into a scope again; `revertLoggerContext` must follow in the same turn. */
export function switchLoggerContext(
  context: LoggerContext | null,
  scope: ContextScope,
): SavedLoggerContext | null {
  if (!context) {
    activeContext = null;
    return null;
  }
  const { scopeContext } = context;
  // Taken before the assignments below, because they overwrite these same members.
  const saved: SavedLoggerContext = {
    activeContext,
    ctx: context,
    scope: context.scope,
    scopeContext,
    scopeContextParent: scopeContext?.parent ?? null,
  };
  activeContext = context;
  context.scope = scope;
  // The object is changed, not replaced, so whoever already holds it sees the new parent too.
  if (scopeContext) scopeContext.parent = scope.scope();
  return saved;
}

export function revertLoggerContext(saved: SavedLoggerContext | null): void {
  if (!saved) return;
  const { ctx, scope, scopeContext, scopeContextParent } = saved;
  ctx.scope = scope;
  ctx.scopeContext = scopeContext;
  // The saved parent is null just when the context had no scope context, and then there is nothing
  // to restore.
  if (scopeContext && scopeContextParent) scopeContext.parent = scopeContextParent;
  activeContext = saved.activeContext;
}
