/*
 * Asks for a workspace name, creates the workspace and switches to it. The name field reports
 * through setIsSubmitDisabled whether its name can be submitted, and the hook reports the progress
 * and the new id. When the id arrives, an effect dispatches the switch.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { AuthScreenContent, AuthScreenTitle } from 'shared/components/auth';
import { WorkspaceNameInput } from 'shared/components/workspace';
import { PoolActions, PoolRoleType } from 'shared/core/modules/pool';
import { getDeviceTimeZone } from 'shared/core/runtime/device';
import { Button } from 'shared/uiKit';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { useCreateOwnWorkspace, useDeviceLanguage } from './useCreateOwnWorkspace';

export function CreateWorkspace() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [name, setName] = useState('');
  const [isSubmitDisabled, setIsSubmitDisabled] = useState(false);
  // The hook gets the name anew with each render, so create takes no arguments.
  const [create, { loading, poolId }] = useCreateOwnWorkspace(name, useDeviceLanguage(), getDeviceTimeZone());
  // The workspace takes a moment to arrive. Another press would ask for a second one.
  const isBusy = loading || poolId !== undefined;

  useEffect(() => {
    // AT_LEAST_STANDARD goes along because only the id is known at this point.
    if (poolId) dispatch(PoolActions.switchPool({ poolId, roleType: PoolRoleType.AT_LEAST_STANDARD }));
  }, [poolId, dispatch]);

  const submit = () => {
    // The name field calls submit as well, without passing through the button, so the button's
    // conditions are repeated here.
    if (!isSubmitDisabled && !isBusy) void create();
  };
  return (
    <AuthScreenContent
      footer={
        <Button text={t('newWorkspace.createButton')} disabled={isSubmitDisabled} loading={isBusy} onPress={submit} />
      }
    >
      <AuthScreenTitle>{t('newWorkspace.title')}</AuthScreenTitle>
      <WorkspaceNameInput name={name} setName={setName} submit={submit} setIsSubmitDisabled={setIsSubmitDisabled} />
    </AuthScreenContent>
  );
}

export const CreateWorkspaceScreen = createAuthScreen(CreateWorkspace);
