import type { Feature, Point } from 'geojson';
import type { ComponentType, ReactElement } from 'react';
import type { ImageAttachment, VideoAttachment } from 'shared/core/domain/attachment';
import type { GeolocatedItem, Geolocation } from 'shared/core/domain/geolocation';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import type { ModularFolder } from 'shared/core/domain/record';
import type { RoomCard } from 'shared/core/modules/roomCard';

/** A photo or film of a record, with its place among all of them, also those that no map shows. */
export type RecordMedia = (ImageAttachment | VideoAttachment) & { originalIndex: number };

type Locatable = ModularFolder | MiniMedia | RoomCard | RecordMedia;

export type GeolocatedElement<Ref extends Locatable = Locatable> = GeolocatedItem<Ref> & { geolocation: Geolocation };

/** Markers form clusters only with those of their own kind. */
export type ClusterAffiliation = 'room' | 'folder' | 'media';

export type MapMarker<Ref extends Locatable = Locatable> = {
  /** Its element's id. */
  key: string;
  element: GeolocatedElement<Ref>;
  /** Without it, the marker never joins a cluster. */
  clusterAffiliation?: ClusterAffiliation;
  /** A pin, or a photo's thumbnail. */
  renderType: 'small' | 'big';
  /** Places itself at the element's coordinates. */
  Marker: ReactElement;
};

/** A marker as the clustering library keeps it. */
export type MarkerPoint<Ref extends Locatable = Locatable> = Feature<Point, { marker: MapMarker<Ref> }>;

/** Several markers that would lie on each other. */
export type ClusterPoint = Feature<Point, { cluster: true; cluster_id: number; point_count: number }>;

export type ClusterRendererProps<Ref extends Locatable = Locatable> = {
  isHovered: boolean;
  markerCount: number;
  /** All of them, as many as `markerCount`. */
  markers: readonly MarkerPoint<Ref>[];
};

export type ClusterConfig<Ref extends Locatable = Locatable> = {
  /** The middle of its lower edge stands on the place. */
  ClusterRenderer: ComponentType<ClusterRendererProps<Ref>>;
  /** Gets all markers of the cluster, and whether zooming in can no longer part them. */
  onPress: (leaves: readonly MarkerPoint<Ref>[], isMaxZoom: boolean) => void;
};

export type ClustersConfig = {
  room?: ClusterConfig<RoomCard>;
  folder?: ClusterConfig<ModularFolder>;
  media?: ClusterConfig<MiniMedia>;
};

/** Which map it is, for those who look at how the app is used. */
export type MapTrackingInfo = {
  map_type: 'conversation' | 'conversation_list' | 'record';
  schema_id?: string;
  schema_name?: string;
};

/** What a map without markers tells how to locate. */
export type GeoDetail = 'rooms' | 'room' | 'modularFolder';
