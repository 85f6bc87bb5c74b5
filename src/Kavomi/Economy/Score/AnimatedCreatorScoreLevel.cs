/*
 * Supplies the rank-specific steps of AnimatedUserLevel: Show puts the present rank on one badge
 * and the coming rank on the other, and OnRevealed starts the confetti.
 */
using UIManaging.Common;

namespace UIManaging.Animated;

/// <summary>Reveals the badge of a new creator rank, with confetti.</summary>
public sealed class AnimatedCreatorScoreLevel : AnimatedUserLevel
{
    [Expected] private RankBadgeView _currentBadge = null!;
    [Expected] private RankBadgeView _temporaryBadge = null!;
    [Expected] private UIParticleEffect _confettiParticle = null!;

    protected override void Show(int level, int comingLevel)
    {
        _currentBadge.ShowRank(level);
        _temporaryBadge.ShowRank(comingLevel);
    }

    protected override void OnRevealed() => _confettiParticle.Play();
}
