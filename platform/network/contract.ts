export type ReachabilityReport = {
  /** Absent while the platform has not found out yet. */
  isInternetReachable?: boolean;
  /** Of a cellular connection, as the platform names it: "2g", "4g"… */
  cellularGeneration?: string;
};

export interface Reachability {
  onReport(listener: (report: ReachabilityReport) => void): () => void;
  read(): Promise<ReachabilityReport>;
}
