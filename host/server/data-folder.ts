import { once } from 'node:events';
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { join } from 'node:path';
import { isRunning } from '../sql';
import { mainId } from './sessions';

const OWNER_FILE = 'owner.json';

interface Owner {
  pid: number;
  port: number;
}

function readOwner(folder: string): Owner | undefined {
  try {
    return JSON.parse(readFileSync(join(folder, OWNER_FILE), 'utf8'));
  } catch {
    return undefined;
  }
}

async function isListening(port: number): Promise<boolean> {
  const socket = connect(port, '127.0.0.1');
  try {
    await once(socket, 'connect');
    return true;
  } catch {
    return false;
  } finally {
    socket.destroy();
  }
}

/** The port of the running server that keeps its data in the folder. */
export async function findOwnerPort(folder: string): Promise<number | undefined> {
  const owner = readOwner(folder);
  if (!owner || owner.pid === process.pid) return undefined;
  // The system gives the number of an ended process to another one, which then hardly listens there, too.
  return isRunning(owner.pid) && (await isListening(owner.port)) ? owner.port : undefined;
}

/**
 * Makes the folder this process's own until it ends; false when it is another one's. The port must be open already:
 * by it others see that the owner lives.
 */
export async function takeDataFolder(folder: string, port: number): Promise<boolean> {
  if (await findOwnerPort(folder)) return false;
  const kept = join(folder, mainId);
  mkdirSync(kept, { recursive: true });
  writeFileSync(join(folder, OWNER_FILE), JSON.stringify({ pid: process.pid, port }));
  // Whoever has locked a database in here was killed, even if his number is in use again.
  for (const path of readdirSync(kept, { recursive: true, encoding: 'utf8' })) {
    if (path.endsWith('.sqlite.lock')) rmSync(join(kept, path), { recursive: true });
  }
  return true;
}
