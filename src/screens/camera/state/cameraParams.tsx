import type { ComponentType } from 'react';
import type { InputPartition } from 'shared/core/domain/message';
import type { UploadQuality } from 'shared/core/files';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { createMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';
import { useRouteService } from 'src/navigation';

export type CameraParams = {
  /** Where the captures go. */
  context: MediaSenderContext;
  /** Photos only. */
  preventRecording?: boolean;
  /** What was typed and chosen in the media sender: the camera carries it back. */
  savedCaption?: readonly InputPartition[];
  uploadQuality?: UploadQuality;
  /** How the screen comes and goes: "default" from below, "fromPreview" from the left. */
  transition?: 'default' | 'disabled' | 'fromPreview';
};

type CameraParamsRecord = {
  readonly uploadContext: MediaSenderContext;
  readonly preventRecording: boolean | undefined;
  readonly savedCaption: readonly InputPartition[] | undefined;
  readonly uploadQuality: UploadQuality | undefined;
};

export const CameraParamsSignalContext = createMeshContext<CameraParamsRecord>();

/** Makes the route's parameters known to all that is below the component. */
export const withCameraParamsSignalContext = (Component: ComponentType): ComponentType =>
  function WithCameraParamsSignalContext() {
    const routeService = useRouteService<CameraParams>();
    const params = useMeshContextSetup<CameraParamsRecord>({
      // Every opener gives it.
      uploadContext: routeService.getParam('context') as MediaSenderContext,
      preventRecording: routeService.getParam('preventRecording'),
      savedCaption: routeService.getParam('savedCaption'),
      uploadQuality: routeService.getParam('uploadQuality'),
    });
    return (
      <CameraParamsSignalContext value={params}>
        <Component />
      </CameraParamsSignalContext>
    );
  };
