/*
 * Holds the rows of the likes tab and the state of each claim. The list model sorts the season's
 * quests and gives each one its neighbours' goals, from which its row draws the progress line. A
 * quest model passes a claim on through OnClaimReward and is later told the outcome by
 * ConfirmClaim or FailClaim, which raise the events that redraw the row.
 */
using Ravura.Models.ClientServer.Gamification;

namespace UIManaging.Pages.SeasonPage;

/// <summary>A row of the likes tab.</summary>
public abstract class SeasonLikesItemModel;

public sealed class SeasonLikesHeaderModel(int likesAmount) : SeasonLikesItemModel
{
    public int LikesAmount => likesAmount;
}

/// <summary>A milestone of likes. It outlasts the recycled row that shows it.</summary>
public sealed class SeasonLikesQuestModel : SeasonLikesItemModel
{
    public event Action<long>? OnClaimReward;

    public event Action? OnRewardClaimed;

    public event Action? OnRewardFailed;

    public long Id { get; init; }

    public string Title { get; init; } = "";

    public SeasonReward? Reward { get; init; }

    public int CurrentUserLikes { get; init; }

    /// <summary>
    /// The likes that this quest asks for, in contrast to those the user has.
    /// </summary>
    public int CurrentQuestLikes { get; init; }

    /// <summary>
    /// Null for the first quest, as there is no element at index -1; the last quest has no next one
    /// in the same way.
    /// </summary>
    public int? PreviousQuestLikes { get; init; }

    public int? NextQuestLikes { get; init; }

    public bool Claimed { get; set; }

    public bool IsClaiming { get; private set; }

    public void ClaimReward()
    {
        // A second tap before the answer must not send a second claim.
        if (IsClaiming) return;

        IsClaiming = true;
        OnClaimReward?.Invoke(Id);
    }

    public void ConfirmClaim()
    {
        (Claimed, IsClaiming) = (true, false);
        // Raised after the state is set, because the row reads that state when it redraws.
        OnRewardClaimed?.Invoke();
    }

    public void FailClaim()
    {
        IsClaiming = false;
        OnRewardFailed?.Invoke();
    }
}

/// <summary>The user's likes, and below them the season's quests from the lowest to the highest.</summary>
public sealed class SeasonLikesListModel
{
    /// <param name="startQuestId">Where the list scrolls to; without it, to the next quest to reach.</param>
    public SeasonLikesListModel(CurrentSeason season, int likes, long[] claimed, long? startQuestId)
    {
        var quests = season.Quests.OrderBy(quest => quest.Value).ToList();
        (Season, Likes) = (season, likes);
        // With goals 10, 25 and 50 and 30 likes this is the quest for 50; with exactly 25 likes it
        // is the one for 25. It is null when every goal is passed.
        StartQuestId = startQuestId ?? quests.Find(quest => quest.Value >= likes)?.Id;
        // The header takes index 0, so the quest at sorted position 2 is item 3.
        Items =
        [
            new SeasonLikesHeaderModel(likes),
            .. quests.Select((quest, index) => new SeasonLikesQuestModel
            {
                Id = quest.Id,
                Title = quest.Title,
                Reward = quest.Rewards?.FirstOrDefault(),
                Claimed = quest.Rewards is [var reward, ..] && claimed.Contains(reward.Id),
                CurrentUserLikes = likes,
                CurrentQuestLikes = quest.Value,
                PreviousQuestLikes = quests.ElementAtOrDefault(index - 1)?.Value,
                NextQuestLikes = quests.ElementAtOrDefault(index + 1)?.Value,
            }),
        ];
    }

    public CurrentSeason Season { get; }

    public int Likes { get; }

    public SeasonLikesItemModel[] Items { get; }

    public long? StartQuestId { get; }

    public IEnumerable<SeasonLikesQuestModel> Quests => Items.OfType<SeasonLikesQuestModel>();

    /// <summary>
    /// Tells SeasonLikesContent to keep this model, since a new one would lose the running claim.
    /// </summary>
    public bool IsClaiming => Quests.Any(quest => quest.IsClaiming);

    public int StartIndex => Array.FindIndex(Items, item => item is SeasonLikesQuestModel quest && quest.Id == StartQuestId);

    /// <summary>They may have been claimed on another device.</summary>
    public void MarkClaimed(long[] rewardIds)
    {
        // Going through ConfirmClaim rather than setting Claimed also ends a running claim and
        // redraws the row on show.
        foreach (var quest in Quests.Where(quest => !quest.Claimed && quest.Reward is { } reward && rewardIds.Contains(reward.Id)))
            quest.ConfirmClaim();
    }
}
