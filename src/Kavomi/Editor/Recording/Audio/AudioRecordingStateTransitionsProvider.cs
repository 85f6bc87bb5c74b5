using System.Diagnostics.CodeAnalysis;
using Modules.LevelManaging.Editing;

namespace UIManaging.Pages.LevelEditor;

/// <summary>For each change of the audio state, the panel's animation and how long it lasts.</summary>
public sealed class AudioRecordingStateTransitionsProvider : DataAsset
{
    [Expected] public AudioRecordingStateTransition[] Transitions { get; set; } = [];

    public bool TryGetTransition(
        AudioRecordingState source, AudioRecordingState destination, [NotNullWhen(true)] out AudioRecordingStateTransition? transition)
    {
        transition = Transitions.SingleOrDefault(row => row.Source == source && row.Destination == destination);
        return transition is not null;
    }
}

public sealed class AudioRecordingStateTransition
{
    [Expected] public AudioRecordingState Source { get; set; }

    [Expected] public AudioRecordingState Destination { get; set; }

    /// <summary>The name of the object whose sequencer plays; empty for none.</summary>
    [Optional] public string TweenId { get; set; } = "";

    [Optional] public bool Forward { get; set; } = true;

    [Optional] public bool Instant { get; set; }

    [Optional] public float Duration { get; set; } = 0.5f;
}
