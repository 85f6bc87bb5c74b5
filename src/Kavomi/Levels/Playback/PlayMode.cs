namespace Modules.LevelManaging.Editing.Players.EventPlaying;

public enum PlayMode
{
    /// <summary>The scene is live before a take: no sound, no face, and the camera at the start of its template.</summary>
    PreRecording = 0,

    /// <summary>All but the voice track plays, and the camera follows its template.</summary>
    Recording = 1,

    Preview = 2,

    /// <summary>The camera follows its template instead of the recorded animation.</summary>
    PreviewWithCameraTemplate = 3,

    StayOnFirstFrame = 4,
    PreviewLoop = 5,
}
