import { File, Paths } from 'expo-file-system';
import { useCallback, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { takeOverExif } from '../images/exif';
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

/** The page lies among the photos as a file of its own: no other may read them. */
function writePage(): string {
  const file = new File(Paths.cache, 'pictureCanvas.html');
  file.write(page);
  return file.uri;
}

function decode(base64: string): Uint8Array {
  const characters = atob(base64);
  const bytes = new Uint8Array(characters.length);
  // A photo has millions of them, and anything that calls back for each takes seconds.
  for (let index = 0; index < bytes.length; index += 1) bytes[index] = characters.charCodeAt(index);
  return bytes;
}

type Job = { uri: string; drawing: Drawing; resolve: (base64: string) => void; reject: (error: Error) => void };

function HiddenCanvas({ uri, drawing, resolve, reject }: Job) {
  const view = useRef<WebView>(null);
  return (
    <WebView
      ref={view}
      source={{ uri }}
      originWhitelist={['file://*']}
      allowFileAccess
      allowFileAccessFromFileURLs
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
    const uri = writePage();
    const drawn = new Promise<string>((resolve, reject) => setJob({ uri, drawing, resolve, reject }));
    const picture = decode(await drawn.finally(() => setJob(undefined)));
    return 'photo' in drawing ? takeOverExif(await new File(drawing.photo).bytes(), picture) : picture;
  }, []);
  return { drawJpeg, element: job && <HiddenCanvas {...job} /> };
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 } });
