using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>How the music page, which lies over an editor, tells that editor what it does.</summary>
public sealed class MusicSelectionPageModel
{
    public event Action? PageOpened;

    public event Action? PageCloseRequested;

    public event Action? PageClosed;

    /// <summary>With the activation cue in milliseconds.</summary>
    public event Action<IPlayableMusic, int>? SongApplied;

    public event Action? SkipRequested;

    public bool SkipAllowed { get; set; }

    public bool IsOpened { get; private set; }

    public void OnPageOpened()
    {
        IsOpened = true;
        PageOpened?.Invoke();
    }

    public void OnPageCloseRequested() => PageCloseRequested?.Invoke();

    public void OnPageClosed()
    {
        IsOpened = false;
        PageClosed?.Invoke();
    }

    public void OnSongApplied(IPlayableMusic song, int activationCue) => SongApplied?.Invoke(song, activationCue);

    public void OnSkipRequested() => SkipRequested?.Invoke();
}
