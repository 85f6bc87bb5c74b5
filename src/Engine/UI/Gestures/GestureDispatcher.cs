using Engine.Input;

namespace Engine.UI;

/// <summary>Hands the fingers on the screen to the gesture recognizers that were added to it.</summary>
[Order(-1000)]
public sealed class GestureDispatcher : Component
{
    /// <summary>Objects with this tag let fingers through to the gestures, like those in <see cref="PassThroughObjects"/>.</summary>
    public const string PASS_THROUGH_TAG = "PassThrough";

    private readonly List<GestureRecognizer> _recognizers = [];

    /// <summary>The one dispatcher of the program; made when first asked for.</summary>
    public static GestureDispatcher Current
    {
        get
        {
            var place = World.Current.Get<Place>();
            if (place.Dispatcher is { } known && known != null) return known;

            var host = new SceneObject("Gestures");
            host.SurviveSceneLoads();
            return place.Dispatcher = host.AddComponent<GestureDispatcher>();
        }
    }

    /// <summary>A finger that begins on an object with such a component reaches no gesture, but for those with a view there.</summary>
    public ISet<Type> DenyingComponents { get; set; } = new HashSet<Type>();

    public ISet<SceneObject> PassThroughObjects { get; } = new HashSet<SceneObject>();

    public void Add(GestureRecognizer recognizer)
    {
        if (!_recognizers.Contains(recognizer)) _recognizers.Add(recognizer);
    }

    public void Remove(GestureRecognizer recognizer)
    {
        recognizer.Reset();
        _recognizers.Remove(recognizer);
    }

    protected internal override void OnUpdate()
    {
        if (_recognizers.Count == 0) return;

        var recognizers = _recognizers.ToArray();
        foreach (var touch in InputQueue.Current.Touches)
        {
            if (touch.Phase == TouchPhase.Began) HandOut(touch, recognizers);
        }

        foreach (var recognizer in recognizers)
        {
            if (recognizer.Enabled) recognizer.Step(MayBegin(recognizer, recognizers));
        }
    }

    protected override void OnDisabled() => _recognizers.ForEach(static recognizer => recognizer.Reset());

    private static bool MayBegin(GestureRecognizer recognizer, GestureRecognizer[] all)
    {
        foreach (var other in all)
        {
            if (other != recognizer && other.IsActive && !recognizer.IsAllowedWith(other)) return false;
        }

        return true;
    }

    private void HandOut(Touch touch, GestureRecognizer[] recognizers)
    {
        var hits = EventSystem.Current.HitsAt(touch.Position);
        var isDenied = hits.Any(hit => IsDenying(hit.SceneObject));
        foreach (var recognizer in recognizers)
        {
            if (recognizer.Enabled && (recognizer.View is { } view ? IsInside(view, touch, hits) : !isDenied)) recognizer.Add(touch);
        }
    }

    /// <summary>A view counts where it lies, with its neighbours on top of it, but not where something else covers them.</summary>
    private static bool IsInside(RectTransform view, Touch touch, IReadOnlyList<Hit> hits)
    {
        if (view == null || !view.SceneObject.IsActiveInHierarchy || !view.GetWorldRect().Contains(touch.Position)) return false;

        for (Transform? node = hits.Count > 0 ? hits[0].SceneObject.Transform : null; node is not null; node = node.Parent)
        {
            if (ReferenceEquals(node, view) || ReferenceEquals(node, view.Parent)) return true;
        }

        return false;
    }

    private bool IsDenying(SceneObject target) =>
        target.Tag != PASS_THROUGH_TAG && !PassThroughObjects.Contains(target)
            && DenyingComponents.Any(type => target.GetComponent(type) is not null);

    private sealed class Place
    {
        public GestureDispatcher? Dispatcher { get; set; }
    }
}
