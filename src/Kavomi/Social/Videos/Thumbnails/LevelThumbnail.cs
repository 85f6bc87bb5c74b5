using Models;
using Modules.VideoStreaming.Feed;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>The picture of a draft. Without one, the ground of its template shows.</summary>
public sealed class LevelThumbnail : DownloadedThumbnail<Level?>
{
    [Optional] private Resolution _thumbnailResolution = Resolution._512x512;

    [Inject] private VideoManager _videoManager = null!;

    public void DisplayNonLevelVideoThumbnail() => Initialize(null);

    protected override Task<Texture?> Download(Level? model, CancellationToken token) =>
        _videoManager.GetThumbnailForLevel(model!, _thumbnailResolution, token);
}
