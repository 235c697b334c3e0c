import { defineConfig } from 'vitest/config';

const shared = { setupFiles: ['./tests/unit-setup.ts'], restoreMocks: true, testTimeout: 15_000 };

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    projects: [
      {
        extends: true,
        test: {
          ...shared,
          name: 'node',
          environment: 'node',
          include: ['{src,host,scripts}/**/*.test.ts'],
        },
      },
      {
        extends: true,
        test: { ...shared, name: 'dom', environment: 'jsdom', include: ['{src,host}/**/*.test.tsx'] },
      },
    ],
  },
});
