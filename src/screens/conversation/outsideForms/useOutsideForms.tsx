/*
 * Follows the forms that the room's pool has in two other apps, and gives each app that has some
 * an option and each a panel. An option only sets `openedApp`, which the panels read, so the
 * caller has to render them for it to do anything. Submitting builds the link for the chosen form
 * and passes it to `openFormsApp`.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { KizeoForm } from 'shared/core/domain/pool';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { selectCurrentUserId } from 'shared/core/modules/user';
import type { ActionSheetOptionRecord } from 'shared/uiKit';
import { FormSelectionPanel } from './FormSelectionPanel';
import { buildDaxiumLink, buildKizeoLink } from './formLinks';
import { openFormsApp } from './openFormsApp';
import { useConversationKizeoForms, useDaxiumLinkDetails } from './useLinkedForms';

type OutsideForms = {
  /** One for each app of which the room's pool has forms. */
  formOptions: readonly ActionSheetOptionRecord[];
  formPanels: ReactNode;
};

/**
 * Lets people fill out the forms that the pool has in other apps of the phone. These are told which room a form comes from:
 * it is brought back there.
 */
export function useOutsideForms(roomId: string, disabled: boolean): OutsideForms {
  const { t } = useTranslation();
  const poolId = useSelector(selectRoomPoolId(roomId));
  const userId = useSelector(selectCurrentUserId);
  // One state for both apps, so their panels can't be open at the same time.
  const [openedApp, setOpenedApp] = useState<'kizeo' | 'daxium'>();
  const close = () => setOpenedApp(undefined);
  // Until the first value arrives the list is empty, as if there were no forms, and the option is
  // absent.
  const kizeoForms = useConversationKizeoForms(poolId, disabled) ?? [];
  const daxiumForms = useDaxiumLinkDetails(poolId, disabled)?.forms ?? [];
  // Below the hooks, which must run on each render. It also narrows both ids to strings for the
  // functions that follow.
  if (!poolId || !userId) return { formOptions: [], formPanels: null };

  // The panel closes first, whether or not the app opens. If it doesn't, the offer to install it
  // appears with the panel already closing.
  const fillOutKizeoForm = ({ kizeoFormId }: KizeoForm) => {
    close();
    void openFormsApp('Kizeo Forms', buildKizeoLink(kizeoFormId, { roomId, userId }));
  };
  // Here the panel closes only once the app has opened. Otherwise it stays open with the choice
  // made, so the form can be submitted again.
  const fillOutDaxiumForm = async ({ id }: { id: string }) => {
    if (await openFormsApp('Daxium Air', buildDaxiumLink(id, { poolId, roomId, userId }))) close();
  };
  return {
    formOptions: [
      ...(kizeoForms.length > 0
        ? [{ label: t('fillForm'), icon: 'edit-02', onPress: () => setOpenedApp('kizeo') } as const]
        : []),
      ...(daxiumForms.length > 0
        ? [{ label: 'Daxium', icon: 'edit-02', onPress: () => setOpenedApp('daxium') } as const]
        : []),
    ],
    formPanels: (
      <>
        <FormSelectionPanel
          name="ConversationKizeoForms"
          open={openedApp === 'kizeo'}
          forms={kizeoForms}
          onSubmit={fillOutKizeoForm}
          onClose={close}
        />
        <FormSelectionPanel
          name="ConversationDaxiumForms"
          open={openedApp === 'daxium'}
          forms={daxiumForms}
          onSubmit={fillOutDaxiumForm}
          onClose={close}
        />
      </>
    ),
  };
}
