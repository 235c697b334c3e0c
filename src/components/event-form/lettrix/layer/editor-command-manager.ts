/*
 * Wraps the toolkit's commands when a manager is made, so that single, chained and dry-run calls
 * pass through one guard, which reports a failure to the editor.
 */
import { type AnyCommands, CommandManager, type CommandProps, type Editor } from '@tiptap/core';
import type { EditorState } from '@tiptap/pm/state';
import { mapValues } from 'es-toolkit';
import { LettrixError, LettrixErrorType } from './lettrix-error';

type ReportingEditor = Editor & { throwError: (error: LettrixError) => void };

/** A command that throws answers false: the rest of its chain still runs, and no screen falls with it. */
export class EditorCommandManager extends CommandManager {
  /**
   * Declared only: a real field would wipe what the base constructor has set.
   */
  declare editor: ReportingEditor;

  constructor(options: { editor: ReportingEditor; state?: EditorState }) {
    super(options);
    this.rawCommands = mapValues(
      this.rawCommands,
      (command) =>
        (...args: unknown[]) =>
        (props: CommandProps) =>
          this.executeCommand(command, args, props),
    );
  }

  executeCommand(command: AnyCommands[string], args: unknown[], props: CommandProps): boolean {
    try {
      // Changes made to the transaction before the throw stay in it.
      return command(...args)(props);
    } catch (cause) {
      this.editor.throwError(new LettrixError(LettrixErrorType.EXECUTE_COMMAND_ERROR, cause));
      return false;
    }
  }
}
