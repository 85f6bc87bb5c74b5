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

    internal override bool CoversPage => false;

    protected override void OnCreated() => _button.OnClick += RunAction;

    protected override void OnConfigure(InformationMessageConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _button.Enabled = configuration.OnClickAction is not null;
        _animationPlayer.PlayShowAnimation(() => _waiting = RoutineSource.Instance.ExecuteWithRealtimeDelay(_waitBeforeHide, Leave));
    }

    protected override void OnHidden()
    {
        _animationPlayer.CancelCurrentAnimation();
        _waiting?.Stop();
    }

    private void Leave() => _animationPlayer.PlayHideAnimation(Hide);

    private void RunAction()
    {
        _button.Enabled = false;
        Config?.OnClickAction?.Invoke();
    }
}
