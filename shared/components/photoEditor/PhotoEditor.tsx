import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { ImageSize } from 'shared/core/domain/attachment';
import { showError } from 'shared/core/modules/alert';
import { alphaHex, Color, Image } from 'shared/uiKit';
import {
  dismissNativeKeyboard,
  useAndroidBackHandler,
  useDismissal,
  useKeyboardState,
  useSafeAreaInsets,
} from 'shared/uiKit/hooks';
import {
  Footer,
  Header,
  LayoutContext,
  Overlay,
  PhotoEditorPortal,
  useLayoutContext,
  usePhotoEditorBackground,
} from './chrome';
import type { Engine, Point } from './engine';
import { Gestures } from './gestures';
import { CaptureContext, useCaptureContext } from './machinery';
import { AVAILABLE_PLUGINS, Pen } from './tools';
import { useKeptEngine } from './useKeptEngine';
import { usePhotoSaver } from './usePhotoSaver';
import { usePhotoSize } from './usePhotoSize';
import { Waiting } from './Waiting';

type CanvasProps = { engine: Engine; imageUri: string; photoSize: ImageSize };

/** The photo, what has been drawn on it, and the fingers that draw. */
function Canvas({ engine, imageUri, photoSize }: CanvasProps) {
  const captures = useCaptureContext();
  const { onLayout, size } = usePhotoEditorBackground(engine, photoSize);
  // A photo that has been edited before still has its old address, under which the device remembers its old look.
  const [address] = useState(() => `${imageUri}?photo-editor-${Date.now()}`);
  const touch = (name: 'onTouchStart' | 'onTouch' | 'onTouchEnd') => (event: Point) =>
    engine.callMethodOnTemporaryTool(name, event.x, event.y);
  const endTouch = touch('onTouchEnd');
  return (
    <>
      <View style={styles.canvas} onLayout={onLayout}>
        {size && (
          <Image source={address} contentFit="contain" fadeDuration={0} style={{ position: 'absolute', ...size }} />
        )}
        <CaptureContext value={captures}>{engine.render()}</CaptureContext>
      </View>
      <Gestures
        captureContext={captures}
        engine={engine}
        onStart={touch('onTouchStart')}
        onActive={touch('onTouch')}
        onEnd={(event, success) => success && endTouch(event)}
        onTapEnd={(_event, success) => success && engine.select(undefined)}
      />
    </>
  );
}

/** While the keyboard of the screen behind is on its way out, the photo has to wait for its room. */
function useRoom(): boolean {
  const [isKeyboardShown] = useKeyboardState();
  const [hasRoom, setHasRoom] = useState(false);
  useEffect(dismissNativeKeyboard, []);
  useEffect(() => {
    if (!isKeyboardShown) setHasRoom(true);
  }, [isKeyboardShown]);
  return hasRoom;
}

type PhotoEditorProps = {
  imageUri: string;
  /** Names the photo for good: the file may be a copy. */
  photo: string;
  onQuit(): void;
  onValidate(path: string): void;
  /** The portal host that the editor fills. */
  portalHostname?: string;
};

/** Lets somebody draw and write on a photo. */
export default function PhotoEditor({ imageUri, photo, onQuit, onValidate, portalHostname }: PhotoEditorProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { top, bottom } = useSafeAreaInsets();
  const { engine, forget } = useKeptEngine(photo);
  const layout = useLayoutContext();
  const hasRoom = useRoom();
  const { save, isSaving, element } = usePhotoSaver(engine, imageUri);
  const size = usePhotoSize(imageUri, (error) => {
    console.error('Cannot open a photo', error);
    dispatch(showError({ title: t('photoEditor.openError') }));
    onQuit();
  });

  // A link that leads elsewhere closes the editor. The back button doesn't: a drawing is too easily lost.
  useDismissal(true, onQuit);
  useAndroidBackHandler(() => true);

  async function validate(): Promise<void> {
    const path = size && (await save(size));
    if (!path) return;
    forget();
    onValidate(path);
  }
  const quit = () => {
    forget();
    onQuit();
  };
  if (!size || !hasRoom) return <Waiting backgroundColor="GREY_JET" />;
  return (
    <LayoutContext value={layout}>
      <View style={styles.editor}>
        <Canvas engine={engine} imageUri={imageUri} photoSize={size} />
        <PhotoEditorPortal />
        <Overlay engine={engine} portalHostname={portalHostname} />
      </View>
      <View style={[styles.bar, { top: 0, paddingTop: top }]}>
        <Header engine={engine} onQuit={quit} onValidate={() => void validate()} />
      </View>
      <View style={[styles.bar, { bottom: 0, paddingBottom: bottom }]}>
        <Footer
          selectedTool={engine.getSelectedToolName() ?? Pen.toolName}
          setSelectedTool={(name) => engine.selectTool(AVAILABLE_PLUGINS.find(({ toolName }) => toolName === name))}
        />
      </View>
      {isSaving && <Waiting />}
      {element}
    </LayoutContext>
  );
}

const styles = StyleSheet.create({
  editor: { flex: 1, overflow: 'hidden', backgroundColor: Color.GREY_JET },
  canvas: { ...StyleSheet.absoluteFill, overflow: 'hidden', backgroundColor: Color.GREY_JET },
  bar: { position: 'absolute', left: 0, right: 0, backgroundColor: alphaHex(Color.GREY_JET, 0.6) },
});
