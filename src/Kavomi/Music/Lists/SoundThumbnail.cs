using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The cover of a sound. Where there is none, what lies under it stays in view.</summary>
public sealed class SoundThumbnail : DownloadedThumbnail<IPlayableMusic>
{
    [Inject] private MusicDownloadHelper _musicDownloadHelper = null!;

    protected override Task<Texture?> Download(IPlayableMusic model, CancellationToken token) =>
        _musicDownloadHelper.DownloadCover(model, token);
}
