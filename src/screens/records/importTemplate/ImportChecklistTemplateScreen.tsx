/*
 * Lets the user pick checklist templates and applies them to a room. The choice lives in local
 * state, which the shared picker shows and changes. Confirming goes through useEnsureOnline, then
 * reports the import, dispatches it and leaves the screen, in that order. Room and schema come
 * from the route.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { SelectChecklistTemplate } from 'shared/components/modular/templates';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import { selectFolderSchema } from 'shared/core/modules/schema';
import { applySchemaTemplates } from 'shared/core/modules/schemaTemplate';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, ScreenHeader, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';

/**
 * The room that receives the records, and the schema whose templates are offered.
 */
export type ImportChecklistTemplateParams = { roomId: string; schemaId: string };

function ImportChecklistTemplate() {
  const dispatch = useDispatch();
  const navigationService = useNavigationService();
  const routeService = useRouteService<ImportChecklistTemplateParams>();
  const roomId = routeService.getParam('roomId', '');
  const schemaId = routeService.getParam('schemaId', '');
  // May still be missing while the screen is shown, which is why the import checks it before it
  // reads the id and name.
  const schema = useSelector(selectFolderSchema(schemaId));
  const isShared = useSelector(selectRoomIsExternal(roomId));
  const { bottom } = useSafeAreaInsets();
  // Held here and not in the picker, because the confirmation needs the ids too. The picker only
  // gets the current list and hands back the next one.
  const [templateIds, setTemplateIds] = useState<readonly string[]>([]);

  /** Whoever imports doesn't wait for it: the records come to the list that they return to. */
  const importTemplate = useEnsureOnline(() => {
    // Only the tracking depends on the schema. Without it the event is left out, and the import
    // below still goes ahead with the template ids and the room.
    if (schema) {
      trackEvent({
        eventName: 'Create Object Record',
        room_id: roomId,
        schema_id: schema.id,
        is_shared: isShared,
        schema_name: schema.name,
        record_title: null,
        from: 'import',
      });
    }
    dispatch(applySchemaTemplates({ schemaTemplateIds: templateIds, roomId }));
    // Called right after the dispatch, with no look at its result, so a failure can't be shown by
    // this screen: it is already being left.
    navigationService.goBack();
  }, []);
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      <SelectChecklistTemplate
        schemaId={schemaId}
        forceSelection
        selected={templateIds}
        onChange={setTemplateIds}
        onConfirm={importTemplate}
      />
    </View>
  );
}

/** Fills a room's checklist from one of the pool's models for it. */
export const ImportChecklistTemplateScreen: ScreenRecord = {
  Component: ImportChecklistTemplate,
  NavigationOptions: { ...keepCovered, header: () => <ScreenHeader titleKey="selectChecklistTemplate" /> },
};

/**
 * The bottom inset is added where the view is drawn, since it depends on the device and can't be
 * part of a static style.
 */
const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
