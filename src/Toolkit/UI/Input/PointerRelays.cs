namespace UIManaging.Common;

/// <summary>Tells when a finger takes hold of the control on its object, and when it lets go.</summary>
public sealed class SliderEventHandler : Component, IPointerDownHandler, IPointerUpHandler
{
    public Action? PointerDown { get; set; }

    public Action? PointerUp { get; set; }

    public void OnPointerDown(PointerData pointer) => PointerDown?.Invoke();

    public void OnPointerUp(PointerData pointer) => PointerUp?.Invoke();
}

/// <summary>Answers the press itself, without waiting for the release.</summary>
public sealed class PointerDownButton : Component, IPointerDownHandler
{
    public event Action<PointerData>? OnPointerDown;

    void IPointerDownHandler.OnPointerDown(PointerData pointer) => OnPointerDown?.Invoke(pointer);
}

/// <summary>Tells a short tap from a finger that stays or moves.</summary>
public sealed class QuickClickDetector : Component, IPointerDownHandler, IPointerUpHandler
{
    [Optional] private float _clickThreshold = 0.2f;

    private double _pointerDownTime;

    public event Action? Clicked;

    public void OnPointerDown(PointerData pointer) => _pointerDownTime = Time.Now;

    public void OnPointerUp(PointerData pointer)
    {
        if (pointer.IsClickAllowed && Time.Now - _pointerDownTime <= _clickThreshold) Clicked?.Invoke();
    }
}
