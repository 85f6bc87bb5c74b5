/*
 * Counts either songs or user sounds as a video's music.
 */
using Ravura.Models.VideoServer;

namespace Extensions;

public static class VideoExtensions
{
    public static bool HasMusic(this Video video) => !video.Songs.IsNullOrEmpty() || !video.UserSounds.IsNullOrEmpty();
}
