#nullable disable
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Gamification;

/// <summary>The running season.</summary>
public class CurrentSeason
{
    public long Id { get; set; }
    public string Title { get; set; }
    public string Description { get; set; }
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }
    public int? PremiumPrice { get; set; }
    public List<MarketingScreenshot> MarketingScreenshots { get; set; }
    public List<SeasonLevel> Levels { get; set; } = [];
    public List<SeasonQuest> Quests { get; set; } = [];
    [ProtoNewField(1)] public int LevelHardCurrencyPrice { get; set; }
}

public class SeasonLevel
{
    public long Id { get; set; }
    public int Level { get; set; }
    public int XpRequired { get; set; }
    public UserLevelType LevelType { get; set; }
    public List<SeasonReward> Rewards { get; set; }
}

public class SeasonQuest
{
    /// <summary>The type of a quest for likes received in the season.</summary>
    public const string KnownTypeSeasonLikes = "SeasonLikes";

    public long Id { get; set; }
    public string Type { get; set; }
    public string Title { get; set; }
    public int Value { get; set; }
    public int Xp { get; set; }
    public List<SeasonReward> Rewards { get; set; }
}

/// <summary>What a level or a quest of a season pays.</summary>
public class SeasonReward : IRewardModel
{
    public long Id { get; set; }
    public long SeasonId { get; set; }
    public int? Level { get; set; } // the level that pays it
    public long? SeasonQuestId { get; set; } // the quest that pays it
    public bool IsPremium { get; set; } // only for owners of the premium pass
    public int? SoftCurrency { get; set; }
    public int? HardCurrency { get; set; }
    public int? Xp { get; set; }
    public string Title { get; set; }
    public AssetInfo Asset { get; set; }
    public List<FileInfo> Files { get; set; }
}

public class SeasonAsset
{
    public long Id { get; set; }
    public AssetStoreAssetType AssetType { get; set; }
    public string Title { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A picture that advertises a season.</summary>
public class MarketingScreenshot : IThumbnailOwner
{
    public long Id { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A box of assets that a reward can be.</summary>
public class LootBox : IThumbnailOwner
{
    public long Id { get; set; }
    public string Title { get; set; }
    public List<FileInfo> Files { get; set; }
}

public enum UserLevelType
{
    Public = 1,
    Hidden = 2,
    Disabled = 3,
}
