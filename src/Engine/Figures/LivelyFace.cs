using System.Globalization;
using Engine.Rendering;

namespace Engine;

/// <summary>Lets a face blink, look about a little and keep an expression, as long as nothing else moves it.</summary>
[Needs(typeof(SkinnedMeshRenderer))]
[Downloadable]
public sealed class LivelyFace : Component
{
    private const string PREFIX = "blendShape1.";
    private const float BLINK = 0.22f;
    private const float WIDEST_LOOK = 35;
    private const float RELAXING = 0.4f;

    private readonly HashSet<object> _holders = [];
    private SkinnedMeshRenderer _face = null!;
    private int[] _closedLids = [];
    private int[] _looksToLeft = [];
    private int[] _looksToRight = [];
    private float _nextBlink = 1;
    private float _sinceBlink = BLINK;
    private float _relaxingLeft;
    private float[] _restingWeights = [];

    /// <summary>Shapes with their weights, such as "mouthSmileLeft 60 mouthSmileRight 60".</summary>
    [Optional]
    public string Expression { get; set; } = "mouthSmileLeft 55 mouthSmileRight 55 cheekSquintLeft 30 cheekSquintRight 30";

    /// <summary>Figures with other seeds blink at other times.</summary>
    [Optional]
    public int Seed { get; set; } = 1;

    /// <summary>Changes from the present expression to another one.</summary>
    public void Show(string expression)
    {
        if (IsActiveAndEnabled) Apply(0);
        Expression = expression;
        if (IsActiveAndEnabled) Apply(1);
    }

    /// <summary>Begins the blinking anew, at times of this seed's own.</summary>
    public void Restart(int seed)
    {
        Seed = NextRandom(seed);
        _nextBlink = 0.5f + (Seed >>> 16) % 1000 / 400f;
    }

    /// <summary>Ends a blink at once, for a photo.</summary>
    public void OpenEyes()
    {
        if (_holders.Count > 0) return;

        _sinceBlink = BLINK;
        SetWeights(_closedLids, 0);
    }

    /// <summary>Leaves the face to a recording or to live tracking, until every holder has let go. False when it holds it already.</summary>
    public bool Hold(object holder) => _holders.Add(holder);

    /// <summary>False while somebody else holds the face too.</summary>
    public bool IsLeftTo(object holder) => _holders.Count == 1 && _holders.Contains(holder);

    /// <summary>Takes away what the face showed so far, for a holder that doesn't set every shape.</summary>
    public void Rest()
    {
        var face = GetComponent<SkinnedMeshRenderer>()!;
        foreach (var shape in face.Mesh?.BlendShapes ?? [])
        {
            if (shape.Name.StartsWith(PREFIX, StringComparison.Ordinal)) face.SetBlendShapeWeight(shape.Name, 0);
        }
    }

    /// <summary>The face then relaxes into its own expression, or changes at once, as a body does that takes another pose.</summary>
    public void LetGo(object holder, bool atOnce = false)
    {
        if (!_holders.Remove(holder) || _holders.Count > 0) return;

        (_relaxingLeft, _restingWeights) = (RELAXING, []);
        if (atOnce && IsActiveAndEnabled) Relax(RELAXING);
    }

    protected override void OnEnabled()
    {
        _face = GetComponent<SkinnedMeshRenderer>()!;
        _closedLids = FindShapes("eyeBlinkLeft", "eyeBlinkRight");
        _looksToLeft = FindShapes("eyeLookOutLeft", "eyeLookInRight");
        _looksToRight = FindShapes("eyeLookInLeft", "eyeLookOutRight");
        if (_holders.Count == 0) Apply(1);
    }

    protected override void OnDisabled()
    {
        if (_holders.Count > 0) return;

        Apply(0);
        SetWeights(_closedLids, 0);
        Look(0);
    }

    protected internal override void OnUpdate()
    {
        if (_holders.Count > 0) return;
        if (_relaxingLeft > 0) Relax(Time.DeltaTime);

        _nextBlink -= Time.DeltaTime;
        if (_nextBlink <= 0)
        {
            // Every 3 to 5 seconds, told from the seed alone so that a recording can be repeated.
            Seed = NextRandom(Seed);
            _nextBlink = 3 + (Seed >>> 16) % 1000 / 500f;
            _sinceBlink = 0;
            // Eyes go elsewhere while they are closed.
            Look((Seed >>> 8) % 200 / 100f - 1);
        }

        if (_sinceBlink >= BLINK) return;

        _sinceBlink += Time.DeltaTime;
        SetWeights(_closedLids, MathF.Sin(Math.Clamp(_sinceBlink / BLINK, 0, 1) * MathF.PI) * 100);
    }

    /// <summary>The next number after this one in a series that looks random.</summary>
    private static int NextRandom(int number) => number * 1103515245 + 12345;

    private int[] FindShapes(params string[] names) => [.. names.Select(name => _face.Mesh?.FindBlendShape(PREFIX + name) ?? -1)];

    private void SetWeights(int[] shapes, float weight)
    {
        foreach (var shape in shapes) _face.SetBlendShapeWeight(shape, weight);
    }

    /// <param name="aside">−1 is to the face's own left, 1 to its right.</param>
    private void Look(float aside)
    {
        SetWeights(_looksToLeft, MathF.Max(-aside, 0) * WIDEST_LOOK);
        SetWeights(_looksToRight, MathF.Max(aside, 0) * WIDEST_LOOK);
    }

    private void Relax(float seconds)
    {
        if (_face.Mesh is not { } mesh) return;
        if (_restingWeights.Length != mesh.BlendShapes.Length)
        {
            var expression = ReadExpression().ToDictionary();
            _restingWeights = [.. mesh.BlendShapes.Select(shape => expression.GetValueOrDefault(shape.Name))];
        }

        var share = MathF.Min(seconds / _relaxingLeft, 1);
        _relaxingLeft -= seconds;
        for (var i = 0; i < _restingWeights.Length; i++)
        {
            if (!mesh.BlendShapes[i].Name.StartsWith(PREFIX, StringComparison.Ordinal)) continue;

            _face.SetBlendShapeWeight(i, float.Lerp(_face.GetBlendShapeWeight(i), _restingWeights[i], share));
        }
    }

    private void Apply(float share)
    {
        foreach (var (shape, weight) in ReadExpression()) _face.SetBlendShapeWeight(shape, weight * share);
    }

    private IEnumerable<(string Shape, float Weight)> ReadExpression() => Expression.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Chunk(2).Where(words => words.Length == 2)
        .Select(words => (PREFIX + words[0], float.Parse(words[1], CultureInfo.InvariantCulture)));
}
