using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Decides where one kind of asset stands in its own timeline when a take begins and when it ends, in milliseconds.</summary>
public interface IAssetCueManager
{
    void SetupActivationCues(Event recordingEvent);

    /// <summary>An end cue may lie beyond the end of its asset.</summary>
    void SetupEndCues(Event recordedEvent);
}

/// <summary>Sets the cues that make consecutive takes play as one performance.</summary>
public sealed class ActivationCueManager(IAssetCueManager[] assetCueManagers, AudioCueManager audioCueManager)
{
    public void SetupActivationCues(Event recordingEvent)
    {
        foreach (var manager in assetCueManagers) manager.SetupActivationCues(recordingEvent);
    }

    public void SetupEndCues(Event recordedEvent)
    {
        foreach (var manager in assetCueManagers) manager.SetupEndCues(recordedEvent);
    }

    /// <summary>Where the music would begin if the take were recorded now.</summary>
    public int GetMusicActivationCue(Event recordingEvent) => audioCueManager.GetMusicActivationCue(recordingEvent);
}
