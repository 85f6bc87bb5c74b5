/*
 * Plays a model's cycles in a loop: RunCycle fetches the next range and starts the bar, and
 * OnBarStopped either ends the sequence or plays the level icon, whose callback starts the next
 * cycle.
 */
using UIManaging.Animated;
using UIManaging.Animated.Behaviours;
using UIManaging.Common;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The season level with its bar, which runs once for each level that a payout reaches.</summary>
public sealed class SeasonLevelInfoView : AnimatedSliderView<ISeasonLevelInfoModel>
{
    [Expected] private AnimatedLevelIconBehaviour _levelIconAnimation = null!;
    [Expected] private Label _userLevel = null!;
    [Expected] private UIParticleEffect _fireworksVFX = null!;

    private bool _reachesLevel;

    public event Action? SequenceFinished;

    /// <summary>Where experience flies to.</summary>
    [Expected] public RectTransform LevelBadge { get; private set; } = null!;

    /// <summary>
    /// Only a payout can grow; with the static model or none this does nothing.
    /// </summary>
    public void UpdateXp(int xp) => (ContextData as SeasonLevelInfoAnimatedModel)?.UpdateRemainingXp(xp);

    protected override void OnCreated()
    {
        AnimationFinished += OnBarStopped;
        _levelIconAnimation.PlayFireworks += _fireworksVFX.Play;
    }

    protected override void OnInitialized()
    {
        // Has to be read before RunCycle, which already raises the animated model's level.
        _userLevel.Text = ContextData!.Level.ToString();
        RunCycle(ContextData);
    }

    private void RunCycle(ISeasonLevelInfoModel model)
    {
        // The icon's callback may arrive after the view got another model; the old one must not
        // drive the bar then.
        if (model != ContextData) return;

        _reachesLevel = model.UpdateForNextCycle();
        Play(model.StartValue, model.EndValue, model.MaxValue);
    }

    private void OnBarStopped()
    {
        if (ContextData is not { } model) return;

        if (!_reachesLevel)
        {
            SequenceFinished?.Invoke();
            return;
        }

        // The model raised its level when the run began, so this is the level just reached.
        _userLevel.Text = model.Level.ToString();
        _levelIconAnimation.Play(() => RunCycle(model));
    }
}
