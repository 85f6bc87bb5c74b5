/*
 * Places a pooled rectangle over each caption and passes its touches on as events that carry the
 * caption's id. SetupCaptionsProjection rebuilds the set for an event; Refresh moves the existing
 * rectangles to where the caption assets now are. CaptionProjection does the placing and the
 * distance measurement, and finds its asset by id at each refresh.
 */
using System.Numerics;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Level.Full;

namespace UIManaging.Pages.PostRecordEditor.Captions;

/// <summary>
/// Keeps a touchable rectangle over each caption of the target event, since the captions themselves are only in the
/// picture.
/// </summary>
public sealed class CaptionProjectionManager : Component
{
    [Expected] private SceneObject _template = null!;
    [Expected] private CaptionProjectionToScreenHelper _screenHelper = null!;

    private readonly List<CaptionProjection> _captionProjections = [];

    public event Action<long>? ProjectionClicked;
    public event Action<long>? ProjectionDragBegin;

    public IEnumerable<CaptionProjection> CurrentProjections => _captionProjections;

    /// <summary>
    /// Made on first use, since a field initializer could not reach _template and Transform.
    /// </summary>
    private ComponentPool<CaptionProjection> Pool => field ??= new ComponentPool<CaptionProjection>(_template, Transform);

    public void SetupCaptionsProjection(IEnumerable<CaptionFullInfo>? captions)
    {
        _captionProjections.ForEach(Pool.Despawn);
        _captionProjections.Clear();
        // Sized and scaled before the Refresh below computes positions.
        _screenHelper.Init();
        foreach (var caption in captions ?? [])
        {
            var projection = Pool.Spawn();
            // A pooled object may come back at another place among its siblings; this restores the
            // order of the captions.
            projection.Transform.SetAsLastSibling();
            // The lambdas look up the events at the time of the touch, so subscribers may come
            // later than this call.
            projection.Init(caption.Id, id => ProjectionClicked?.Invoke(id), id => ProjectionDragBegin?.Invoke(id));
            _captionProjections.Add(projection);
        }

        Refresh();
    }

    public void Refresh() => _captionProjections.ForEach(projection => projection.Refresh());
}

/// <summary>The touchable place of one caption.</summary>
public sealed class CaptionProjection : Component, IPointerClickHandler, IBeginDragHandler, IDragHandler
{
    /// <summary>A small caption is still large enough for a finger.</summary>
    private static readonly Vector2 MIN_SIZE = new(140);

    [Inject] private IEventAssetProvider _levelManager = null!;

    private Action<long>? _clicked;
    private Action<long>? _dragBegin;

    public long CaptionId { get; private set; }

    public RectTransform RectTransform => SceneObject.Rect!;

    public void Init(long captionId, Action<long> clicked, Action<long> dragBegin) =>
        (CaptionId, _clicked, _dragBegin) = (captionId, clicked, dragBegin);

    public void Refresh()
    {
        var asset = Array.Find(_levelManager.GetCurrentCaptionAssets(), caption => caption.Id == CaptionId);
        // A caption without an asset loses its rectangle until a later refresh finds one.
        SceneObject.SetActive(asset is not null);
        if (asset is null) return;

        asset.ForceRefresh();
        var target = asset.CaptionView.RectTransform;
        // Each axis is raised on its own: 300 by 60 becomes 300 by 140.
        RectTransform.SetSize(Vector2.Max(target.Size, MIN_SIZE));
        RectTransform.LocalRotation = target.LocalRotation;
        RectTransform.LocalPosition = new Vector3(
            RectTransform.GetLocalPositionFromNormalized(asset.RepresentedModel.GetNormalizedPosition()), 0);
    }

    /// <summary>From the nearest point of the caption, in units of the screen.</summary>
    public float DistanceTo(Vector2 point)
    {
        // In local space the rotated rectangle is upright, so a clamp gives its nearest point. For
        // corners at -70 and 70 the point (110, 100) is 50 away from (70, 70), or 25 at a scale of
        // 0.5.
        var local = RectTransform.InverseTransformPoint(new Vector3(point, 0)).AsVector2();
        var nearest = Vector2.Clamp(local, RectTransform.Rect.Min, RectTransform.Rect.Min + RectTransform.Size);
        return Vector2.Distance(local, nearest) * RectTransform.WorldScale.X;
    }

    public void OnPointerClick(PointerData pointer) => _clicked?.Invoke(CaptionId);

    public void OnBeginDrag(PointerData pointer) => _dragBegin?.Invoke(CaptionId);

    public void OnDrag(PointerData pointer) { }

    /// <summary>
    /// Paired with OnDisabled, so the dispatcher does not keep hidden rectangles.
    /// </summary>
    protected override void OnEnabled() => GestureDispatcher.Current.PassThroughObjects.Add(SceneObject);

    protected override void OnDisabled() => GestureDispatcher.Current.PassThroughObjects.Remove(SceneObject);
}
