import type { ComponentProps, ReactNode } from 'react';
import { ActionCard } from 'shared/components/actionCard';
import { type IconName, SlidePanel } from 'shared/uiKit';

/** Which of a form's panels is open. One at a time is. */
export type OpenedPanel<Panel extends string> = {
  openedPanel?: Panel;
  setOpenedPanel: (panel?: Panel) => void;
};

type GroupButtonWithPanelProps<Panel extends string> = OpenedPanel<Panel> & {
  /** Under which monitoring knows the panel. */
  name: string;
  panelIdentifier: Panel;
  panelTitle?: string;
  buttonText: string;
  buttonIcon: IconName;
  buttonDescription: string;
  portalHostname?: string;
  disablePanelAnimation?: boolean;
  id?: string;
  backgroundColor?: ComponentProps<typeof ActionCard>['backgroundColor'];
  children: ReactNode;
};

/** A line of a form that says what was chosen, and opens the panel where it is. */
export function GroupButtonWithPanel<Panel extends string>({
  name,
  panelIdentifier,
  panelTitle,
  openedPanel,
  setOpenedPanel,
  buttonText,
  buttonIcon,
  buttonDescription,
  portalHostname,
  disablePanelAnimation,
  id,
  backgroundColor,
  children,
}: GroupButtonWithPanelProps<Panel>) {
  return (
    <>
      <ActionCard
        id={id}
        text={buttonText}
        iconName={buttonIcon}
        description={buttonDescription}
        backgroundColor={backgroundColor}
        showBracket
        action={() => setOpenedPanel(panelIdentifier)}
      />
      <SlidePanel
        name={name}
        title={panelTitle}
        portalHostname={portalHostname}
        disablePanelAnimation={disablePanelAnimation}
        open={openedPanel === panelIdentifier}
        onClose={() => setOpenedPanel(undefined)}
      >
        {children}
      </SlidePanel>
    </>
  );
}
