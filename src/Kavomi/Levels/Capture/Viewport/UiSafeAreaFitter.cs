using System.Numerics;

namespace Modules.LevelViewPort;

/// <summary>Hangs a rectangle that reaches the edge of the safe area from its top. In a window the whole screen is safe.</summary>
public sealed class UiSafeAreaFitter : Component
{
    [Optional] private bool _runOnEnable;

    public void Refresh()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        SceneObject.Rect!.GetWorldCorners(corners);
        var (bottom, top) = (corners[0].Y, corners[2].Y);
        if (bottom > 0 && top < Screen.HEIGHT) return;

        Transform.Position -= Vector3.UnitY * (top - Screen.HEIGHT);
    }

    protected override void OnEnabled()
    {
        if (_runOnEnable) Refresh();
    }
}
