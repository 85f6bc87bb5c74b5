#nullable disable
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>Quests that lead a new user through the app, with the rewards for doing them all.</summary>
public class OnboardingQuestGroup
{
    public long Id { get; set; }
    public string Title { get; set; }
    public string Description { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<OnboardingQuest> Quests { get; set; }
    public List<OnboardingReward> Rewards { get; set; }
}

/// <summary>One thing that a new user is asked to do.</summary>
public class OnboardingQuest
{
    public long Id { get; set; }
    public string QuestType { get; set; }
    public string Title { get; set; }
    public string Description { get; set; }
    public int? QuestParameter { get; set; } // how many times; absent for once
}

/// <summary>What a new user gets for a group of quests.</summary>
public class OnboardingReward
{
    public long Id { get; set; }
    public int? SoftCurrency { get; set; }
    public int? HardCurrency { get; set; }
    public int? Xp { get; set; }
    public string Title { get; set; }
    public AssetInfo Asset { get; set; }
    public List<FileInfo> Files { get; set; }
}
