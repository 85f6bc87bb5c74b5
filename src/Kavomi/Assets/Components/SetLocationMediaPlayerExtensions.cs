using Engine.Files;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Extensions;

public static class SetLocationMediaPlayerExtensions
{
    /// <summary>What a video wall shows until the user has chosen something.</summary>
    public static void PlayDefaultVideo(this UserPhotoVideoPlayer player) =>
        player.PlayVideo(ContentFolder.StreamingAssets + "/Video/white_noise.mp4", 0);
}
