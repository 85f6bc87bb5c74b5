/*
 * Ties a tracked face to a mesh: Init chooses the mesh and its LivelyFace, SetArFace supplies the
 * tracked face, and each late update then holds or releases the LivelyFace and refreshes the
 * features. This base class writes only the four correction shapes, at zero; derived classes can
 * override UpdateFaceFeatures to write more. They can also raise the centring and lighting events
 * through the protected methods, since nothing here does.
 */
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;

namespace Modules.FaceAndVoice.Face.Playing;

/// <summary>Puts the user's tracked face onto a character's mesh while it is enabled. It writes before the face recorder reads.</summary>
[Order(-10)]
public class BlendShapeVisualizer : Component
{
    protected const float CUSTOM_BLENDSHAPE_VALUE = 0;

    private static readonly string[] CUSTOM_BLEND_SHAPES =
        ["eyeBlinkSquintCorrLeft", "eyeBlinkSquintCorrRight", "mouthUpperSmileCorrLeft", "mouthUpperSmileCorrRight"];

    private LivelyFace? _livelyFace;

    public event Action? RequestPlayerCenterFaceStarted;

    public event Action? RequestPlayerCenterFaceFinished;

    public event Action? RequestPlayerNeedsBetterLightingStarted;

    public event Action? RequestPlayerNeedsBetterLightingFinished;

    protected SkinnedMeshRenderer? FaceMeshRenderer { get; private set; }

    protected ARFace? Face { get; set; }

    public void Init(SkinnedMeshRenderer? faceMesh)
    {
        // The old mesh's LivelyFace is released before it is replaced, or it would stay held by
        // this component.
        _livelyFace?.LetGo(this);
        (FaceMeshRenderer, _livelyFace) = (faceMesh, faceMesh?.GetComponent<LivelyFace>());
    }

    public void SetArFace(ARFace? face)
    {
        // A null face leaves the earlier one in place and only shows the mesh. Clearing
        // DestroyOnRemoval keeps the face object alive when tracking drops it, so that Face stays
        // usable.
        if (face != null) (Face, face.DestroyOnRemoval) = (face, false);
        OnEnabled();
    }

    protected override void OnEnabled() => SetVisible(true);

    protected override void OnDisabled() => _livelyFace?.LetGo(this);

    protected override void OnLateUpdate()
    {
        if (Face != null) _livelyFace?.Hold(this);
        else _livelyFace?.LetGo(this);
        UpdateFaceFeatures();
    }

    /// <summary>Keeps the correction shapes at rest.</summary>
    protected virtual void UpdateFaceFeatures()
    {
        if (!IsBlendShapeMeshValid()) return;

        foreach (var name in CUSTOM_BLEND_SHAPES) FaceMeshRenderer!.SetBlendShapeWeight(GetBlendShapeIndex(name), CUSTOM_BLENDSHAPE_VALUE);
    }

    protected void SetVisible(bool visible)
    {
        if (FaceMeshRenderer != null) FaceMeshRenderer.Enabled = visible;
    }

    /// <summary>
    /// Must be true before GetBlendShapeIndex is called, which dereferences renderer and mesh
    /// without a check.
    /// </summary>
    protected bool IsBlendShapeMeshValid() => FaceMeshRenderer != null && FaceMeshRenderer is { Enabled: true, Mesh: not null };

    /// <summary>-1 when the mesh has no such shape.</summary>
    protected int GetBlendShapeIndex(string blendShapeName) =>
        FaceMeshRenderer!.Mesh!.FindBlendShape(FaceBlendShapeMap.BLEND_SHAPE_PREFIX + blendShapeName);

    /// <summary>
    /// An event can be raised only inside the class that declares it, so derived classes go through
    /// these four methods.
    /// </summary>
    protected void PlayerNeedsToCenterFaceStart() => RequestPlayerCenterFaceStarted?.Invoke();

    protected void OnPlayerNeedsToCenterFaceFinished() => RequestPlayerCenterFaceFinished?.Invoke();

    protected void PlayerNeedsBetterLightingStarted() => RequestPlayerNeedsBetterLightingStarted?.Invoke();

    protected void OnPlayerNeedsBetterLightingFinished() => RequestPlayerNeedsBetterLightingFinished?.Invoke();
}

public static class BlendShapeVisualizerExtensions
{
    public static BlendShapeVisualizer AddOrGetBlendShapeVisualizer(this SceneObject target) =>
        target.GetOrAddComponent<BlendShapeVisualizer>();
}
