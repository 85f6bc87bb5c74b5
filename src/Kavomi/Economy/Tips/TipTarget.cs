using System.Diagnostics.CodeAnalysis;

namespace TipsManagment;

public interface ITipTarget
{
    TipId Id { get; }

    RectTransform? TargetTransform { get; }
}

public interface ITipTargetsProvider
{
    bool TryGetTarget(TipId id, [NotNullWhen(true)] out ITipTarget? target);

    void AddTarget(TipId id, ITipTarget target);

    /// <summary>Without a target all that have the id.</summary>
    void RemoveTarget(TipId id, ITipTarget? target = null);
}

/// <summary>Marks the control that a tip points at, while it is shown.</summary>
public class TipTarget : Component, ITipTarget
{
    [Expected] private TipId _tipId;

    [Inject] private ITipTargetsProvider _tipTargetsProvider = null!;

    public TipId Id => _tipId;

    public RectTransform? TargetTransform => Transform as RectTransform;

    protected override void OnEnabled() => _tipTargetsProvider.AddTarget(_tipId, this);

    protected override void OnDisabled() => _tipTargetsProvider.RemoveTarget(_tipId, this);
}

internal static class TipTargetExtensions
{
    public static bool IsInView(this RectTransform? target)
    {
        if (target == null || !target.SceneObject.IsActiveInHierarchy) return false;

        var isFadedOut = target.GetComponentInParent<CanvasGroup>() is { Alpha: <= 0 };
        return !isFadedOut && target.GetWorldRect().Overlaps(new Rect(0, 0, Screen.WIDTH, Screen.HEIGHT));
    }
}

/// <summary>A target whose toggle lies elsewhere than on itself.</summary>
public sealed class ToggleTipTarget : TipTarget
{
    [Expected] public Toggle Toggle { get; private set; } = null!;
}

/// <summary>The parent of all tips.</summary>
public sealed class HintHolder : Component
{
    [Inject] private TipManager _tipManager = null!;

    protected override void OnEnabled() => _tipManager.SetHintHolder((RectTransform)Transform);
}
