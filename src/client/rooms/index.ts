export { createRoomRequests, roomsApi } from './rooms-api';
