using Engine.Input;

namespace UIManaging.Common;

/// <summary>Tells when a touch begins anywhere but on the interface inside its rectangle.</summary>
public sealed class OutsideClickDetector : Component
{
    public event Action? OutsideClickDetected;

    protected override void OnUpdate()
    {
        if (InputQueue.Current.Touches is not [{ Phase: TouchPhase.Began } touch, ..]) return;

        var isInside = SceneObject.Rect!.GetWorldRect().Contains(touch.Position) && EventSystem.Current.HitsAt(touch.Position).Count > 0;
        if (!isInside) OutsideClickDetected?.Invoke();
    }
}
