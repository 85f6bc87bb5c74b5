using System.Numerics;
using Engine.Rendering;
using Modules.LevelManaging.Assets;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

internal static class PlaceExtensions
{
    /// <summary>Turns by angles in degrees, about the object's own axes or those of the world.</summary>
    public static void Turn(this Transform transform, Vector3 degrees, bool isLocal)
    {
        if (isLocal) transform.Rotate(degrees);
        else transform.Rotation = Rotations.FromEuler(degrees) * transform.Rotation;
    }

    /// <summary>The first material of each object, as its renderer's own copy.</summary>
    public static Material[] GetOwnMaterials(this IEnumerable<SceneObject> objects) =>
        [.. objects.Select(each => each.GetComponent<Renderer>()?.Materials.FirstOrDefault()).OfType<Material>()];

    /// <summary>The source on which the level's music plays; null where no level can play. Scenes of places know no services.</summary>
    public static AudioSource? FindSongSource() => World.Current.Scenes.FindComponent<AudioSourceManager>()?.SongAudioSource;
}
