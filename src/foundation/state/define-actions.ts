import { createGlobalAction, type GlobalActionCreator } from './global-action';
import type { GlobalState, StateUpdater } from './global-state';

type Updater<S, Argument> = (state: Readonly<S>, argument: Argument) => ReturnType<StateUpdater<S>>;

/**
 * Gives what makes the actions of a state that only change it. With "pending" it changes within the call: what is typed, or
 * opened, must not wait for a turn.
 */
export const defineActionsOf =
  <S extends object>(state: GlobalState<S>) =>
  <Argument = void>(
    name: string,
    update: Updater<S, Argument>,
    phase: 'pending' | 'fulfilled' = 'fulfilled',
  ): GlobalActionCreator<Argument, Argument> => {
    const action = createGlobalAction(`${state.name}/${name}`, (argument: Argument) => argument);
    action[phase].subscribe(({ meta }) => state.set((current) => update(current, meta.arg)));
    return action;
  };
