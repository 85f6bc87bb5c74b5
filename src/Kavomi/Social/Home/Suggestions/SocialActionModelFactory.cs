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
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.Template;
using Ravura.Results;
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
        var card = await (info.ActionType switch
        {
            SocialActionType.StyleBattle => CreateStyleBattle(info, token),
            SocialActionType.TrendingTemplate => CreateTrendingTemplate(info, token),
            >= SocialActionType.MutualVideo and <= SocialActionType.FollowBack => CreateForProfile(info, token),
            _ => Task.FromResult<SocialActionCardModel?>(null),
        });
        if (card is null) return null;

        (card.RecommendationId, card.ActionId) = (info.RecommendationId, info.ActionId);
        (card.DeleteAction, card.ActionCompleted) = (onDeleteCardRequested, onActionCompleted);
        return card;
    }

    private async Task<SocialActionCardModel?> CreateForProfile(SocialActionFullInfo info, CancellationToken token)
    {
        if (info.TargetGroup is null || await GetProfile(info.TargetGroup.Id, token) is not { } profile) return null;

        var user = MentionOf(profile);
        return info.ActionType switch
        {
            SocialActionType.FollowBack => CreateFollow(
                profile, "Your follower", $"{user} started to follow you, follow back to become friends!", "Follow back"),
            SocialActionType.LikelyFriend => CreateFollow(
                profile, FollowersOf(profile), $"{user} is followed by your friends, start following you too.", "Follow"),
            SocialActionType.PopularAccount => CreateFollow(
                profile, FollowersOf(profile), $"{user} is blowing up, start to follow to not miss out on the action!", "Follow"),
            SocialActionType.LikeVideo when info.TargetVideo is not null => CreateLikeVideo(info, profile),
            SocialActionType.MutualVideo when info.TargetVideo is not null => CreateMutualVideo(info, profile),
            _ => null,
        };
    }

    private SocialActionCardModel CreateFollow(Profile profile, string description, string message, string label) => new()
    {
        Background = PEOPLE_BACKGROUND,
        Header = MentionOf(profile),
        ThumbnailProfile = profile,
        HeaderButtonClick = () => OpenProfile(profile),
        Description = description,
        Message = message,
        PerformActionLabel = label,
        PerformActionIcon = "user-plus-fill",
        SocialAction = new FollowUserAction(
            followersManager, snackBarHelper, profile.MainGroupId, profile.NickName, () => OpenProfile(profile)),
    };

    private SocialActionCardModel CreateLikeVideo(SocialActionFullInfo info, Profile profile) => new()
    {
        Background = PEOPLE_BACKGROUND,
        Header = MentionOf(profile),
        ThumbnailProfile = profile,
        HeaderButtonClick = () => OpenProfile(profile),
        Description = FollowersOf(profile),
        Message = $"Your friend {MentionOf(profile)} just posted a video, check it out and like it!",
        PerformActionLabel = "Watch video",
        PerformActionIcon = "play-fill",
        SocialAction = new LikeVideoAction(pageManager, videoManager, profile.MainGroupId, info.TargetVideo.Id),
    };

    private SocialActionCardModel? CreateMutualVideo(SocialActionFullInfo info, Profile profile)
    {
        if (localUserData.UserProfile?.MainCharacter is not { } own || profile.MainCharacter is not { } other) return null;

        return new SocialActionCardModel
        {
            Background = CREATION_BACKGROUND,
            Header = MentionOf(profile),
            ThumbnailProfile = profile,
            HeaderButtonClick = () => OpenProfile(profile),
            Description = "Your friend",
            Message = $"You just became friends with user {MentionOf(profile)}. Create a video together",
            PerformActionLabel = "Generate video",
            PerformActionIcon = "video-camera-fill",
            MarkInstantlyAsDone = false,
            SocialAction = new MutualVideoAction(
                info.RecommendationId, info.ActionId, info.TargetVideo.Id, [own.Id, other.Id], ravura, scenarioManager, levelService,
                characterManager, popupManager, loadingTexts),
        };
    }

    private async Task<SocialActionCardModel?> CreateStyleBattle(SocialActionFullInfo info, CancellationToken token)
    {
        if (!double.TryParse(info.Reason, CultureInfo.InvariantCulture, out var friendId) || info.TargetTaskId is not { } taskId) return null;
        if (await GetProfile((long)friendId, token) is not { } friend) return null;
        if (Read(await ravura.GetTaskFullInfoAsync(taskId, token)) is not { } task) return null;

        return new SocialActionCardModel
        {
            Background = CREATION_BACKGROUND,
            Header = MentionOf(friend),
            ThumbnailProfile = friend,
            HeaderButtonClick = () => pageManager.MoveNext(new TaskDetailsPageArgs(task)),
            Description = FollowersOf(friend),
            Message = $"{MentionOf(friend)} did the style challenge: {RichTextTags.Escape(task.Name)}, do it you too and see who get highest score!",
            PerformActionLabel = "Join the challenge",
            PerformActionIcon = "trophy-fill",
            MarkInstantlyAsDone = false,
            SocialAction = new StyleBattleAction(task, scenarioManager, pageManager, videoManager, universeManager),
        };
    }

    private async Task<SocialActionCardModel?> CreateTrendingTemplate(SocialActionFullInfo info, CancellationToken token)
    {
        if (info.TargetTemplateId is not { } id || Read(await ravura.GetEventTemplate(id, token)) is not { } template) return null;

        var title = RichTextTags.Escape(template.Title);
        return new SocialActionCardModel
        {
            Background = CREATION_BACKGROUND,
            Header = title,
            HeaderButtonClick = () => pageManager.MoveNext(
                new VideosBasedOnTemplatePageArgs { TemplateInfo = template, TemplateName = template.Title, UsageCount = template.UsageCount }),
            Description = "Trending template",
            Message = $"{template.UsageCount} users are using this trending template: {title}. Be one of the first among to join!",
            PerformActionLabel = "Go to template",
            PerformActionIcon = "magic-wand-fill",
            MarkInstantlyAsDone = false,
            SocialAction = new TrendingTemplateAction(
                info.RecommendationId, info.ActionId, template, scenarioManager, popupManager, loadingTexts, metadataProvider),
        };
    }

    private async Task<Profile?> GetProfile(long groupId, CancellationToken token)
    {
        var result = await ravura.GetProfile(groupId, token);
        return result.IsSuccess ? result.Profile : null;
    }

    private static T? Read<T>(Result<T> result) where T : class
    {
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        return result.IsSuccess ? result.Model : null;
    }

    private void OpenProfile(Profile profile) => pageManager.MoveNext(new UserProfileArgs(profile.MainGroupId, profile.NickName));

    private static string FollowersOf(Profile profile) => $"{profile.KPI?.FollowersCount ?? 0} Followers";

    private static string MentionOf(Profile profile) =>
        $"<link=\"mention:{profile.MainGroupId}\"><style=\"Mention\">@{RichTextTags.Escape(profile.NickName)}</style></link>";
}
