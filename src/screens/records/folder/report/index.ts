export { RoomReportSection } from './RoomReportSection';
