/*
 * Starts the XR loader from a routine: OnStarted launches it, it lets some frames pass, waits for
 * the loader, then looks whether one became active.
 */
using System.Collections;

namespace Modules.FaceAndVoice.Face.Facade;

/// <summary>Prepares face tracking once the level editor stands.</summary>
public sealed class XRInitializer : Component
{
    protected override void OnStarted() => RoutineSource.Instance.StartRoutine(Initialize());

    private static IEnumerator Initialize()
    {
        yield return Wait.EndOfFrame;
        yield return null;
        yield return Wait.EndOfFrame;

        var loaders = XRLoaderManager.Current;
        yield return loaders.InitializeLoader();
        // A missing loader is only logged here; nothing is thrown.
        if (loaders.ActiveLoader is null) Log.Error("### Initializing XR Failed. Check Editor or Player log for details.");
    }
}
