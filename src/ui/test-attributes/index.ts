export { createTestIdPrefixer, getTestDataProps, getTestIdProps, onlyInAutotest } from './test-attributes';
