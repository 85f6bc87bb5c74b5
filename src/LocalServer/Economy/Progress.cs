using Ravura.Models.ClientServer.AssetStore;

namespace LocalServer.Economy;

/// <summary>How far somebody has come, and which rewards they have collected.</summary>
public class Progress
{
    public long Id { get; set; }
    public int CreatorScore { get; set; }
    public List<long> ClaimedCreatorRewards { get; set; } = [];
    public List<long> ClaimedOnboardingRewards { get; set; } = [];

    /// <summary>How often each thing was done that an onboarding quest asks for.</summary>
    public Dictionary<string, int> QuestCounts { get; set; } = [];

    /// <summary>Reached in a season that is over, and not collected then.</summary>
    public List<PastReward> PastRewards { get; set; } = [];

    // Starts again with each season.
    public int SeasonNumber { get; set; }
    public int Xp { get; set; }
    public bool IsPremium { get; set; }
    public int LikesThisSeason { get; set; }
    public List<long> ClaimedSeasonRewards { get; set; } = [];

    /// <summary>How the others stood when they were left. A clock that was ahead for a while comes back to one.</summary>
    public Dictionary<int, SeasonState> OtherSeasons { get; set; } = [];

    // Starts again each day.
    public DateTime Day { get; set; }
    public int LikesToday { get; set; }
    public int LikesGivenToday { get; set; }
    public List<long> ClaimedDailyQuests { get; set; } = [];

    public void ChangeSeason(int number)
    {
        OtherSeasons[SeasonNumber] = new SeasonState(Xp, IsPremium, LikesThisSeason, ClaimedSeasonRewards);
        PastRewards.RemoveAll(reward => reward.Season == number);
        var next = OtherSeasons.GetValueOrDefault(number) ?? new SeasonState(0, false, 0, []);
        (SeasonNumber, Xp, IsPremium, LikesThisSeason, ClaimedSeasonRewards) =
            (number, next.Xp, next.IsPremium, next.Likes, next.ClaimedRewards);
    }

    public void CountQuest(string type, int times = 1) => QuestCounts[type] = QuestCounts.GetValueOrDefault(type) + times;
}

public record SeasonState(int Xp, bool IsPremium, int Likes, List<long> ClaimedRewards);

public record PastReward(int Season, long RewardId, string Title, int SoftCurrency, int HardCurrency, WonAsset? Asset);

public record WonAsset(AssetStoreAssetType AssetType, long Id);
