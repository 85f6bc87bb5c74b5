/*
 * Copies a spawn position's lights for one character and keeps them at its hips, turned like the
 * holder. Change makes the copy, and until then the other methods do nothing. HangOn moves the
 * copy between hips and holder as bodies come and go, while FollowRotation resets its rotation in
 * each late update.
 */
using Ravura.Models.ClientServer.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Assets;

/// <summary>A character's own copy of a spawn position's lights. It goes with the hips, but does not swing with them.</summary>
internal sealed class CharacterLights(Transform holder)
{
    private const float INTENSITY_MULTIPLIER = 2;
    private const float MID_DAY = 0.5f;

    private LightGuidOwnersParent? _copy;
    private LightSettingsInfo[] _settings = [];

    public void Change(LightGuidOwnersParent source, LightSettingsInfo[] settings, Transform? hip)
    {
        // Only the GUIDs are compared, and sorted, so the same lights in another order keep the
        // present copy.
        var isHeldAlready = _copy != null && GuidsOf(settings).SequenceEqual(GuidsOf(_settings));
        if (isHeldAlready) return;

        if (_copy != null) _copy.SceneObject.DestroyNow();
        _settings = settings;
        _copy = source.SceneObject.Copy(holder).GetComponent<LightGuidOwnersParent>()!;
        _copy.SceneObject.GetOrAddComponent<FollowRotation>().SetTarget(holder);
        HangOn(hip);
        ShineOnOwnLayer();
        _copy.SceneObject.SetActive(true);
    }

    /// <param name="hip">Null parks the lights on the holder, where they outlive the body.</param>
    public void HangOn(Transform? hip)
    {
        if (_copy == null || holder == null) return;

        var parent = hip ?? holder;
        _copy.Transform.SetParent(parent);
        (_copy.Transform.Position, _copy.Transform.Rotation) = (parent.Position, holder.Rotation);
    }

    public void ShineOnOwnLayer()
    {
        if (_copy == null) return;

        // A mask with the single bit of the holder's layer: layer 8 gives 256.
        foreach (var light in _copy.GetGuidOwners()) light.LightComponent.CullingMask = 1 << holder.SceneObject.Layer;
    }

    public void UpdateIntensity(float timeOfDay)
    {
        // The factor is lowest at mid-day and grows evenly to both sides: 0.5 gives 0.5, 0.25
        // gives 1, and 0 or 1 gives 1.5.
        if (_copy != null) _copy.SetIntensities(_settings, INTENSITY_MULTIPLIER * MathF.Abs(MID_DAY - timeOfDay) + MID_DAY);
    }

    private static IEnumerable<Guid> GuidsOf(LightSettingsInfo[] settings) => settings.Select(light => light.EngineGuid).Order();
}

/// <summary>Keeps its object turned like another one.</summary>
public sealed class FollowRotation : Component
{
    private Transform? _target;

    public void SetTarget(Transform? target) => _target = target;

    protected override void OnLateUpdate()
    {
        if (_target != null) Transform.Rotation = _target.Rotation;
    }
}
