/*
 * Plays a show animation, waits, plays a hide animation and then closes, each step started by the
 * callback of the one before. Through TakesOver a further message of the same type replaces the
 * current one. _waiting tells whether the wait has begun, _isLeaving whether the hide animation
 * has.
 */
using UI.UIAnimators;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Says something in passing, and goes by itself.</summary>
public sealed class InformationMessage : InformationPopup<InformationMessageConfiguration>
{
    /// <summary>Seconds in full view.</summary>
    [Optional] private float _waitBeforeHide = 3f;

    [Expected] private Button _button = null!;
    [Expected] private BaseUiAnimationPlayer _animationPlayer = null!;

    private Routine? _waiting;
    private bool _isLeaving;

    internal override bool CoversPage => false;

    /// <summary>The next message stands in its place, so that a second tap doesn't lay one over the other.</summary>
    internal override bool TakesOver(PopupConfiguration configuration)
    {
        // Once the hide animation runs, its callback would close the new message too.
        if (configuration.PopupType != Type || _isLeaving) return false;

        // Configure replaces the callback, so the earlier asker is told now.
        Config?.OnClose?.Invoke(null);
        Configure(configuration);
        return true;
    }

    protected override void OnCreated() => _button.OnClick += RunAction;

    protected override void OnConfigure(InformationMessageConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _button.Enabled = configuration.OnClickAction is not null;
        // In full view only the wait starts afresh: a message that comes after 2 of 3 seconds
        // still gets its 3. While _waiting is null, the show animation has yet to start the timer.
        if (!IsShown) _animationPlayer.PlayShowAnimation(StartTimer);
        else if (_waiting is not null) StartTimer();
    }

    protected override void OnHidden()
    {
        _animationPlayer.CancelCurrentAnimation();
        _waiting?.Stop();
        (_waiting, _isLeaving) = (null, false);
    }

    private void StartTimer()
    {
        _waiting?.Stop();
        _waiting = RoutineSource.Instance.ExecuteWithRealtimeDelay(_waitBeforeHide, Leave);
    }

    private void Leave()
    {
        _isLeaving = true;
        _animationPlayer.PlayHideAnimation(Hide);
    }

    private void RunAction()
    {
        // Comes before the action, which may bring a new message whose button must stay enabled.
        _button.Enabled = false;
        Config?.OnClickAction?.Invoke();
    }
}
