/*
 * Keeps one module-wide set of dependencies, shared by all flags and collections. Providing a name
 * again replaces its value and leaves other names alone; a lookup before that throws.
 */
import type { RpcClient } from '@/foundation/rpc';

export interface FlagDependencies {
  RPC: Pick<RpcClient, 'get' | 'post'>;
}

const dependencies: Partial<FlagDependencies> = {};

export function provideDependencies(given: Partial<FlagDependencies>): void {
  Object.assign(dependencies, given);
}

export function getDependency<Name extends keyof FlagDependencies>(name: Name): FlagDependencies[Name] {
  const dependency: FlagDependencies[Name] | undefined = dependencies[name];
  if (!dependency)
    throw new Error(`[@korvalo/flags]: dependency ${name} is not provided. Call flags.configure`);
  return dependency;
}
