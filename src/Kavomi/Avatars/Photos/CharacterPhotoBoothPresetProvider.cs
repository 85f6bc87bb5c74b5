using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Modules.PhotoBooth.Character;

public sealed class CharacterPhotoBoothPreset
{
    [Optional] public Vector2 Resolution { get; set; } = new(128, 128);
    [Optional] public float FieldOfView { get; set; } = 45;

    /// <summary>Where the camera stands; a child of the booth, so that it moves and turns with it.</summary>
    [Expected] public SceneObject Location { get; set; } = null!;
}

/// <summary>Where the booth's camera stands for each race and framing.</summary>
public sealed class CharacterPhotoBoothPresetProvider : Component, IPhotoBoothPresetProvider<BodyDisplayMode, CharacterPhotoBoothPreset>
{
    [Expected] private List<RaceSpecificPresets<BodyDisplayMode, CharacterPhotoBoothPreset>> _racePresets = [];

    private Dictionary<(long, BodyDisplayMode), CharacterPhotoBoothPreset>? _presetsMap;

    public bool TryGetPreset(long raceId, BodyDisplayMode key, [NotNullWhen(true)] out CharacterPhotoBoothPreset? preset)
    {
        _presetsMap ??= RaceSpecificPresets<BodyDisplayMode, CharacterPhotoBoothPreset>.ToMap(_racePresets);
        return _presetsMap.TryGetValue((raceId, key), out preset);
    }
}
