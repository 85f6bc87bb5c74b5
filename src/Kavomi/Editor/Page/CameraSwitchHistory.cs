/*
 * Keeps one camera number per set location in memory. Save overwrites the number stored before,
 * and GetCamera gives 0 for a location that has none, without throwing.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>The camera that was last chosen for each set location.</summary>
public interface ICameraSwitchingHistory
{
    void Save(long setLocationId, long cameraIndex);

    long GetCamera(long setLocationId);
}

public sealed class CameraSwitchHistory : ICameraSwitchingHistory
{
    private readonly Dictionary<long, long> _setLocationIdToCameraId = [];

    public void Save(long setLocationId, long cameraIndex) => _setLocationIdToCameraId[setLocationId] = cameraIndex;

    public long GetCamera(long setLocationId) => _setLocationIdToCameraId.GetValueOrDefault(setLocationId);
}
