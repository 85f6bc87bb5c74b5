/*
 * Two models feed the level bar: one shows the user's standing without motion, the other spends a
 * payout of experience over several runs. UpdateForNextCycle has to be called before the values
 * are read. The values count from the bottom of a level, while the thresholds behind them are
 * season totals.
 */
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.UserActivity;
using UIManaging.Animated;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.SeasonPage;

public interface ISeasonLevelInfoModel : IAnimatedSliderModel
{
    int Level { get; }

    /// <summary>Prepares the next run of the bar; true when that run completes a level, so that another follows.</summary>
    bool UpdateForNextCycle();
}

/// <summary>Where the user stands.</summary>
public sealed class SeasonLevelInfoStaticModel(LocalUserDataHolder dataHolder) : ISeasonLevelInfoModel
{
    /// <summary>
    /// Equal to the end, so the bar does not move.
    /// </summary>
    public float StartValue => EndValue;

    public float EndValue { get; private set; }

    public int MaxValue { get; private set; }

    public int Level { get; private set; } = dataHolder.CurrentLevel;

    public bool UpdateForNextCycle()
    {
        var xp = dataHolder.LevelingProgress?.Xp ?? new XpInfo();
        // Without a next level the last completed span is taken, which shows a full bar. Normally,
        // with thresholds 100 and 250 and 160 experience, the bar stands at 60 of 150.
        var (from, to) = xp.NextLevel is null ? (xp.PreviousLevel, xp.CurrentLevel) : (xp.CurrentLevel, xp.NextLevel);
        var bottom = from?.Xp ?? 0;

        MaxValue = Math.Max((to?.Xp ?? 0) - bottom, 0);
        EndValue = Math.Clamp(xp.Xp - bottom, 0, MaxValue);
        Level = dataHolder.CurrentLevel;
        return false;
    }
}

/// <summary>A payout of experience, spent level by level.</summary>
public sealed class SeasonLevelInfoAnimatedModel(int currentXp, int xpReward, CurrentSeason currentSeason, int levelBeforeTask)
    : ISeasonLevelInfoModel
{
    private int _currentXp = currentXp;
    private int _remainingXpReward = xpReward;

    public float StartValue { get; private set; }

    public float EndValue { get; private set; }

    public int MaxValue { get; private set; }

    /// <summary>After the first cycle, the level that the bar runs towards.</summary>
    public int Level { get; private set; } = levelBeforeTask;

    /// <summary>
    /// Added to what remains, so the next cycle spends it too.
    /// </summary>
    public void UpdateRemainingXp(int xp) => _remainingXpReward += xp;

    public bool UpdateForNextCycle()
    {
        var levels = currentSeason.Levels;
        // No level is left to run towards: the bar stands full and the sequence ends.
        if (Level >= levels.Count)
        {
            StartValue = EndValue = MaxValue = levels.LastOrDefault()?.XpRequired ?? 0;
            return false;
        }

        var (bottom, top) = (Level == 0 ? 0 : levels[Level - 1].XpRequired, levels[Level].XpRequired);
        // With thresholds 100, 250 and 400, level 1, 220 experience and a payout of 60, the first
        // cycle spends 30 and runs from 120 to 150 of 150. The second spends the other 30 and runs
        // from 0 to 30 of 150.
        var step = Math.Min(top - _currentXp, _remainingXpReward);
        MaxValue = Math.Max(top - bottom, 0);
        StartValue = Math.Clamp(_currentXp - bottom, 0, MaxValue);

        _currentXp += step;
        _remainingXpReward -= step;
        Level++;
        EndValue = Math.Clamp(_currentXp - bottom, 0, MaxValue);
        // Reaching the threshold exactly also counts, though nothing remains: the level is
        // complete and another cycle must show the next one, from 0.
        return _remainingXpReward > 0 || _currentXp == top;
    }
}
