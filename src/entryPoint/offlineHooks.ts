import { replaceLogger, replaceTracking } from 'shared/core/offline';
import { trackEvent } from 'shared/core/runtime/analytics';
import { PersistentLogger } from 'shared/core/runtime/persistentLogger';

// Before any offline feature is declared: loggers made earlier would stay silent.
replaceLogger(PersistentLogger.create('OfflineFeature').setEnabled(true));
replaceTracking((properties) => trackEvent({ eventName: 'OfflineFeature', ...properties }));
