using Ravura.Models.VideoServer;

namespace UIManaging.Common;

/// <summary>What the line of a song says.</summary>
public sealed class SongTextModel(string songName)
{
    public SongTextModel(Video video) : this(string.Join(", ", (video.Songs ?? []).Select(song => $"{song.Artist} - {song.Title}"))) { }

    public string Text => songName;
}

/// <summary>The name of a song, in a line that moves along when it is too long.</summary>
public sealed class ScrollableSongNamePanel : BaseContextPanel<SongTextModel>
{
    [Expected] private ScrollingTextManager _scrollingTextManager = null!;

    protected override bool IsReinitializable => true;

    public void StartScrolling() => _scrollingTextManager.StartScrolling();

    public void StopScrolling() => _scrollingTextManager.StopScrolling();

    protected override void OnInitialized() => _scrollingTextManager.Show(ContextData!.Text);

    protected override void BeforeCleanUp()
    {
        if (_scrollingTextManager != null) _scrollingTextManager.Show("");
    }
}
