using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;

namespace UIManaging.Pages.Feed.Core;

/// <summary>A video as one feed shows it.</summary>
public sealed class FeedVideoModel(Video video, BaseFeedArgs args)
{
    public Video Video => video;

    public string Url => video.RedirectUrl;

    /// <summary>False after its stream could not be opened.</summary>
    public bool IsVideoAvailable { get; set; } = true;

    public bool IsPostedDateAndViewsAmountActive { get; } = args.ShowViews;

    public bool ShowActionsBar => args.ShowActionsBar;

    public bool ShowVideoDescription => args.ShowVideoDescription;

    /// <summary>The user is choosing a video to remix.</summary>
    public bool CanUseForRemix => args.CanUseVideosAsTemplate;

    /// <summary>False where all videos share a template, or the user came for something else.</summary>
    public bool ShowBasedOnTemplateButton => args.ShouldShowUseBasedOnTemplateButton();

    public bool ShowChallengeButtonInDescription => args.VideoListType != VideoListType.Task;

    /// <summary>A video can stem from several templates; in the list of one it counts for that.</summary>
    public long? TemplateId => args.TemplateId ?? video.MainTemplate?.Id;

    public HashtagInfo? OpenedWithHashtag => args.HashtagInfo;

    /// <summary>0 for none.</summary>
    public long OpenedWithTask => args.TaskId;

    public IPlayableMusic? OpenedWithSound => args.Sound;

    public Engine.UI.ScaleMode ScaleMode => args.ScaleMode;

    /// <summary>Lets the player read the stream. A new address has new cookies.</summary>
    public KeyValuePair<string, string> HttpHeader =>
        new("Cookie", string.Concat((video.SignedCookies ?? []).Select(cookie => $"{cookie.Key}={cookie.Value}; ")));
}
