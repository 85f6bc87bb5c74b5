using Engine;
using Engine.UI;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Names the music of a video.</summary>
public sealed class VideoSongPanel : BaseContextPanel<Video>
{
    [Expected] private Label _songName = null!;

    protected override bool IsReinitializable => true;

    protected override void OnInitialized()
    {
        var songs = ContextData!.Songs ?? [];
        SceneObject.SetActive(songs.Count > 0 || ContextData.UserSounds is { Count: > 0 });
        _songName.Text = string.Join(", ", songs.Select(song => $"{song.Artist} - {song.Title}"));
    }
}
