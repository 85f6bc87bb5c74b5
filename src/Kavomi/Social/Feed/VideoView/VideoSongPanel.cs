using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Names the music of a video.</summary>
public sealed class VideoSongPanel : BaseContextPanel<Video>
{
    [Expected] private ScrollingTextManager _songName = null!;

    [Inject] private FeedLocalization _localization = null!;

    protected override bool IsReinitializable => true;

    protected override void OnInitialized()
    {
        var songs = ContextData!.Songs ?? [];
        SceneObject.SetActive(songs.Count > 0 || ContextData.UserSounds is { Count: > 0 });
        _songName.Show(songs.Count > 0 ? new SongTextModel(ContextData).Text : _localization.DefaultUserSoundName);
    }
}
