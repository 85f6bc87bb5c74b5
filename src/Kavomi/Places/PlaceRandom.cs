/*
 * Draws random numbers, array items and points in a ball from the shared generator.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Chances of the places' behaviours, both ends included.</summary>
internal static class PlaceRandom
{
    public static float Between(float min, float max) => min + (max - min) * Random.Shared.NextSingle();

    /// <summary>
    /// An empty array throws, as there is no item 0.
    /// </summary>
    public static T Pick<T>(T[] items) => items[Random.Shared.Next(items.Length)];

    public static Vector3 InsideBall(float radius)
    {
        Vector3 point;
        // Points of the cube outside the unit ball are drawn again, which spreads the rest evenly;
        // about half pass.
        do point = new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1));
        while (point.LengthSquared() > 1);
        return point * radius;
    }
}
