/*
 * Sends reward icons flying to their counters, with sounds, and raises one event when the first is
 * due to arrive and another when the last is. Play picks the flights and their targets, hands them
 * to RewardFlight and starts a routine that raises the events by the clock, not by watching the
 * icons. AimAt sets the targets and has to come before Play where they are not assigned already.
 * OnUpdate keeps the last touch, from which Play takes the starting point.
 */
using System.Collections;
using System.Numerics;
using Engine.Input;
using Modules.Sound;
using UIManaging.Common;

namespace UIManaging.Pages.Tasks.RewardPopUp;

/// <summary>Lets coins, gems and experience fly to their counters, and tells when the first and the last have arrived.</summary>
public sealed class FlyingRewardsAnimationController : Component
{
    /// <summary>A reward that comes this soon after a tap springs from where the finger was.</summary>
    private const double RECENT_TAP_SECONDS = 1.5;

    [Expected] private RewardFlight _softCurrencyAnimator = null!;
    [Expected] private RewardFlight _hardCurrencyAnimator = null!;
    [Expected] private RewardFlight _experienceAnimator = null!;
    [Optional] private UserBalanceView? _wallet;
    [Optional] private RectTransform? _experienceTarget;
    [Optional] private float _timeTillFirstElementWillReachTarget = 1.5f;
    [Optional] private float _timeTillLastElementWillReachTarget = 2f;

    [Inject] private ISoundManager _soundManager = null!;

    private Routine? _waitForElementsRoutine;
    private (Vector2 Position, double Time)? _lastTouch;

    public event Action? FirstElementReachedTarget;

    public event Action? LastElementReachedTarget;

    /// <summary>
    /// A null argument keeps the target that was there, so a caller can set just one of them.
    /// </summary>
    public void AimAt(UserBalanceView? wallet, RectTransform? experienceTarget) =>
        (_wallet, _experienceTarget) = (wallet ?? _wallet, experienceTarget ?? _experienceTarget);

    /// <summary>Starts the timetable anew, whatever flies.</summary>
    public void Play(bool softCurrencyAnimation, bool hardCurrencyAnimation, bool experienceAnimation)
    {
        List<(RewardFlight Flight, RectTransform? Target)> flights = [];
        if (softCurrencyAnimation) flights.Add((_softCurrencyAnimator, _wallet?.SoftCurrencyIcon));
        if (hardCurrencyAnimation) flights.Add((_hardCurrencyAnimator, _wallet?.HardCurrencyIcon));
        if (experienceAnimation) flights.Add((_experienceAnimator, _experienceTarget));
        RewardFlight.Play(FindOrigin(), flights, _timeTillFirstElementWillReachTarget, _timeTillLastElementWillReachTarget);

        _soundManager.Play(SoundType.WhooshCurrency, MixerChannel.SpecialEffects);
        // Gems and experience share a sound, which is played once even when both fly.
        if (hardCurrencyAnimation || experienceAnimation) _soundManager.Play(SoundType.GemXp, MixerChannel.SpecialEffects);
        if (softCurrencyAnimation) _soundManager.Play(SoundType.Coins, MixerChannel.SpecialEffects);

        // A second Play before the end cancels the events still due from the first, so listeners
        // hear only the newer timetable.
        StopRoutine(_waitForElementsRoutine);
        _waitForElementsRoutine = StartRoutine(WaitForElements());
    }

    protected override void OnUpdate()
    {
        if (InputQueue.Current.Touches is [var touch, ..]) _lastTouch = (touch.Position, Time.UnscaledNow);
    }

    /// <summary>
    /// Events still due are dropped here, so whoever waits for the last one must also handle being
    /// disabled.
    /// </summary>
    protected override void OnDisabled() => StopRoutine(_waitForElementsRoutine);

    /// <summary>
    /// A tap 1 second ago gives its position; one 2 seconds ago, or none, gives the middle of the
    /// screen.
    /// </summary>
    private Vector2 FindOrigin() =>
        _lastTouch is { } touch && Time.UnscaledNow - touch.Time < RECENT_TAP_SECONDS ? touch.Position : Screen.SIZE / 2;

    private IEnumerator WaitForElements()
    {
        yield return Wait.RealSeconds(_timeTillFirstElementWillReachTarget);
        FirstElementReachedTarget?.Invoke();

        // Both times count from the start, so only the difference is left to wait: 2 - 1.5 = 0.5
        // seconds by default. The last time must not be smaller than the first.
        yield return Wait.RealSeconds(_timeTillLastElementWillReachTarget - _timeTillFirstElementWillReachTarget);
        // Cleared before the event, because a listener may call Play again, and the routine
        // started there must not be overwritten.
        _waitForElementsRoutine = null;
        LastElementReachedTarget?.Invoke();
    }
}
