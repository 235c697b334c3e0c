import { parseArgs } from 'node:util';
import { Failure } from './processes.mjs';

/** What was typed after a command's name. What the command does not know is told instead of being passed over. */
export function readArguments(args, options = {}, allowPositionals = false) {
  const known = Object.keys(options).map((name) => `--${name}`);
  const swallowed = known.find((option) => process.env[`npm_config_${option.slice(2)}`]);
  if (swallowed) throw new Failure(`npm keeps ${swallowed} to itself unless "--" stands before it`);
  try {
    return parseArgs({ args, options, allowPositionals });
  } catch (error) {
    const [reason] = error.message.split(/\. |\.?\n/);
    throw new Failure(
      `${reason}. ${known.length ? `It knows ${known.join(', ')}` : 'This command takes none'}`,
    );
  }
}
