/*
 * Creates one scene object with a depth-of-field volume and passes values on to the volume's
 * profile. Switching the effect touches the volume alone, so focal length, focus distance and
 * dimming can be set while it is off and are kept.
 */
using Engine.Files;
using Engine.Rendering;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Owns the depth-of-field effect of the level scene.</summary>
internal sealed class CameraDofManager
{
    private const string VOLUME_PROFILE_PATH = "PostProcessingProfiles/DoFProfile";

    private readonly DepthOfFieldVolume _volume;

    public CameraDofManager()
    {
        var holder = new SceneObject("CameraDepthOfFieldVolume");
        // The volume is created once in this constructor and held for good, so it must outlive the
        // scene.
        holder.SurviveSceneLoads();
        _volume = holder.AddComponent<DepthOfFieldVolume>();
        _volume.Profile = Resources.Load<DepthOfFieldProfile>(VOLUME_PROFILE_PATH);
        _volume.Enabled = false;
    }

    public float GetDepthOfField() => _volume.Profile.FocalLength;

    public void SetDepthOfField(float focalLength) => _volume.Profile.FocalLength = focalLength;

    public void SetFocusDistance(float distance) => _volume.Profile.FocusDistance = distance;

    public void SetDimming(float dimming) => _volume.Profile.Dimming = dimming;

    public void SwitchDoF(bool isOn) => _volume.Enabled = isOn;
}
