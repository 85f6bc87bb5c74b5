/*
 * Shows the song line of a video that has music and, where a button is set, raises Clicked on a
 * tap and then runs MoveNext, which does nothing until a derived panel overrides it.
 */
using Extensions;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Names the music of a video. With a button it can be tapped.</summary>
public class VideoSongPanel : BaseContextPanel<Video>
{
    [Expected] private ScrollingTextManager _songName = null!;
    [Optional] private Button? _useButton;

    [Inject] private FeedLocalization _localization = null!;

    public event Action? Clicked;

    protected override bool IsReinitializable => true;

    public void StartScrolling() => _songName.StartScrolling();

    public void StopScrolling() => _songName.StopScrolling();

    /// <summary>What a tap leads to.</summary>
    protected virtual Task MoveNext() => Task.CompletedTask;

    protected override void OnInitialized()
    {
        var video = ContextData!;
        SceneObject.SetActive(video.HasMusic());
        _songName.Show(video.Songs is { Count: > 0 } ? new SongTextModel(video).Text : _localization.DefaultUserSoundName);
        _useButton?.OnClick += OnClicked;
    }

    protected override void BeforeCleanUp()
    {
        // Undoes the subscription made in OnInitialized; left in place, it would make a panel that
        // is initialized again answer one tap twice.
        _useButton?.OnClick -= OnClicked;
        _useButton?.ForgetWork();
    }

    private void OnClicked()
    {
        Clicked?.Invoke();
        // The button cannot be null here, since only its own click leads to this method.
        _useButton!.Run(MoveNext);
    }
}
