namespace TipsManagment;

/// <summary>Done when the button in its target is tapped.</summary>
public sealed class ButtonClickTip : TextTip
{
    private Button? _targetButton;

    public override async Task Activate()
    {
        await base.Activate();
        if (IsGone) return;

        OnTargetChanged();
        if (_targetButton != null) StartTip();
    }

    protected override void OnTargetChanged()
    {
        if (_targetButton != null) _targetButton.OnClick -= Complete;
        _targetButton = TargetTransform!.GetComponentInChildren<Button>(includeInactive: true);
        if (_targetButton != null) _targetButton.OnClick += Complete;
    }

    protected override void OnDestroyed()
    {
        if (_targetButton != null) _targetButton.OnClick -= Complete;
    }

    private void Complete() => TaskSource?.TrySetResult(true);
}

/// <summary>Done when its toggle is switched on, dismissed when it is switched off.</summary>
public sealed class ToggleCheckTip : TextTip
{
    private Toggle? _targetToggle;

    public override async Task Activate()
    {
        await base.Activate();
        if (IsGone || (_targetToggle = (Args.Target as ToggleTipTarget)?.Toggle ?? TargetTransform!.GetComponent<Toggle>()) == null) return;

        _targetToggle.OnValueChanged += Finish;
        StartTip();
    }

    protected override void OnDestroyed()
    {
        if (_targetToggle != null) _targetToggle.OnValueChanged -= Finish;
    }

    private void Finish(bool isOn) => TaskSource?.TrySetResult(isOn);
}

/// <summary>A title and a text that stay where the template puts them.</summary>
public class NotificationTip : TextTip
{
    [Expected] private Label _title = null!;

    public override async Task Activate()
    {
        await base.Activate();
        StartTip();
    }

    public void ForceTipDone() => RaiseTipDone();

    /// <summary>The first line is the title.</summary>
    protected override void SetupText(string text)
    {
        var parts = text.Split(['\r', '\n'], 2);
        _title.Text = parts[0];
        if (parts is [_, var rest]) _textUI.Text = rest;
    }

    protected override void PositionateTip() { }
}

/// <summary>No touch takes it away.</summary>
public sealed class ForceNotificationTip : NotificationTip
{
    protected override void CheckClickPosition() { }
}

/// <summary>A tip about the page as a whole, which its owner completes.</summary>
public class OnboardingTip : BaseTip
{
    public override Task Activate()
    {
        TargetTransform = Args.PageTransform as RectTransform;
        StartTip();
        return Task.CompletedTask;
    }

    public virtual void CompleteTip() => TaskSource?.TrySetResult(true);
}

/// <summary>Completes itself. Its time runs from the activation, so it must be longer than the wait before it shows.</summary>
public sealed class TimedOnboardingTip : OnboardingTip
{
    [Optional] private float _disappearTimer = 4;

    public override Task Activate()
    {
        RoutineSource.Instance.ExecuteWithDelay(_disappearTimer, CompleteTip);
        return base.Activate();
    }
}
