import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { type SelectionSource, selectors } from 'shared/core/modules/message';
import { SlidePanel } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { AttachMessagePanel } from './AttachMessagePanel';
import { ChooseDirectoryPanel } from './ChooseDirectoryPanel';
import { ChooseModularFolderPanel } from './ChooseModularFolderPanel';

type Destination = { kind: 'schema' | 'directory'; id: string };

type AttachMessageSelectionFlowProps = {
  /** The room that the messages were chosen in. */
  roomId: string;
  /** Where they were chosen there. Pages that lie over one another each have a flow of their own. */
  selectionSource: SelectionSource;
  /** Ends the flow. What is chosen stays so. */
  onClose: () => void;
};

/** Files the chosen messages of a room into a record or a folder, once somebody has asked for it below them. */
export function AttachMessageSelectionFlow({ roomId, selectionSource, onClose }: AttachMessageSelectionFlowProps) {
  const { t } = useTranslation();
  const isInFlow = useSelector(selectors.selectIsInSelectionFlow({ roomId, selectionSource, selectionType: 'attach' }));
  // Known for as long as its panel slides away.
  const [destination, setDestination] = useState<Destination>();
  const [isChosen, markChosen, forget] = useBooleanState();
  useEffect(() => {
    if (!isInFlow) forget();
  }, [isInFlow, forget]);

  const choose = (kind: Destination['kind']) => (id: string) => {
    setDestination({ kind, id });
    markChosen();
  };
  const panel = { roomId, open: isInFlow && isChosen, onClose: forget };
  return (
    <>
      <SlidePanel name="AttachMessage" open={isInFlow} onClose={onClose} title={t('attachTo')}>
        <AttachMessagePanel roomId={roomId} onSchemaPress={choose('schema')} onDirectoryPress={choose('directory')} />
      </SlidePanel>
      {destination?.kind === 'schema' && <ChooseModularFolderPanel {...panel} schemaId={destination.id} />}
      {destination?.kind === 'directory' && (
        <ChooseDirectoryPanel {...panel} directoryId={destination.id} handleDirectoryPress={choose('directory')} />
      )}
    </>
  );
}
