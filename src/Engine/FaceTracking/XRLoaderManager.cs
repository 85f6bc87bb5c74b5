using System.Collections;
using Engine.FaceTracking;

namespace Engine;

/// <summary>Says whether this device can track faces. Camera and networks are opened later, when tracking begins.</summary>
public sealed class XRLoaderManager
{
    public static XRLoaderManager Current => World.Current.Get<XRLoaderManager>();

    /// <summary>The folder of the networks; null when they are missing.</summary>
    public string? ActiveLoader { get; private set; }

    public IEnumerator InitializeLoader()
    {
        if (Directory.Exists(RestingFace.Folder)) ActiveLoader = RestingFace.Folder;
        yield break;
    }
}
