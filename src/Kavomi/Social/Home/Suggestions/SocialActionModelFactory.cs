/*
 * Turns one suggestion from the server into a card model with its texts, its picture and the
 * action behind its button. Create picks a builder by action type, and the types about a person go
 * through CreateForProfile, which fetches the profile once and hands it on. A null from a builder
 * means that there is no card, and Create passes it to its caller. The ids and the two callbacks
 * are filled in by Create alone, so a model is complete only when Create returns it.
 */
using System.Globalization;
using Common.Hyperlinks;
using Common.RavuraAdapter;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.Template;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.SocialActions;

/// <summary>Makes a card of what the server suggests. One whose user, task or template cannot be had is left out.</summary>
public sealed class SocialActionModelFactory(
    IRavura ravura, SnackBarHelper snackBarHelper, PageManager pageManager, IScenarioManager scenarioManager, ILevelService levelService,
    CharacterManager characterManager, LocalUserDataHolder localUserData, PopupManager popupManager, VideoManager videoManager,
    IUniverseManager universeManager, IMetadataProvider metadataProvider, LoadingOverlayLocalization loadingTexts,
    FollowersManager followersManager)
{
    private const string PEOPLE_BACKGROUND = "pink";
    private const string CREATION_BACKGROUND = "sky";

    public async Task<SocialActionCardModel?> Create(
        SocialActionFullInfo info, Action<Guid, long> onDeleteCardRequested, Action<Guid, long> onActionCompleted, CancellationToken token)
    {
        // The range arm relies on the numeric order of the enum: the types that CreateForProfile
        // handles must lie between MutualVideo and FollowBack. A type inside the range that has no
        // arm there costs a profile request and still gives null.
        var card = await (info.ActionType switch
        {
            SocialActionType.StyleBattle => CreateStyleBattle(info, token),
            SocialActionType.TrendingTemplate => CreateTrendingTemplate(info, token),
            >= SocialActionType.MutualVideo and <= SocialActionType.FollowBack => CreateForProfile(info, token),
            _ => Task.FromResult<SocialActionCardModel?>(null),
        });
        // ReportDone reads the ids and the callback only when it is called, so they can be set
        // after the builder has finished.
        if (card is null) return null;

        (card.RecommendationId, card.ActionId) = (info.RecommendationId, info.ActionId);
        (card.DeleteAction, card.ActionCompleted) = (onDeleteCardRequested, onActionCompleted);
        return card;
    }

    private async Task<SocialActionCardModel?> CreateForProfile(SocialActionFullInfo info, CancellationToken token)
    {
        // The group is checked first, so a suggestion without one costs no request.
        if (info.TargetGroup is null || await GetProfile(info.TargetGroup.Id, token) is not { } profile) return null;

        var user = MentionOf(profile);
        // Both video types need a TargetVideo; without one their guard fails and they fall through
        // to the last arm, which gives null.
        return info.ActionType switch
        {
            SocialActionType.FollowBack => CreateFollow(
                profile, Terms.Current.Get("SUGGESTION_YOUR_FOLLOWER"), Say("SUGGESTION_FOLLOW_BACK_FORMAT", user),
                Terms.Current.Get("SUGGESTION_FOLLOW_BACK")),
            SocialActionType.LikelyFriend => CreateFollow(
                profile, FollowersOf(profile), Say("SUGGESTION_FRIENDS_FOLLOW_FORMAT", user), Terms.Current.Get("SUGGESTION_FOLLOW")),
            SocialActionType.PopularAccount => CreateFollow(
                profile, FollowersOf(profile), Say("SUGGESTION_POPULAR_FORMAT", user), Terms.Current.Get("SUGGESTION_FOLLOW")),
            SocialActionType.LikeVideo when info.TargetVideo is not null => CreateLikeVideo(info, profile),
            SocialActionType.MutualVideo when info.TargetVideo is not null => CreateMutualVideo(info, profile),
            _ => null,
        };
    }

    /// <summary>
    /// Serves the three follow suggestions, which differ only in their texts. The card stays faded
    /// out after the tap until onFollowed reports it done or onFailed brings it back.
    /// </summary>
    private SocialActionCardModel CreateFollow(Profile profile, string description, string message, string label)
    {
        // Declared before the initializer because the action's callbacks capture it. It is null
        // until the initializer has finished, so neither callback may run while the action is
        // being constructed.
        SocialActionCardModel card = null!;
        return card = new SocialActionCardModel
        {
            Background = PEOPLE_BACKGROUND,
            Header = MentionOf(profile),
            ThumbnailProfile = profile,
            HeaderButtonClick = () => OpenProfile(profile),
            Description = description,
            Message = message,
            PerformActionLabel = label,
            PerformActionIcon = "user-plus-fill",
            MarkInstantlyAsDone = false,
            SocialAction = new FollowUserAction(
                followersManager, snackBarHelper, profile.MainGroupId, profile.NickName, () => OpenProfile(profile),
                onFollowed: () => card.ReportDone(), onFailed: () => card.ComeBack()),
        };
    }

    /// <summary>
    /// MarkInstantlyAsDone keeps its default of true, so the tap itself completes this suggestion.
    /// TargetVideo is read without a check because CreateForProfile calls this only when there is
    /// one.
    /// </summary>
    private SocialActionCardModel CreateLikeVideo(SocialActionFullInfo info, Profile profile) => new()
    {
        Background = PEOPLE_BACKGROUND,
        Header = MentionOf(profile),
        ThumbnailProfile = profile,
        HeaderButtonClick = () => OpenProfile(profile),
        Description = FollowersOf(profile),
        Message = Say("SUGGESTION_LIKE_VIDEO_FORMAT", MentionOf(profile)),
        PerformActionLabel = Terms.Current.Get("SUGGESTION_WATCH"),
        PerformActionIcon = "play-fill",
        SocialAction = new LikeVideoAction(pageManager, videoManager, profile.MainGroupId, info.TargetVideo.Id),
    };

    private SocialActionCardModel? CreateMutualVideo(SocialActionFullInfo info, Profile profile)
    {
        // The user and the friend both need a main character. A user profile that is not loaded
        // also means no card.
        if (localUserData.UserProfile?.MainCharacter is not { } own || profile.MainCharacter is null) return null;

        // The action is given the two ids rather than a callback to the card, and the card comes
        // back as soon as Execute returns.
        return new SocialActionCardModel
        {
            Background = CREATION_BACKGROUND,
            Header = MentionOf(profile),
            ThumbnailProfile = profile,
            HeaderButtonClick = () => OpenProfile(profile),
            Description = Terms.Current.Get("SUGGESTION_YOUR_FRIEND"),
            Message = Say("SUGGESTION_MUTUAL_FORMAT", MentionOf(profile)),
            PerformActionLabel = Terms.Current.Get("SUGGESTION_GENERATE"),
            PerformActionIcon = "video-camera-fill",
            MarkInstantlyAsDone = false,
            ComesBackAtOnce = true,
            SocialAction = new MutualVideoAction(
                info.RecommendationId, info.ActionId, info.TargetVideo.Id, own, profile, ravura, scenarioManager, levelService,
                characterManager, popupManager, snackBarHelper, loadingTexts),
        };
    }

    private async Task<SocialActionCardModel?> CreateStyleBattle(SocialActionFullInfo info, CancellationToken token)
    {
        // Reason holds the friend's group id as text. It is read as a double in the invariant
        // culture, so "42" and "42.0" both give 42. Other text, or a missing task id, ends here
        // before any request is made.
        if (!double.TryParse(info.Reason, CultureInfo.InvariantCulture, out var friendId) || info.TargetTaskId is not { } taskId)
            return null;
        // The requests run one after the other, so the task is not asked for when the friend
        // cannot be had.
        if (await GetProfile((long)friendId, token) is not { } friend) return null;
        if ((await ravura.GetTaskFullInfoAsync(taskId, token)).ModelOrNull("A suggested challenge is missing: ") is not { } task)
            return null;

        // The header button opens the task here, although the header names the friend.
        return new SocialActionCardModel
        {
            Background = CREATION_BACKGROUND,
            Header = MentionOf(friend),
            ThumbnailProfile = friend,
            HeaderButtonClick = () => pageManager.MoveNext(new TaskDetailsPageArgs(task)),
            Description = FollowersOf(friend),
            Message = Say("SUGGESTION_CHALLENGE_FORMAT", MentionOf(friend), RichTextTags.Escape(task.Name.Localized())),
            PerformActionLabel = Terms.Current.Get("SUGGESTION_JOIN"),
            PerformActionIcon = "trophy-fill",
            MarkInstantlyAsDone = false,
            ComesBackAtOnce = true,
            SocialAction = new StyleBattleAction(task, scenarioManager, pageManager, videoManager, universeManager),
        };
    }

    private async Task<SocialActionCardModel?> CreateTrendingTemplate(SocialActionFullInfo info, CancellationToken token)
    {
        if (info.TargetTemplateId is not { } id) return null;
        if ((await ravura.GetEventTemplate(id, token)).ModelOrNull("A suggested template is missing: ") is not { } template) return null;

        // Header and message are rich texts, so the title is escaped once for both; otherwise
        // angle brackets in it could be read as tags.
        var title = RichTextTags.Escape(template.Title);
        // ThumbnailProfile stays null, which makes SocialActionCard show its template thumbnail
        // instead of a portrait.
        return new SocialActionCardModel
        {
            Background = CREATION_BACKGROUND,
            Header = title,
            HeaderButtonClick = () => pageManager.MoveNext(VideosBasedOnTemplatePageArgs.For(template)),
            Description = Terms.Current.Get("SUGGESTION_TEMPLATE"),
            Message = Say("SUGGESTION_TEMPLATE_FORMAT", (long)template.UsageCount, title),
            PerformActionLabel = Terms.Current.Get("SUGGESTION_GO_TO_TEMPLATE"),
            PerformActionIcon = "magic-wand-fill",
            MarkInstantlyAsDone = false,
            ComesBackAtOnce = true,
            SocialAction = new TrendingTemplateAction(
                info.RecommendationId, info.ActionId, template, scenarioManager, popupManager, loadingTexts, metadataProvider),
        };
    }

    private async Task<Profile?> GetProfile(long groupId, CancellationToken token)
    {
        var result = await ravura.GetProfile(groupId, token);
        return result.IsSuccess ? result.Profile : null;
    }

    private void OpenProfile(Profile profile) => pageManager.MoveNext(new UserProfileArgs(profile.MainGroupId, profile.NickName));

    private static string Say(string term, params object[] values) => string.Format(Terms.Current.Get(term), values);

    /// <summary>
    /// A long as second argument selects this overload, since it matches better than object. The
    /// count picks the plural form and also fills {0}, so the other values start at {1}: count 3
    /// with a title gives {0} = 3 and {1} = the title.
    /// </summary>
    private static string Say(string term, long count, params object[] values) =>
        string.Format(Terms.Current.GetCounted(term, count), [count, .. values]);

    /// <summary>
    /// A profile without KPI is shown with 0 followers rather than losing its card.
    /// </summary>
    private static string FollowersOf(Profile profile) => Say("SUGGESTION_FOLLOWERS_FORMAT", (long)(profile.KPI?.FollowersCount ?? 0));

    /// <summary>
    /// Builds the link from which SocialActionCard.OpenMentioned reads the group id back. The
    /// nickname is escaped so that brackets in it cannot break the markup.
    /// </summary>
    private static string MentionOf(Profile profile) => string.Format(
        HyperlinkParser.MENTION_LINK_FORMAT, profile.MainGroupId, RichTextTags.Escape(profile.NickName),
        HyperlinkParser.MENTION_STYLE_DEFAULT);
}
