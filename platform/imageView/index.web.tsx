import { type CSSProperties, type SyntheticEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { silenceEnds } from '../network/lostRequests';
import type { ImageViewProps } from './contract';

export type * from './contract';

/** A picture that comes this soon was at hand, and one that was at hand doesn't fade in. */
const atHandMs = 50;

const addressOf = (source: ImageViewProps['source']) => (typeof source === 'object' ? source.uri : undefined);

// Without pointer events a long press reaches the app: the browser would offer to save the picture.
const layer = { position: 'absolute', inset: 0, width: '100%', height: '100%', pointerEvents: 'none' } as const;

/** Only after a moment without an address does a browser end the request. Given it at once, it would go on waiting. */
const letGoMs = 200;

type Phase = 'loading' | 'fading' | 'alone';

function Layers({
  source,
  placeholder,
  contentFit = 'cover',
  placeholderContentFit = contentFit,
  fadeDuration = 150,
  alt = '',
  onLoad,
  onError,
}: ImageViewProps) {
  const picture = useRef<HTMLImageElement>(null);
  const [mountedAt] = useState(() => performance.now());
  const [phase, setPhase] = useState<Phase>('loading');

  // One that the page has shown before is there already: it must not be missing for even a frame.
  useLayoutEffect(() => {
    if (picture.current?.complete && picture.current.naturalWidth > 0) setPhase('alone');
  }, []);

  // A picture that is asked for in a silence never comes, and keeps its connection from all else.
  useEffect(() => {
    const image = picture.current;
    if (!image) return;
    const startedAt = performance.now();
    const forget = silenceEnds.add((askedAt) => {
      if (image.complete || startedAt > askedAt) return;
      const { src } = image;
      image.removeAttribute('src');
      setTimeout(() => {
        if (image.isConnected) image.src = src;
      }, letGoMs);
    });
    return () => {
      forget();
      // Nobody waits for it any more, but others for its connection.
      if (!image.complete) image.removeAttribute('src');
    };
  }, []);

  const address = addressOf(source);
  const placeholderAddress = addressOf(placeholder);

  async function show({ currentTarget }: SyntheticEvent<HTMLImageElement>) {
    onLoad?.({ source: address ?? '', width: currentTarget.naturalWidth, height: currentTarget.naturalHeight });
    // A large photo takes a while to unpack. Fading in before would show half a fade.
    await currentTarget.decode().catch(() => {});
    const isAtHand = fadeDuration === 0 || performance.now() - mountedAt < atHandMs;
    setPhase((before) => (before === 'alone' || isAtHand ? 'alone' : 'fading'));
  }

  const pictureStyle: CSSProperties = {
    ...layer,
    objectFit: contentFit,
    opacity: phase === 'loading' ? 0 : 1,
    transition: phase === 'fading' ? `opacity ${fadeDuration}ms ease-out` : undefined,
  };
  return (
    <>
      {placeholderAddress && phase !== 'alone' && (
        <img src={placeholderAddress} alt="" decoding="sync" style={{ ...layer, objectFit: placeholderContentFit }} />
      )}
      {address && (
        <img
          ref={picture}
          src={address}
          alt={alt}
          style={pictureStyle}
          onLoad={show}
          onError={() => onError?.()}
          onTransitionEnd={() => setPhase('alone')}
        />
      )}
    </>
  );
}

export const ImageView = ({ style, testID, ...props }: ImageViewProps) => (
  <View style={[{ overflow: 'hidden' }, style]} testID={testID}>
    <Layers key={addressOf(props.source)} {...props} />
  </View>
);
