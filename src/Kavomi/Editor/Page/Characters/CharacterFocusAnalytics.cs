/*
 * Reports a change of the camera focus as one analytics event, with the sequence number as its
 * only property.
 */
using Modules.Amplitude;

namespace UIManaging.Pages.LevelEditor;

internal static class CharacterFocusAnalytics
{
    public static void LogCharacterFocusChanged(this AmplitudeManager amplitudeManager, int sequenceNumber) =>
        amplitudeManager.LogEventWithEventProperties(
            "character_focus_changed", new Dictionary<string, object> { ["Character Sequence Number"] = sequenceNumber });
}
