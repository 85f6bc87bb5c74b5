namespace Engine.UI;

/// <summary>Remembers what must be laid out again, and does so before objects start and before the screen is drawn.</summary>
public sealed class LayoutQueue
{
    /// <summary>Layouts that keep changing each other are given up after so many rounds, until the next frame.</summary>
    private const int MAX_ROUNDS = 16;

    private HashSet<RectTransform> _waiting = new(ReferenceEqualityComparer.Instance);
    private HashSet<RectTransform> _inWork = new(ReferenceEqualityComparer.Instance);
    private bool _isRunning;

    private static LayoutQueue Current => World.Current.Get<LayoutQueue>();

    /// <summary>Lays out everything that waits; sizes and places are right afterwards.</summary>
    public static void RebuildAll() => Current.Run();

    /// <summary>Lays out a rectangle and all below it at once, whether or not something changed.</summary>
    public static void Rebuild(RectTransform rect)
    {
        ForgetBelow(rect);
        MarkWishChanged(rect);
        Current.Run();
    }

    /// <summary>The content of a rectangle asks for another size: all that depend on it are laid out again.</summary>
    internal static void MarkWishChanged(RectTransform rect)
    {
        var top = rect;
        for (RectTransform? node = rect; node is not null; node = node.ParentRect)
        {
            if (node != rect && !HasLayout(node)) break;

            node.Arranger?.ForgetWishes();
            node.Fitter?.ForgetWishes();
            top = node;
        }

        if (HasLayout(top)) Current._waiting.Add(top);
    }

    internal static void MarkChildrenChanged(RectTransform rect)
    {
        if (rect.Arranger is not null) MarkWishChanged(rect);
    }

    /// <summary>A rectangle with content or layout got another size.</summary>
    internal static void MarkResized(RectTransform rect)
    {
        var queue = Current;
        if (!queue._isRunning)
        {
            MarkWishChanged(rect);
            return;
        }

        for (RectTransform? node = rect; node is not null; node = node.ParentRect)
        {
            if (node != rect && !HasLayout(node)) break;

            node.Arranger?.ForgetHeight();
            node.Fitter?.ForgetHeight();
        }

        var isReachedFromAbove = rect.ParentRect is { } parent && HasLayout(parent);
        if (!isReachedFromAbove && HasLayout(rect)) queue._waiting.Add(rect);
    }

    /// <summary>Whether a rectangle places its children or sizes itself.</summary>
    private static bool HasLayout(RectTransform rect) => rect.Arranger is not null || rect.Fitter is not null;

    private static void ForgetBelow(RectTransform rect)
    {
        rect.Arranger?.ForgetWishes();
        rect.Fitter?.ForgetWishes();
        foreach (var child in rect.Children)
        {
            if (child is not RectTransform inner) continue;

            ForgetBelow(inner);
            if (rect.Arranger is null && HasLayout(inner)) Current._waiting.Add(inner);
        }
    }

    private static void Arrange(RectTransform rect, Axis axis)
    {
        if (!rect.SceneObject.IsActive || rect.SceneObject.IsDying) return;
        if (rect.Arranger is not { IsStale: true } && rect.Fitter is not { IsStale: true }) return;

        var isPlacedByParent = rect.ParentRect?.Arranger is { IsActiveAndEnabled: true };
        if (!isPlacedByParent && rect.Fitter is { IsActiveAndEnabled: true } fitter) Guarded.Run(() => fitter.Arrange(axis), fitter);
        if (rect.Arranger is { IsActiveAndEnabled: true } group) Guarded.Run(() => group.Arrange(axis), group);

        // Callbacks for new sizes may add and remove objects.
        for (var i = 0; i < rect.Children.Count; i++)
        {
            if (rect.Children[i] is RectTransform inner) Arrange(inner, axis);
        }

        if (axis != Axis.Vertical) return;
        if (rect.Fitter is not null) rect.Fitter.IsStale = false;
        if (rect.Arranger is not null) rect.Arranger.IsStale = false;
    }

    private static int DepthOf(RectTransform rect)
    {
        var depth = 0;
        for (var node = rect.Parent; node is not null; node = node.Parent) depth++;
        return depth;
    }

    private void Run()
    {
        if (_isRunning || _waiting.Count == 0) return;

        _isRunning = true;
        try
        {
            for (var round = 0; round < MAX_ROUNDS && _waiting.Count > 0; round++) ArrangeWaiting();
        }
        finally
        {
            _isRunning = false;
        }
    }

    private void ArrangeWaiting()
    {
        (_inWork, _waiting) = (_waiting, _inWork);
        foreach (var root in _inWork.OrderBy(DepthOf))
        {
            if (root == null) continue;

            Arrange(root, Axis.Horizontal);
            Arrange(root, Axis.Vertical);
        }

        _inWork.Clear();
    }
}
