using System.Numerics;
using Engine.Tweens;

namespace Modules.VideoStreaming.Feed.Metrics;

/// <summary>A heart that is full when the user likes something. It jumps when he changes his mind.</summary>
public sealed class FeedLikeToggle : Component
{
    private const float SMALL = 0.6f;

    [Expected] private Toggle _toggle = null!;

    public event Action<bool>? ValueChanged;

    public bool IsOn
    {
        get => _toggle.IsOn;
        set => _toggle.IsOn = value;
    }

    /// <summary>Shows what is known already, which is no change by the user.</summary>
    public void RefreshUI(bool isLiked) => _toggle.SetIsOnWithoutNotify(isLiked);

    protected override void OnEnabled() => _toggle.OnValueChanged += OnValueChanged;

    protected override void OnDisabled() => _toggle.OnValueChanged -= OnValueChanged;

    private void OnValueChanged(bool isOn)
    {
        MotionRunner.KillAllOf(this);
        Transform.LocalScale = new Vector3(SMALL, SMALL, 1f);
        Transform.ScaleTo(1f, 0.3f).With(Ease.OutBack).For(this).Play();
        ValueChanged?.Invoke(isOn);
    }
}
