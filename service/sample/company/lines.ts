import type { Scene } from '../../images/drawScene';
import type { StaffId } from './staff';

/** One message of a script. "@tom" in its words mentions Tom, "@everyone" everyone. */
export type Line = {
  by: StaffId;
  text?: string;
  sends?:
    | { photo: Scene; look: number }
    | { plan: number }
    | 'film'
    | 'voice'
    | { place: readonly [string, number, number] };
  /** So many lines before this one stands the message that it answers. */
  answers?: number;
  reactions?: Partial<Record<StaffId, string>>;
  /** The room that the message was forwarded from. */
  forwardedFrom?: string;
  isDeleted?: true;
};

/** Messages that follow each other within minutes. */
export type Exchange = readonly Line[];

type More = Omit<Line, 'by' | 'text' | 'sends'>;

export const say = (by: StaffId, text: string, more?: More): Line => ({ by, text, ...more });

export const photo = (by: StaffId, scene: Scene, look: number, text?: string, more?: More): Line => ({
  by,
  text,
  sends: { photo: scene, look },
  ...more,
});

export const send = (by: StaffId, sends: Line['sends'], text?: string, more?: More): Line => ({
  by,
  text,
  sends,
  ...more,
});
