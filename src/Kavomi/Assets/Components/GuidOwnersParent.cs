using Ravura.Models.ClientServer.Assets;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Finds the GUID owners below its object, also while it is itself switched off.</summary>
public abstract class GuidOwnersParent<T> : Component where T : GuidOwner
{
    public virtual T[] GetGuidOwners() => [.. Find(Transform)];

    public T? GetGuidOwnerByGuid(Guid guid) => Array.Find(GetGuidOwners(), owner => owner.Guid == guid);

    private static IEnumerable<T> Find(Transform transform) =>
        transform.SceneObject.GetComponents<T>().Concat(transform.Children.Where(child => child.SceneObject.IsActive).SelectMany(Find));
}

/// <summary>Holds the spawn positions of a set location.</summary>
[Downloadable]
public sealed class CharacterGuidOwnersParent : GuidOwnersParent<CharacterSpawnPositionBehaviour>
{
    [Optional] private CharacterSpawnPositionBehaviour[] _bakedGuidOwnersReferences = [];

    public override CharacterSpawnPositionBehaviour[] GetGuidOwners() =>
        _bakedGuidOwnersReferences.Length > 0 ? _bakedGuidOwnersReferences : _bakedGuidOwnersReferences = base.GetGuidOwners();

    public LightBehaviour? GetLightByGuid(Guid guid) => GetGuidOwners()
        .Select(position => position.LightGuidOwnersParent?.GetGuidOwnerByGuid(guid))
        .FirstOrDefault(light => light is not null);
}

/// <summary>Holds the lights of one spawn position, in the order of its record's light settings.</summary>
[Downloadable]
public sealed class LightGuidOwnersParent : GuidOwnersParent<LightBehaviour>
{
    private const float PERCENT = 100;

    /// <summary>Lights without a setting stay as they are.</summary>
    public void SetIntensities(IEnumerable<LightSettingsInfo> settings, float multiplier)
    {
        foreach (var (light, setting) in GetGuidOwners().Zip(settings))
            light.LightComponent.Intensity = setting.Intensity / PERCENT * multiplier;
    }

    public void Apply(IEnumerable<LightSettingsInfo> settings)
    {
        foreach (var (light, setting) in GetGuidOwners().Zip(settings))
        {
            // The short forms have one digit for each channel.
            var digits = setting.Color ?? "";
            if (digits.Length is 3 or 4) digits = string.Concat(digits.Select(digit => $"{digit}{digit}"));
            if (!Color.TryParse("#" + digits, null, out var color)) Log.Error("Hexadecimal string for light settings color is incorrect.");
            else (light.LightComponent.Color, light.LightComponent.Intensity) = (color, setting.Intensity / PERCENT);
        }
    }
}
