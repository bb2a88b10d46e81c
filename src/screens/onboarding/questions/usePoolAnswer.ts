/*
 * Holds what the questions about a workspace have in common: sending the answer, the loading
 * state, the error alert and the wording of an answer. One inner hook does the work, and the
 * exported hooks give it an Api call and a group of translations, then rename what comes back for
 * their own question.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { formatAnswer } from 'shared/components/workspace';
import { Api } from 'shared/core/backend/api';
import { untilAnswered } from 'shared/core/backend/untilAnswered';
import { showError } from 'shared/core/modules/alert';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { useIsAsked } from './useIsAsked';

type Question = {
  send: (poolId: string, answer: string) => Promise<unknown>;
  /** Of the translations that this question has. */
  texts: 'poolCompanySize' | 'poolCompanyIndustry' | 'poolAcquisitionSource';
};

/** Sends an answer about the current workspace. The next question comes once the workspace itself holds it. */
function usePoolAnswer({ send, texts }: Question) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  const [isLoading, setLoading] = useState(false);
  const isAsked = useIsAsked();
  const setAnswer = async (answer: string): Promise<void> => {
    setLoading(true);
    try {
      // Thrown inside the try, so a missing workspace ends like a failed call: logged, shown to
      // the user, and loading switched off.
      if (!poolId) throw new Error('Unable to resolve current poolId');
      await untilAnswered(() => send(poolId, answer));
    } catch (error) {
      console.error(texts, error);
      // The log gets every failure, the user only one that concerns the question still in front of
      // them.
      if (isAsked()) dispatch(showError({ title: t('errorTitle'), message: t(`${texts}.couldNotUpdate`) }));
    }
    // Reached after success and failure alike, since the catch doesn't throw again. Otherwise the
    // button would go on loading after an error.
    setLoading(false);
  };
  const format = (value: string) => formatAnswer(value, (answer) => t(`${texts}.choices.${answer}`));
  return { poolId, isLoading, setAnswer, format };
}

export function usePoolCompanySize() {
  const { setAnswer, format, ...state } = usePoolAnswer({ send: Api.setPoolCompanySize, texts: 'poolCompanySize' });
  return { ...state, setPoolCompanySize: setAnswer, formatCompanySize: format };
}

export function usePoolCompanyIndustry() {
  // Without `as const`, `texts` would widen to string and no longer fit the names that Question
  // allows.
  const question = { send: Api.setPoolCompanyIndustry, texts: 'poolCompanyIndustry' } as const;
  const { setAnswer, format, ...state } = usePoolAnswer(question);
  return { ...state, setPoolCompanyIndustry: setAnswer, formatCompanyIndustry: format };
}

export function usePoolAcquisitionSource() {
  const question = { send: Api.setPoolAcquisitionSource, texts: 'poolAcquisitionSource' } as const;
  const { isLoading, setAnswer, format } = usePoolAnswer(question);
  return { isLoading, setPoolAcquisitionSource: setAnswer, formatAcquisitionSource: format };
}
