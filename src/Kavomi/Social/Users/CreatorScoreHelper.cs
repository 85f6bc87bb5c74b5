using Common;
using Modules.AssetsStoraging.Core;

namespace UIManaging.Common;

/// <summary>Turns a creator's level into the rank by which the name is coloured.</summary>
public sealed class CreatorScoreHelper(IMetadataProvider catalogue)
{
    /// <summary>The number of milestones that the creator has passed.</summary>
    public int GetBadgeRank(int creatorScoreLevel) =>
        catalogue.MetadataStartPack?.CreatorBadges?.Count(badge => badge.Level <= creatorScoreLevel && !string.IsNullOrEmpty(badge.Milestone)) ?? 0;

    public Color GetBadgeColor(int creatorScoreLevel)
    {
        var colors = Constants.CreatorScore.BadgeColors;
        return colors[Math.Min(GetBadgeRank(creatorScoreLevel), colors.Length - 1)];
    }
}
