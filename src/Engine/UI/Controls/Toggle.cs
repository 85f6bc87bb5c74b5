using Engine.Tweens;

namespace Engine.UI;

/// <summary>Something that is on or off. It says so only when that really changes, also while it is hidden.</summary>
[Element("toggle")]
[Needs(typeof(Image))]
public class Toggle : Selectable, IPointerClickHandler
{
    private const double SWITCH_SECONDS = 0.16;

    private bool _isOn;
    private ToggleGroup? _group;

    /// <summary>The user has tapped the one that is on in its group, which changes nothing.</summary>
    public event Action? OnTappedAgain;

    [Optional]
    public bool IsOn
    {
        get => _isOn;
        set => Set(value, isSilent: false);
    }

    /// <summary>Of the toggles in a group at most one is on.</summary>
    [Optional]
    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Remove(this);
            _group = value;
            _group?.Add(this);
        }
    }

    [Optional]
    public UIEvent<bool> OnValueChanged { get; set; } = new();

    /// <summary>Fades in when the toggle is on.</summary>
    [Optional]
    public CanvasGroup? ShownWhenOn { get; set; }

    /// <summary>Fades out when the toggle is on.</summary>
    [Optional]
    public CanvasGroup? ShownWhenOff { get; set; }

    /// <summary>Slides from the left side of its parent to the right one when the toggle goes on.</summary>
    [Optional]
    public RectTransform? Thumb { get; set; }

    /// <summary>For what shows the choice: also when it changes silently.</summary>
    internal event Action? Switched;

    public void SetIsOnWithoutNotify(bool isOn) => Set(isOn, isSilent: true);

    public virtual void OnPointerClick(PointerData pointer)
    {
        if (!CanInteract) return;

        if (_isOn && _group is { AllowNone: false }) OnTappedAgain?.Invoke();
        else IsOn = !_isOn;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowState(isAnimated: false);
    }

    protected override void OnDestroyed() => Group = null;

    private void Set(bool isOn, bool isSilent)
    {
        if (_isOn == isOn) return;

        _isOn = isOn;
        if (isOn) _group?.TurnOffOthers(this, isSilent);
        if (IsActiveAndEnabled) ShowState(isAnimated: true);
        Switched?.Invoke();
        if (!isSilent) OnValueChanged.Invoke(isOn);
    }

    private void ShowState(bool isAnimated)
    {
        MotionRunner.KillAllOf(this);
        var goal = _isOn ? 1f : 0f;
        if (!isAnimated)
        {
            Show(goal);
            return;
        }

        var shown = 1f - goal;
        Tween.To(() => shown, value => Show(shown = value), goal, SWITCH_SECONDS).For(this).InRealTime().With(Ease.OutCubic).Play();
    }

    private void Show(float amount)
    {
        if (ShownWhenOn != null) ShownWhenOn.Alpha = amount;
        if (ShownWhenOff != null) ShownWhenOff.Alpha = 1f - amount;
        if (Thumb == null) return;

        (Thumb.AnchorMin, Thumb.AnchorMax, Thumb.Pivot) =
            (Thumb.AnchorMin with { X = amount }, Thumb.AnchorMax with { X = amount }, Thumb.Pivot with { X = amount });
    }
}

/// <summary>Toggles of which at most one is on.</summary>
[Implied]
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>True lets the user turn off the one that is on.</summary>
    [Optional]
    public bool AllowNone { get; set; }

    public IReadOnlyList<Toggle> Toggles => _toggles;

    public Toggle? ActiveToggle => _toggles.Find(toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        _toggles.Add(toggle);
        if (toggle.IsOn) TurnOffOthers(toggle, isSilent: true);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal void TurnOffOthers(Toggle on, bool isSilent)
    {
        foreach (var toggle in _toggles.ToArray())
        {
            if (toggle == on || !toggle.IsOn) continue;

            if (isSilent) toggle.SetIsOnWithoutNotify(false);
            else toggle.IsOn = false;
        }
    }
}
