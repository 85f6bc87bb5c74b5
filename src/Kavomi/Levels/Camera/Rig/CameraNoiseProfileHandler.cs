using Engine.CameraRig;
using Engine.Files;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Gives all orbits of the rig the same shake.</summary>
internal sealed class CameraNoiseProfileHandler(FreeLookRig rig)
{
    public event Action<int>? NoiseProfileChanged;

    /// <summary>Events store the index, so new profiles get names that sort behind the others.</summary>
    public NoiseProfile[] NoiseProfiles { get; } = Resources.LoadAll<NoiseProfile>("Noise/");

    public int CurrentNoiseProfileId { get; private set; }

    public void SetNoiseProfile(int index)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, NoiseProfiles.Length);

        foreach (var orbit in rig.Orbits) orbit.Noise = NoiseProfiles[index];
        CurrentNoiseProfileId = index;
        NoiseProfileChanged?.Invoke(index);
    }
}
