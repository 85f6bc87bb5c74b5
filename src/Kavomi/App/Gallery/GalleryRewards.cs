/*
 * Sets reward displays to a resting state and lets buttons play their animations. OnStarted gives
 * the resting values, and GiveCoins and LevelUp start from the same numbers, so change them
 * together. Most effects replay from fixed values on each press; only the step bar moves on from
 * where it stands.
 */
using Engine.Files;
using UIManaging.Animated;
using UIManaging.Animated.Behaviours;
using UIManaging.Common;
using UIManaging.Pages.SeasonPage;

namespace Kavomi.Gallery;

/// <summary>Plays what tells of a reward: bursts, bars and numbers that count.</summary>
public sealed class GalleryRewards : Component
{
    [Expected] private RectTransform _origin = null!;
    [Expected] private UserBalanceView _balance = null!;
    [Expected] private IntegerProgressBar _steps = null!;
    [Expected] private AnimatedSliderView _sweep = null!;
    [Expected] private AnimatedCreatorScoreLevel _rank = null!;
    [Expected] private AnimatedLevelIconBehaviour _levelIcon = null!;
    [Expected] private SeasonPremiumPanel _premiumPanel = null!;

    public void ThrowHearts() => Throw("Hearts");

    public void ThrowConfetti() => Throw("Confetti");

    public void GiveCoins()
    {
        Throw("FlyingCoins");
        // Starts from the 100 and 5 that the resting balance shows, so the first press has no
        // jump.
        _balance.Initialize(new AnimatedUserBalanceModel(new UserBalanceArgs(0.3f, 0.8f, 100, 350, 5, 5)));
    }

    public void LevelUp()
    {
        // The bar starts at 3, so the seventh press brings it to the 10 that its model was given.
        _steps.Value++;
        _sweep.Initialize(new Sweep(20, 85, 100));
        _rank.Animate(3, 4);
        _levelIcon.Play();
    }

    protected override void OnStarted()
    {
        _balance.Initialize(new StaticUserBalanceModel(100, 5));
        _steps.Initialize(new IntegerProgressBarModel(10));
        _steps.Value = 3;
        // Start and end are equal, so the bar rests at 20, where LevelUp begins its way to 85.
        _sweep.Initialize(new Sweep(20, 20, 100));
        // The callback stands for a purchase: it only shows the panel again as premium, without a
        // further callback.
        _premiumPanel.UpdatePremiumState(
            isPremium: false, premiumPrice: 20, () => _premiumPanel.UpdatePremiumState(isPremium: true, premiumPrice: 0, null));
    }

    /// <summary>
    /// The kind is the name of a settings resource under UIParticles, so a new kind needs a
    /// resource of that name.
    /// </summary>
    private void Throw(string kind) =>
        UIParticleEffectPool.Spawn(Resources.Load<UIParticleEffectSettings>($"UIParticles/{kind}")!).Attach(_origin, _origin.Position);

    private sealed record Sweep(float StartValue, float EndValue, int MaxValue) : IAnimatedSliderModel;
}
