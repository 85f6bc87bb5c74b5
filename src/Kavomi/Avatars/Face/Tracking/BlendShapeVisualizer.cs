using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;
using static Modules.FaceAndVoice.Face.Tracking.BlendShapesConstants;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Puts the user's tracked face onto a character's mesh while it is enabled. It writes before the face recorder reads.</summary>
[Order(-10)]
[Needs(typeof(ARFace))]
public abstract class BlendShapeVisualizer : Component
{
    protected const float CUSTOM_BLENDSHAPE_VALUE = 0;

    private static readonly string[] CUSTOM_BLEND_SHAPES =
    [
        CustomBlendShapes.EYE_BLINK_SQUINT_CORR_LEFT, CustomBlendShapes.EYE_BLINK_SQUINT_CORR_RIGHT,
        CustomBlendShapes.MOUTH_UPPER_SMILE_CORR_LEFT, CustomBlendShapes.MOUTH_UPPER_SMILE_CORR_RIGHT,
    ];

    private readonly Dictionary<string, int> _knownIndices = [];
    private Mesh? _knownMesh;
    private LivelyFace? _livelyFace;
    private ARFace? _face;

    public event Action? RequestPlayerCenterFaceStarted;

    public event Action? RequestPlayerCenterFaceFinished;

    public event Action? RequestPlayerNeedsBetterLightingStarted;

    public event Action? RequestPlayerNeedsBetterLightingFinished;

    protected SkinnedMeshRenderer? FaceMeshRenderer { get; private set; }

    /// <summary>Null when there is none, or none any more.</summary>
    protected ARFace? Face
    {
        get => _face != null ? _face : null;
        set => _face = value;
    }

    /// <summary>Call it again whenever the character's mesh changes.</summary>
    public void Init(SkinnedMeshRenderer? faceMesh)
    {
        _livelyFace?.LetGo(this);
        (FaceMeshRenderer, _livelyFace) = (faceMesh, faceMesh?.GetComponent<LivelyFace>());
    }

    public void SetArFace(ARFace? face)
    {
        if (face != null) (Face, face.DestroyOnRemoval) = (face, false);
        OnEnabled();
    }

    protected override void OnEnabled() => SetVisible(true);

    protected override void OnDisabled() => _livelyFace?.LetGo(this);

    protected override void OnLateUpdate()
    {
        // A face that is no longer seen must not freeze in its last expression.
        if (!IsFaceDriven) _livelyFace?.LetGo(this);
        // Tracking doesn't tell where the eyes look: they would go on looking aside.
        else if (_livelyFace?.Hold(this) == true) _livelyFace.Rest();
        UpdateFaceFeatures();
    }

    protected abstract bool IsFaceDriven { get; }

    protected virtual void UpdateFaceFeatures() => UpdateCustomBlendShapes();

    /// <summary>Keeps the correction shapes at rest.</summary>
    protected void UpdateCustomBlendShapes()
    {
        foreach (var name in CUSTOM_BLEND_SHAPES) FaceMeshRenderer!.SetBlendShapeWeight(GetBlendShapeIndex(name), CUSTOM_BLENDSHAPE_VALUE);
    }

    protected void SetVisible(bool visible)
    {
        if (FaceMeshRenderer != null) FaceMeshRenderer.Enabled = visible;
    }

    protected bool IsBlendShapeMeshValid() => FaceMeshRenderer != null && FaceMeshRenderer is { Enabled: true, Mesh: not null };

    /// <summary>-1 when the mesh has no such shape.</summary>
    protected int GetBlendShapeIndex(string blendShapeName)
    {
        var mesh = FaceMeshRenderer!.Mesh!;
        if (_knownMesh != mesh)
        {
            _knownMesh = mesh;
            _knownIndices.Clear();
        }

        if (!_knownIndices.TryGetValue(blendShapeName, out var index))
            _knownIndices[blendShapeName] = index = mesh.FindBlendShape(FaceBlendShapeMap.BLEND_SHAPE_PREFIX + blendShapeName);
        return index;
    }

    protected void PlayerNeedsToCenterFaceStart() => RequestPlayerCenterFaceStarted?.Invoke();

    protected void OnPlayerNeedsToCenterFaceFinished() => RequestPlayerCenterFaceFinished?.Invoke();

    protected void PlayerNeedsBetterLightingStarted() => RequestPlayerNeedsBetterLightingStarted?.Invoke();

    protected void OnPlayerNeedsBetterLightingFinished() => RequestPlayerNeedsBetterLightingFinished?.Invoke();
}

public static class BlendShapeVisualizerExtensions
{
    public static BlendShapeVisualizer AddOrGetBlendShapeVisualizer(this SceneObject target) =>
        target.GetOrAddComponent<ARCoreBlendShapeVisualizer>();
}
