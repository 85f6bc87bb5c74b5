using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The one way to the level that is being made. Ask for a single facet where that is enough.</summary>
public interface ILevelManager : ILevelRecorder, ILevelPlayer, ILevelEditor, ICameraControl, IEventAssetProvider, ILevelCharactersManager
{
    event Action RequestPlayerCenterFaceStarted;
    event Action RequestPlayerCenterFaceFinished;
    event Action RequestPlayerNeedsBetterLightingStarted;
    event Action RequestPlayerNeedsBetterLightingFinished;

    /// <summary>Called by each editing page before it sets the current level.</summary>
    void Initialize(MetadataStartPack metadataStartPack);

    /// <summary>Stops the event that is loading, then cleans up.</summary>
    void CancelLoading();

    /// <summary>Deletes all takes on this device, and the copy of the level that outlives a crash.</summary>
    void ClearTempFiles();
}
