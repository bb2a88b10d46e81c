import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { SchemaTemplateActions, SchemaTemplateSelectors } from 'shared/core/modules/schemaTemplate';

/** The checklist models of the current pool, kept live for as long as they show. Nothing while they're on their way. */
export function useRealtimeSchemaTemplates() {
  const dispatch = useDispatch();
  const poolId = useSelector(selectCurrentPoolId);
  useEffect(() => {
    if (!poolId) return;
    dispatch(SchemaTemplateActions.subscribe({ poolId }));
    return () => {
      dispatch(SchemaTemplateActions.unsubscribe({ poolId }));
    };
  }, [dispatch, poolId]);
  const templates = useSelector(SchemaTemplateSelectors.selectSchemaTemplates);
  const areLoaded = useSelector(SchemaTemplateSelectors.selectAreSchemaTemplatesLoaded);
  return areLoaded ? templates : undefined;
}
