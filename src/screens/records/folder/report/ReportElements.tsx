/*
 * Lets people narrow an export down to single records, one schema at a time. Each schema gets a
 * card with the number of chosen records and a panel with the list. The choice itself belongs to
 * the parent: a confirmed panel hands up the full map of ids by schema, which comes back as
 * `chosen` and updates the cards.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { DetailGroup } from 'shared/components/directory';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import type { FolderSchema } from 'shared/core/domain/schema/types';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { SlidePanel } from 'shared/uiKit';
import { FolderSelectionForSchema } from './FolderSelectionForSchema';
import type { ReportChoices } from './filters';

type ReportElementsProps = {
  roomId: string;
  /** Those of which the room has records. */
  schemas: readonly FolderSchema[];
  chosen: ReportChoices['chosen'];
  onChoose: (chosen: ReportChoices['chosen']) => void;
  portalHostname?: string;
};

/** A line for each kind of record, which opens a panel to choose some of them in. */
export function ReportElements({ roomId, schemas, chosen, onChoose, portalHostname }: ReportElementsProps) {
  const { t } = useTranslation();
  // One id stands for all panels, so at most one is open at a time, and undefined means that all
  // are closed.
  const [openedSchemaId, setOpenedSchemaId] = useState<string>();
  const close = () => setOpenedSchemaId(undefined);
  // The cards count records that are still in the store, not ids in `chosen`. With "crack" and
  // "leak" chosen and "leak" deleted since, the card says 1. A schema without records or without a
  // choice gives 0.
  const { folders } = useSelector(ModularFolderSelectors.selectModularFoldersBySchemaId(roomId));
  // Colleagues may delete what is chosen.
  const countChosen = (schemaId: string) =>
    folders[schemaId]?.filter(({ id }) => chosen[schemaId]?.includes(id)).length ?? 0;
  return (
    <>
      <DetailGroup>
        {schemas.map(({ id, name, icon }) => (
          <ActionCard
            key={id}
            text={name}
            iconName={ZSchemaUtils.getSchemaIconName(icon)}
            description={t('generateReportSelected', { count: countChosen(id) })}
            showBracket
            action={() => setOpenedSchemaId(id)}
          />
        ))}
      </DetailGroup>
      {schemas.map(({ id, name }) => (
        <SlidePanel
          key={id}
          name="FolderSelection"
          title={name}
          open={openedSchemaId === id}
          onClose={close}
          portalHostname={portalHostname}
          zIndex={1}
        >
          <FolderSelectionForSchema
            roomId={roomId}
            schemaId={id}
            defaultValues={chosen[id]}
            onSelect={(ids) => {
              // Replaces the ids of this schema and keeps those of the others, so choosing logs
              // doesn't drop the defects chosen before.
              onChoose({ ...chosen, [id]: ids });
              close();
            }}
          />
        </SlidePanel>
      ))}
    </>
  );
}
