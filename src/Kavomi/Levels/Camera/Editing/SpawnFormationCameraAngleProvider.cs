/*
 * Looks up the angle by which the camera turns away from a character's front, given the formation
 * and the character's number in it. The provider searches the setup asset, whose nested data types
 * hold an unsigned-looking angle and a direction that gives it its sign, and falls back to the
 * asset's default.
 */
namespace Modules.LevelManaging.Editing.CameraManaging;

public interface ISpawnFormationCameraAngleProvider
{
    /// <summary>Degrees from the character's front at which nobody else of the formation stands in the way.</summary>
    float GetAngle(long spawnFormationId, int characterSequenceNumber);
}

public sealed class SpawnFormationCameraAngleProvider(SpawnFormationCameraSetup setup) : ISpawnFormationCameraAngleProvider
{
    /// <summary>
    /// The id is compared with the number behind FormationType, so those numbers must match the
    /// formation ids. The first match wins: 30 with FromRight gives -30.
    /// </summary>
    public float GetAngle(long spawnFormationId, int characterSequenceNumber) => setup.FormationSetups
        .Where(formation => (long)formation.FormationType == spawnFormationId)
        .SelectMany(formation => formation.CameraSettings)
        .FirstOrDefault(settings => settings.CharacterSequenceNumber == characterSequenceNumber) is { } found
            ? found.ViewAngle * (int)found.ViewDirection
            : setup.DefaultAngle;
}

/// <summary>From where the camera first sees each character of each formation.</summary>
public sealed class SpawnFormationCameraSetup : DataAsset
{
    /// <summary>
    /// Used as it stands, without a direction, so its own sign decides the side.
    /// </summary>
    [Optional] public float DefaultAngle { get; set; }

    [Expected] public SpawnFormationCameraData[] FormationSetups { get; set; } = [];
}

public sealed class SpawnFormationCameraData
{
    [Expected] public FormationType FormationType { get; set; }

    [Expected] public CameraSettings[] CameraSettings { get; set; } = [];
}

public sealed class CameraSettings
{
    [Expected] public long CharacterSequenceNumber { get; set; }

    [Expected] public float ViewAngle { get; set; }

    [Expected] public CameraViewDirection ViewDirection { get; set; }
}

/// <summary>
/// The numbers are factors in GetAngle, not mere labels; changing them turns or scales the angles.
/// </summary>
public enum CameraViewDirection
{
    FromRight = -1,
    FromLeft = 1,
}
