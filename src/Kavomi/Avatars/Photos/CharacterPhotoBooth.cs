using System.Numerics;
using Common;
using Engine.Rendering;
using Modules.KavomiUMA;

namespace Modules.PhotoBooth.Character;

/// <summary>Walks up to a character and photographs it from the front with a camera of its own.</summary>
public sealed class CharacterPhotoBooth : Component
{
    [Expected] private Camera _camera = null!;
    [Expected] private CharacterPhotoBoothPresetProvider _presetProvider = null!;

    /// <summary>Turns with the booth for the time of a photo.</summary>
    [Optional] private SceneObject? _light;

    public Camera Camera => _camera;

    public int CullingMask
    {
        get => _camera.CullingMask;
        set => _camera.CullingMask = value;
    }

    /// <summary>The texture belongs to the caller. Null when the booth has no such framing.</summary>
    public Task<Texture?> GetPhotoAsync(
        long raceId, BodyDisplayMode mode, Vector3 characterPosition, Quaternion characterRotation, bool changeRenderScale)
    {
        if (!_presetProvider.TryGetPreset(raceId, mode, out var preset))
        {
            Log.Error($"[{nameof(CharacterPhotoBooth)}] Preset for race {raceId}, mode {mode} not found");
            return Task.FromResult<Texture?>(null);
        }

        Transform.Position = characterPosition;
        if (_light != null) Transform.Rotation = _light.Transform.Rotation = characterRotation * Rotations.FromEuler(0, 180, 0);
        _camera.FieldOfView = preset.FieldOfView;
        (_camera.Transform.Position, _camera.Transform.Rotation) = (preset.Location.Transform.Position, preset.Location.Transform.Rotation);
        try
        {
            // The camera's object stays switched off: an active camera without a target would draw into the window.
            var renderScale = changeRenderScale
                ? Constants.ThumbnailSettings.CHARACTER_PHOTO_BOOTH_RENDER_SCALE
                : Camera.Quality.RenderScale;
            var photo = _camera.TakePicture((int)preset.Resolution.X, (int)preset.Resolution.Y, renderScale: renderScale);
            return Task.FromResult<Texture?>(photo);
        }
        finally
        {
            if (_light != null) _light.Transform.Rotation = Quaternion.Identity;
        }
    }
}
