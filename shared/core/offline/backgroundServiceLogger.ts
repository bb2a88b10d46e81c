/*
 * One logger for background runs, which writes only if the build switch is on.
 */
import { BACKGROUND_SERVICE_VERBOSE } from '../runtime/buildSwitches';
import { PersistentLogger } from '../runtime/persistentLogger';

export const backgroundServiceLogger =
  PersistentLogger.create('BackgroundService').setEnabled(BACKGROUND_SERVICE_VERBOSE);
