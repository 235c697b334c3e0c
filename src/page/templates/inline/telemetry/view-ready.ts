/*
 * Starts or marks the 'view-ready' timing on boot's user keeper, if present.
 */
import { boot } from '../boot-globals';

boot.userKeeper?.time('view-ready');
