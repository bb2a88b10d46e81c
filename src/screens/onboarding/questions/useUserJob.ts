/*
 * Sends a job, the user's own or, for a superadmin, somebody else's, and gives the wording of a
 * job. Both ways of sending share one wrapper, which keeps the loading state and turns a failure
 * into a log entry and an alert.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { formatAnswer } from 'shared/components/workspace';
import { Api } from 'shared/core/backend/api';
import { untilAnswered } from 'shared/core/backend/untilAnswered';
import { showError } from 'shared/core/modules/alert';
import { useIsAsked } from './useIsAsked';

export function useUserJob() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [loading, setLoading] = useState(false);
  const isAsked = useIsAsked();

  // Never rejects on a failed call, so callers may leave the promise alone. They can't tell from
  // it whether the job arrived.
  const send = async (call: () => Promise<unknown>): Promise<void> => {
    setLoading(true);
    try {
      await call();
    } catch (error) {
      console.error('userJob', error);
      // Without a word, the question would seem to take no answer.
      if (isAsked()) dispatch(showError({ title: t('errorTitle'), message: t('userJob.couldNotUpdate') }));
    }
    setLoading(false);
  };
  return {
    loading,
    // Only the user's own job goes through untilAnswered. The superadmin's call is done as soon as
    // the Api call itself settles.
    setUserJob: (job: string) => send(() => untilAnswered(() => Api.setUserJob(job))),
    /** For somebody else. */
    superadminSetUserJob: (userId: string, job: string) => send(() => Api.superadminSetUserJob(userId, job)),
    formatJob: (value: string) => formatAnswer(value, (job) => t(`userJob.jobs.${job}`)),
  };
}
