using System.Numerics;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Films;

/// <summary>
/// The camera for some beats. It goes round a point: by degrees to the side and upwards, at a distance in metres; from
/// one such view it glides to another.
/// </summary>
[Element("shot", Is3D = true)]
internal sealed class Shot : Component
{
    private const float BREATH = 0.006f;

    /// <summary>The share of the picture that stays free above the heads, for a caption.</summary>
    private const float HEADROOM = 0.24f;

    [Expected] public float Beats { get; set; }

    /// <summary>Degrees to the side, degrees upwards, metres.</summary>
    [Expected] public Vector3 From { get; set; }

    [Optional] public Vector3? To { get; set; }

    /// <summary>The point in the middle of the picture; without one, heads are where they look best.</summary>
    [Optional] public Vector3? At { get; set; }

    [Optional] public Vector3? ToPoint { get; set; }

    [Optional] public float Lens { get; set; } = 36;

    [Optional] public float ToLens { get; set; }

    /// <summary>How much the background blurs, 0 to 250.</summary>
    [Optional] public float Blur { get; set; }

    /// <summary>Degrees by which the camera leans to the side.</summary>
    [Optional] public float Lean { get; set; }

    /// <param name="height">Of the tallest actor.</param>
    public void Film(Camera camera, float share, double seconds, float height)
    {
        var eased = share * share * (3 - 2 * share);
        var view = Vector3.Lerp(From, To ?? From, eased);
        var lens = float.Lerp(Lens, ToLens > 0 ? ToLens : Lens, eased);
        var usual = new Vector3(0, height - HEADROOM * 2 * view.Z * MathF.Tan(lens * MathF.PI / 360), 0);
        var point = Vector3.Lerp(At ?? usual, ToPoint ?? At ?? usual, eased);
        // A hand that holds the camera is never quite still.
        point += BREATH * new Vector3((float)Math.Sin(seconds * 1.7), (float)Math.Sin(seconds * 2.3 + 1), 0);
        camera.Transform.EulerAngles = new Vector3(view.Y, view.X, Lean);
        camera.Transform.Position = point - camera.Transform.Forward * view.Z;
        camera.FieldOfView = lens;
        (camera.FocusDistance, camera.FocalLength) = (Blur > 0 ? view.Z : 0, Blur);
    }
}
