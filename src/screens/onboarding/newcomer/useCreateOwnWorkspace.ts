import { socialAppEvents } from 'platform/socialAppEvents';
import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { useAskWorkspaceNameAgain } from 'shared/components/workspace';
import { languageDetector } from 'shared/core/localisation/languageDetector';
import { type AvailableLanguage, getFallbackLanguage } from 'shared/core/localisation/languages';
import { useApi, useApiError } from 'shared/core/modules/apiCalls';
import { selectUtmParams } from 'shared/core/modules/app';
import { appsFlyer, googleTagManager } from 'shared/core/modules/attribution';
import { createWorkspace } from 'shared/core/modules/pool';
import { UserActions, UserStateActions } from 'shared/core/modules/user';
import { firebaseAnalytics, trackEvent } from 'shared/core/runtime/analytics';
import { getEnvironment } from 'shared/core/runtime/environment';

/** Of the languages that the app speaks, the one that is closest to the phone's. */
export function useDeviceLanguage(): AvailableLanguage {
  const [language] = useState(() => getFallbackLanguage([languageDetector.detect()].flat()[0]));
  return language;
}

/** Tells all who want to know where new workspaces come from. None of them can hold up the person. */
function reportCreation(poolId: string, poolName: string): void {
  const { CONVERSION_WORKSPACE_CREATED: conversionId } = getEnvironment().GOOGLE.ANALYTICS;
  if (conversionId) {
    googleTagManager.event('conversion', { send_to: conversionId, transaction_id: poolId }).catch(console.error);
  }
  socialAppEvents.logEvent('Create Workspace');
  firebaseAnalytics.logEvent('Create_Workspace_In_App').catch(console.error);
  appsFlyer.logEvent('Create_Workspace', { poolId, poolName }).catch(console.error);
}

/** Gives the function that creates the workspace, and how far that is. */
export function useCreateOwnWorkspace(name: string, language: string, timeZone: string) {
  const dispatch = useDispatch();
  const utmParams = useSelector(selectUtmParams);
  const askNameAgain = useAskWorkspaceNameAgain();
  const [submit, { loading, result: poolId, error }] = useApi(async () => {
    // Before the workspace can arrive: the app would open on it, without a question.
    dispatch(UserStateActions.updateCurrentUserOnboardingState({ shouldShowPoolOnboarding: true }));
    trackEvent({ eventName: 'Create Workspace', from: 'mobile', pool_name: name, timeZone, ...utmParams });
    const createdId = await createWorkspace(name, language, timeZone).catch((failure) => {
      // Somebody may have taken the name since the field said that it's free.
      askNameAgain(name);
      throw failure;
    });
    reportCreation(createdId, name);
    dispatch(UserActions.workspaceCreated());
    return createdId;
  });
  useApiError(error);
  return [submit, { loading, poolId }] as const;
}
