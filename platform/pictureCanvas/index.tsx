import { useCallback, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import type { Drawing, UsePictureCanvas } from './contract';
import { drawPictureScript } from './drawPictureScript';

export type * from './contract';

/** Answers the picture in Base64, or what went wrong behind an exclamation mark. */
const page = `<!DOCTYPE html><script>${drawPictureScript}
  const answer = (text) => window.ReactNativeWebView.postMessage(text);
  const save = (drawing) => drawPicture(drawing).then((picture) => {
    const reader = new FileReader();
    reader.onload = () => answer(reader.result.split(',')[1]);
    reader.onerror = () => answer('!' + reader.error);
    reader.readAsDataURL(picture);
  }).catch((error) => answer('!' + error));
</script>`;

type Job = { drawing: Drawing; resolve: (base64: string) => void; reject: (error: Error) => void };

function HiddenCanvas({ drawing, resolve, reject }: Job) {
  const view = useRef<WebView>(null);
  return (
    <WebView
      ref={view}
      source={{ html: page }}
      style={styles.hidden}
      onLoadEnd={() => view.current?.injectJavaScript(`save(${JSON.stringify(drawing)}); true`)}
      onMessage={({ nativeEvent: { data } }) =>
        data.startsWith('!') ? reject(new Error(data.slice(1))) : resolve(data)
      }
      onError={({ nativeEvent }) => reject(new Error(nativeEvent.description))}
      onRenderProcessGone={() => reject(new Error('The phone has ended the web view.'))}
    />
  );
}

/** A web view costs a phone much memory: it's there only while it draws. */
export const usePictureCanvas: UsePictureCanvas = () => {
  const [job, setJob] = useState<Job>();
  const drawJpeg = useCallback(async (drawing: Drawing) => {
    const drawn = new Promise<string>((resolve, reject) => setJob({ drawing, resolve, reject }));
    const base64 = await drawn.finally(() => setJob(undefined));
    return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  }, []);
  return { drawJpeg, element: job && <HiddenCanvas {...job} /> };
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 } });
