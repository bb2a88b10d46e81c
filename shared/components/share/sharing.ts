import { sharing } from 'platform/sharing';
import { fileAllocator } from 'shared/core/files';
import { i18n } from 'shared/core/localisation';
import { showInfo } from 'shared/core/modules/alert';
import { getBasename } from 'shared/core/runtime/helpers';
import { getStore } from 'shared/core/runtime/store';

type SharedMessage = { message: string; url: string; title: string };

/** Opens the phone's share sheet. People who close it have changed their mind, and there is nothing else they could do. */
export async function shareMessage({ message, url, title }: SharedMessage): Promise<void> {
  // Android knows no address beside the text: one that is in there already would come twice.
  const content = { title, text: message, url: message.includes(url) ? undefined : url };
  try {
    const outcome = await sharing.share(content);
    if (outcome === 'copied') getStore().dispatch(showInfo({ title: i18n.t('copied') }));
  } catch (error) {
    console.error('Share ::', (error as Error).message);
  }
}

/** Opens the phone's share sheet with a copy of the file. */
export async function shareFile({ remoteOrLocalUrl }: { remoteOrLocalUrl: string }): Promise<void> {
  const path = await fileAllocator.temporaryIfNeeded(remoteOrLocalUrl);
  await sharing.share({ title: decodeURIComponent(getBasename(path)), paths: [path] });
}
