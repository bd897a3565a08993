import { getImgUrl } from '@/common/links'

/** A picture out of a video, which the video service takes from its second second. */
export const stillOf = (video: string) => `${getImgUrl(video)}?x-oss-process=video/snapshot,t_2000,f_jpg`
