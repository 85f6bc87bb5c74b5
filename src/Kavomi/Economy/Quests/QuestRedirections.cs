/*
 * Links the key of a quest type to an object that leads the user to the place where such a quest
 * is done. QuestRedirectionDictionary gathers the redirections it is given under their keys, so a
 * caller looks one up by quest type and calls Redirect. The subclasses choose page arguments and a
 * tip, and usually pass both to MoveAndPoint, which waits for a page to be displayed before it
 * starts the tip. A few only open a page or only show a tip.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using TipsManagment;

namespace Modules.QuestManaging.Redirections;

/// <summary>Takes the user to where a kind of quest is done.</summary>
public interface IQuestRedirection
{
    string QuestType { get; }

    void Redirect();
}

public interface IQuestRedirectionDictionary : IReadOnlyDictionary<string, IQuestRedirection>;

/// <summary>
/// Filled once, in the constructor, from the redirections passed in.
/// </summary>
public sealed class QuestRedirectionDictionary : Dictionary<string, IQuestRedirection>, IQuestRedirectionDictionary
{
    public QuestRedirectionDictionary(IQuestRedirection[] redirections)
    {
        // A redirection without a key cannot be looked up, so it is left out before the check for
        // duplicates and causes no error message.
        foreach (var redirection in redirections.Where(redirection => !string.IsNullOrEmpty(redirection.QuestType)))
        {
            // The first redirection with a key wins. A later one is logged and dropped, where Add
            // would throw and stop the dictionary from being built.
            if (!TryAdd(redirection.QuestType, redirection))
                Log.Error($"Quest ID {redirection.QuestType} occurs multiple times across quest redirection types");
        }
    }
}

/// <summary>
/// The key comes through the constructor, while the page and tip managers are injected as
/// properties, so a subclass passes on only its quest type.
/// </summary>
public abstract class QuestRedirection(string questType) : IQuestRedirection
{
    public string QuestType => questType;

    [Inject] protected PageManager PageManager { get; private set; } = null!;

    [Inject] protected TipManager TipManager { get; private set; } = null!;

    public abstract void Redirect();

    /// <summary>Opens a page, and starts a tip when it is on the screen.</summary>
    protected void MoveAndPoint(PageArgs args, TipId tip)
    {
        // Subscribed before the move, so that a page displayed during MoveNext itself is not
        // missed.
        PageManager.PageDisplayed += ShowTip;
        PageManager.MoveNext(args);

        void ShowTip(PageData _)
        {
            // Removes itself on the first display, or the tip would come back with each later
            // page.
            PageManager.PageDisplayed -= ShowTip;
            TipManager.ShowTipsById(tip);
        }
    }
}

public sealed class ClaimSeasonLikesQuestRedirection() : QuestRedirection(QuestManaging.QuestType.CLAIM_SEASON_QUEST_REWARD)
{
    /// <summary>
    /// Turns the page's hints off, since MoveAndPoint starts the tip here.
    /// CreatorScoreQuestRedirection does the reverse: hints on, and no tip of its own.
    /// </summary>
    public override void Redirect() =>
        MoveAndPoint(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards) { ShowHintsOnDisplay = false }, TipId.QuestClaimSeasonLikes);
}

public sealed class ClaimSeasonRewardsQuestRedirection() : QuestRedirection(QuestManaging.QuestType.CLAIM_LEVEL_UP_REWARD)
{
    public override void Redirect() => MoveAndPoint(new HomePageArgs { ShowHomePagePopups = false }, TipId.QuestClaimSeasonRewards);
}

public sealed class CreateVideoQuestRedirection() : QuestRedirection(QuestManaging.QuestType.CREATE_VIDEO)
{
    public override void Redirect() => MoveAndPoint(new HomePageArgs(), TipId.QuestCreateVideo);
}

/// <summary>That page shows its own tips.</summary>
public sealed class CreatorScoreQuestRedirection() : QuestRedirection(QuestManaging.QuestType.REACH_CREATOR_SCORE)
{
    public override void Redirect() => PageManager.MoveNext(new CreatorScorePageArgs { ShowHintsOnDisplay = true });
}

public sealed class EditProfileQuestRedirection() : QuestRedirection(QuestManaging.QuestType.WRITE_BIO)
{
    public override void Redirect() =>
        MoveAndPoint(new UserProfileArgs(showBackButton: false, showNavigationBar: true), TipId.QuestEditProfile);
}

public sealed class FeedSwipeQuestRedirection(VideoManager videoManager) : QuestRedirection(QuestManaging.QuestType.FEED_SWIPE)
{
    public override void Redirect()
    {
        // With the feed already open there is no move to wait for, so the tip is shown directly.
        if (PageManager.IsCurrentPage(PageId.Feed)) TipManager.ShowTipsById(TipId.OnboardingFeedSwipe);
        else MoveAndPoint(new GeneralFeedArgs(videoManager), TipId.OnboardingFeedSwipe);
    }
}

public sealed class JoinCrewRedirection() : QuestRedirection(QuestManaging.QuestType.JOIN_CREW)
{
    /// <summary>
    /// Stays on the current page and only shows the tip.
    /// </summary>
    public override void Redirect() => TipManager.ShowTipsById(TipId.QuestJoinCrew);
}

public sealed class JoinStyleChallengeQuestRedirection() : QuestRedirection(QuestManaging.QuestType.JOIN_STYLE_CHALLENGE)
{
    public override void Redirect() => MoveAndPoint(new HomePageArgs(), TipId.QuestJoinStyleChallenge);
}

public sealed class LikeVideosQuestRedirection(VideoManager videoManager) : QuestRedirection(QuestManaging.QuestType.LIKE_VIDEO)
{
    /// <summary>
    /// Opens the feed without a tip, unlike the swipe quest.
    /// </summary>
    public override void Redirect() => PageManager.MoveNext(new GeneralFeedArgs(videoManager));
}

public sealed class RemixVideoQuestRedirection(VideoManager videoManager) : QuestRedirection(QuestManaging.QuestType.REMIX_VIDEO)
{
    public override void Redirect() => MoveAndPoint(new GeneralFeedArgs(videoManager) { FindVideoWithRemix = true }, TipId.QuestRemixVideo);
}

/// <summary>No quest leads here as long as its key is empty.</summary>
public sealed class SecondKavomiQuestRedirection() : QuestRedirection(QuestManaging.QuestType.SECOND_KAVOMI_QUEST_REDIRECTION)
{
    public override void Redirect() => MoveAndPoint(new HomePageArgs(), TipId.QuestSecondKavomi);
}
