/*
 * Runs the drive against a real temporary directory and judges it by what lies on the disk
 * afterwards. One test opens a second drive on the same directory, which can answer only from the
 * saved catalogue. The other compares the directory's listing before and after an upload that
 * fails.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { expect, it, onTestFinished } from 'vitest';
import { CloudDrive } from './cloud-drive';

const FOLDER = 'Календарь';

function openDrive() {
  // The drive sits one level below the temporary root, so a file that got out through "../" would
  // show up beside "drive" in the root's listing.
  const root = mkdtempSync(join(tmpdir(), 'cloud-'));
  onTestFinished(() => rmSync(root, { recursive: true }));
  const directory = join(root, 'drive');
  return { root, directory, drive: new CloudDrive(directory) };
}

it('keeps a file over a restart, and inside its folder whatever its name', async () => {
  const { root, directory, drive } = openDrive();
  const shareId = drive.share(
    await drive.addFile(FOLDER, '../outside.txt', Readable.from([Buffer.from('мир')])),
  );
  const restarted = new CloudDrive(directory);
  expect(readFileSync(restarted.getBlobPath(restarted.getShared(shareId)), 'utf8')).toBe('мир');
  expect(readdirSync(root)).toEqual(['drive']);
});

it('keeps nothing of an upload that broke off', async () => {
  const { directory, drive } = openDrive();
  const before = readdirSync(directory);
  async function* breakOff() {
    yield Buffer.from('half');
    await new Promise((resolve) => setTimeout(resolve, 20));
    throw new Error('gone');
  }
  await expect(drive.addFile(FOLDER, 'a.txt', breakOff())).rejects.toThrow('gone');
  expect(readdirSync(directory)).toEqual(before);
});
