using System.Numerics;

namespace Engine.CameraRig;

/// <summary>A kind of camera shake, made of layers of smooth noise. Without layers the camera is still.</summary>
public sealed class NoiseProfile : DataAsset
{
    [Optional] public NoiseLayer[] Layers { get; set; } = [];

    /// <summary>The same time always gives the same shake.</summary>
    internal (Vector3 Position, Vector3 Rotation) Evaluate(double time)
    {
        var (position, rotation) = (Vector3.Zero, Vector3.Zero);
        for (var i = 0; i < Layers.Length; i++)
        {
            var layer = Layers[i];
            position += layer.Position * Sample(time * layer.Frequency, i * 6);
            rotation += layer.Rotation * Sample(time * layer.Frequency, i * 6 + 3);
        }

        return (position, rotation);
    }

    private static Vector3 Sample(double at, int channel) => new(Perlin(at, channel), Perlin(at, channel + 1), Perlin(at, channel + 2));

    /// <summary>Gradient noise from -1 to 1.</summary>
    private static float Perlin(double at, int channel)
    {
        // The noise is 0 at whole numbers; shifted, the channels do not rest all at once.
        at += channel * 0.37;
        var cell = (int)Math.Floor(at);
        var t = (float)(at - cell);
        return 2 * float.Lerp(Slope(cell, channel) * t, Slope(cell + 1, channel) * (t - 1), Noise.Blend(t));
    }

    private static float Slope(int cell, int channel) => Noise.NumberOf(cell, channel) * 2 - 1;
}

public sealed class NoiseLayer
{
    /// <summary>Swings a second.</summary>
    [Expected] public float Frequency { get; set; }

    /// <summary>The widest move along each of the camera's axes, in metres.</summary>
    [Optional] public Vector3 Position { get; set; }

    /// <summary>The widest turn about each of them, in degrees.</summary>
    [Optional] public Vector3 Rotation { get; set; }
}
