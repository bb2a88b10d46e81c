export type NotificationUpdate = {
  taskDesc?: string;
  progressBar?: { value: number; max: number };
  /** The link that a tap on the notification opens. */
  linkingURI?: string;
};

export type ForegroundServiceOptions = NotificationUpdate & {
  taskName: string;
  taskTitle: string;
  taskDesc: string;
  taskIcon: { name: string; type: string };
  color: string;
};

/** Work that goes on while the app is not on the screen, told by a notification. There is one at a time. */
export interface ForegroundService {
  /** Resolves once the task has begun. Rejects when the device does not allow it at this moment. */
  start(task: () => Promise<void>, options: ForegroundServiceOptions): Promise<void>;
  /** Takes the notification away. The task has to end by itself. */
  stop(): Promise<void>;
  /** From the start until `stop`, whether or not the task has ended. */
  isRunning(): boolean;
  updateNotification(update: NotificationUpdate): Promise<void>;
}
