/*
 * Draws the same title and drawer button above each developer screen that uses it. A screen may
 * add controls on the right; they get their `HeaderSide` here, so pass them bare. Without them no
 * empty side is drawn.
 */
import type { ReactNode } from 'react';
import { DefaultLayoutHeader, HeaderIconButton, HeaderSide } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';

/** Developers all read English: these screens have no translations. */
export function DeveloperHeader({ headerRight }: { headerRight?: ReactNode }) {
  const navigationService = useNavigationService();
  return (
    <DefaultLayoutHeader
      headerTitle="Technical status"
      headerLeft={
        <HeaderSide>
          <HeaderIconButton
            icon="menu-01"
            accessibilityLabel="Open menu"
            onPress={() => navigationService.openDrawer()}
          />
        </HeaderSide>
      }
      headerRight={headerRight && <HeaderSide>{headerRight}</HeaderSide>}
    />
  );
}
