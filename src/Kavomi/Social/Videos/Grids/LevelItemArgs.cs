/*
 * Carries what a grid cell reads to draw a video or a draft, and the action that a tap runs. The
 * base class answers from the level, video and callback it was given, with extras such as the
 * score and the edit button switched off, and the sealed classes override those flags for their
 * kind of item. Items for drafts pass no video, so their thumbnail has neither clip nor picture
 * key and their likes stay hidden.
 */
using Models;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace Navigation.Args;

/// <summary>One item of a grid of videos or drafts: what it shows, and what a tap on it does.</summary>
public abstract class BaseLevelItemArgs(Level? level, Video? video, Action<BaseLevelItemArgs>? onClick)
    : VideoThumbnailModel(video?.ThumbnailUrl, video is null ? null : VideoStills.KeyOf(video))
{
    public Level? Level => level;

    public Video? Video => video;

    public long Likes => video?.KPI?.Likes ?? 0;

    /// <summary>
    /// Without a callback the item cannot be tapped, and OnInteracted does nothing.
    /// </summary>
    public bool IsInteractable => onClick is not null;

    public virtual bool ShowLikes => video is not null;

    public virtual bool ShowScore => false;

    /// <summary>The item stands for all drafts, and says how many there are.</summary>
    public virtual bool ShowDrafts => false;

    public virtual bool ShowCreationDate => false;

    public virtual bool ShowEditButton => false;

    public virtual bool ShowPreviewButton => false;

    public void OnInteracted() => onClick?.Invoke(this);
}

public sealed class LevelPreviewItemArgs(Video video, Action<BaseLevelItemArgs>? onClick, bool showScore = false, bool showLikes = true)
    : BaseLevelItemArgs(null, video, onClick)
{
    public override bool ShowScore => showScore;

    public override bool ShowLikes => showLikes;
}

public sealed class LevelDraftPreviewItemArgs(Level level, Action<BaseLevelItemArgs>? onClick) : BaseLevelItemArgs(level, null, onClick)
{
    public override bool ShowCreationDate => true;

    public override bool ShowEditButton => true;
}

public sealed class LevelDraftParentPreviewItemArgs(Level level, bool isDraft, Action<BaseLevelItemArgs>? onClick)
    : BaseLevelItemArgs(level, null, onClick)
{
    public override bool ShowDrafts => isDraft;
}
