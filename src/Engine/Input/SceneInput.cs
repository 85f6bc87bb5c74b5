using Engine.UI;

namespace Engine.Input;

/// <summary>
/// What scenery made for keyboard and mouse reads. As on a phone all axes rest, Shift is up and there is no pointer to
/// seize; a touch on the scene counts as the button.
/// </summary>
public sealed class SceneInput
{
    private readonly Dictionary<string, float> _axes = [];

    public static SceneInput Current => World.Current.Get<SceneInput>();

    public bool IsShiftHeld { get; set; }

    /// <summary>Asked for by scenery; the pointer belongs to the app all the same.</summary>
    public bool IsPointerLocked { get; set; }

    /// <summary>A touch on the scene began in this frame.</summary>
    public bool WasPressed
    {
        get
        {
            var touches = InputQueue.Current.Touches;
            for (var i = 0; i < touches.Count; i++)
            {
                if (touches[i] is { Phase: TouchPhase.Began, IsFromWheel: false } touch && IsOnScene(touch)) return true;
            }

            return false;
        }
    }

    public bool WasReleased => InputQueue.Current.Touches is [.., { IsOver: true }];

    public float GetAxis(string name) => _axes.GetValueOrDefault(name);

    /// <summary>For devices that have the axis.</summary>
    public void SetAxis(string name, float value) => _axes[name] = value;

    private static bool IsOnScene(Touch touch) =>
        EventSystem.Current.HitsAt(touch.Position) is not [var top, ..]
            || EventSystem.FindHandler<IPointerDownHandler>(top.SceneObject) is null;
}
