using System.Numerics;

namespace Engine.UI;

/// <summary>One finger's way over the user interface, from its press to its release.</summary>
public sealed class PointerData
{
    public long Id { get; init; }

    /// <summary>Screen units from the lower left corner.</summary>
    public Vector2 Position { get; set; }

    public Vector2 PressPosition { get; init; }

    /// <summary>Movement since the last event, up positive.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>2 for the second of two quick taps, and so on.</summary>
    public int ClickCount { get; set; } = 1;

    /// <summary>Steps of the wheel, up positive. Fingers on a touchpad send many small parts of them.</summary>
    public Vector2 WheelSteps { get; init; }

    /// <summary>For what moves one by one: whole steps of the wheel, and a single one for each gesture on a touchpad.</summary>
    public Vector2 WheelNotches { get; init; }

    /// <summary>The steps come from fingers on a touchpad: one for each ten pixels of their way.</summary>
    public bool IsTouchpad { get; init; }

    public bool IsDragging { get; internal set; }

    /// <summary>Long presses and gestures that have had their effect take the click away.</summary>
    public bool IsClickAllowed { get; set; } = true;

    /// <summary>The system has taken the finger for a gesture of its own, so that what it did here was not meant.</summary>
    public bool IsCanceled { get; internal set; }

    /// <summary>The topmost touch target at the press.</summary>
    public SceneObject? PressedObject { get; init; }

    /// <summary>The topmost touch target now.</summary>
    public SceneObject? CurrentObject { get; set; }

    /// <summary>
    /// Who hears of the drag. Handing it on in the potential drag or at its begin moves all of it there, while dragging the rest.
    /// </summary>
    public SceneObject? DragTarget { get; set; }
}

/// <summary>Base of the interfaces by which components hear of pointers. The nearest object above the touched one gets the event.</summary>
public interface IPointerHandler;

public interface IPointerDownHandler : IPointerHandler
{
    void OnPointerDown(PointerData pointer);
}

/// <summary>Goes to the object that got the press, wherever the finger leaves; also when a drag takes the touch away.</summary>
public interface IPointerUpHandler : IPointerHandler
{
    void OnPointerUp(PointerData pointer);
}

public interface IPointerClickHandler : IPointerHandler
{
    void OnPointerClick(PointerData pointer);
}

/// <summary>
/// Hears of each press on anything inside it, before whoever is pressed: time to stop a running motion. A press that does
/// so counts as nothing else once the click is taken away.
/// </summary>
public interface IPressInsideHandler : IPointerHandler
{
    void OnPressInside(PointerData pointer);
}

/// <summary>The press may become a drag of this object.</summary>
public interface IPotentialDragHandler : IPointerHandler
{
    void OnPotentialDrag(PointerData pointer);
}

public interface IBeginDragHandler : IPointerHandler
{
    void OnBeginDrag(PointerData pointer);
}

public interface IDragHandler : IPointerHandler
{
    void OnDrag(PointerData pointer);
}

/// <summary>Is pulled down itself where a list inside it stands at its start, as a sheet is.</summary>
public interface IPullDownHandler : IDragHandler;

public interface IEndDragHandler : IPointerHandler
{
    void OnEndDrag(PointerData pointer);
}

public interface IWheelHandler : IPointerHandler
{
    void OnWheel(PointerData pointer);
}
