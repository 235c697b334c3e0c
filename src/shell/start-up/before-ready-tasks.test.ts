/*
 * Covers the queue of start-up tasks: the order in which tasks begin, the waiting for slow ones,
 * and what remains queued after success or failure. The queue lives in module scope, so each test
 * loads its own copy through loadQueue.
 */
import { expect, it, vi } from 'vitest';

async function loadQueue() {
  vi.resetModules();
  // Imported after the reset, so that the logger set up here is the one the queue module gets.
  const { AppLogger } = await import('@/telemetry/logger');
  AppLogger.setup({ isDebug: false });
  return import('./before-ready-tasks');
}

it('begins every task in order and waits for all', async () => {
  const { addBeforeReadyTask, runBeforeReadyTasks } = await loadQueue();
  const steps: string[] = [];
  addBeforeReadyTask({
    name: 'slow',
    fn: async () => {
      steps.push('slow begins');
      await new Promise((resolve) => setTimeout(resolve, 5));
      steps.push('slow ends');
    },
  });
  addBeforeReadyTask({ name: 'quick', fn: () => void steps.push('quick') });

  await runBeforeReadyTasks();
  // The slow task runs up to its first await before the quick one begins.
  expect(steps).toEqual(['slow begins', 'quick', 'slow ends']);

  // A successful run empties the queue, so a second one adds no steps.
  await runBeforeReadyTasks();
  expect(steps).toHaveLength(3);
});

it('fails with the task that threw, after beginning those behind it', async () => {
  const { addBeforeReadyTask, runBeforeReadyTasks } = await loadQueue();
  const next = vi.fn();
  addBeforeReadyTask({
    name: 'broken',
    // It throws synchronously, yet the async wrapper turns that into a rejection and the next task
    // still begins.
    fn: () => {
      throw new Error('no storage');
    },
  });
  addBeforeReadyTask({ name: 'next', fn: next });

  await expect(runBeforeReadyTasks()).rejects.toMatchObject({
    message: '[kind:UNKNOWN]. [runBeforeReadyTasks] task "broken" error\ncaused by: no storage',
    detail: { task: 'broken' },
  });
  expect(next).toHaveBeenCalledOnce();

  // The tasks of a failed run are still there.
  await expect(runBeforeReadyTasks()).rejects.toThrow('no storage');
});
