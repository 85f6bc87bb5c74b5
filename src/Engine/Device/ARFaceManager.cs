namespace Engine;

/// <summary>The faces that came, moved and went in one frame. Every tracked face counts as updated in every frame.</summary>
public readonly record struct ARFacesChanged(IReadOnlyList<ARFace> Added, IReadOnlyList<ARFace> Updated, IReadOnlyList<ARFace> Removed);

/// <summary>Passes on the faces that a tracker finds. Without a tracker it stays silent, so nothing may wait for it.</summary>
public sealed class ARFaceManager
{
    public event Action<ARFacesChanged>? FacesChanged;

    public bool Enabled { get; set; }

    public void Report(ARFacesChanged changes)
    {
        if (Enabled) FacesChanged?.Invoke(changes);
    }
}
