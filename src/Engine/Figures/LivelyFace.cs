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

    private static readonly string[] EYES = ["eyeBlinkLeft", "eyeBlinkRight", "eyeLookOutLeft", "eyeLookInRight", "eyeLookInLeft", "eyeLookOutRight"];

    private readonly int[] _eyes = new int[EYES.Length];
    private SkinnedMeshRenderer _face = null!;
    private float _nextBlink = 1;
    private float _sinceBlink = BLINK;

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

    protected override void OnEnabled()
    {
        _face = GetComponent<SkinnedMeshRenderer>()!;
        for (var i = 0; i < EYES.Length; i++) _eyes[i] = _face.Mesh?.FindBlendShape(PREFIX + EYES[i]) ?? -1;
        Apply(1);
    }

    protected override void OnDisabled()
    {
        Apply(0);
        foreach (var eye in _eyes) _face.SetBlendShapeWeight(eye, 0);
    }

    protected internal override void OnUpdate()
    {
        _nextBlink -= Time.DeltaTime;
        if (_nextBlink <= 0)
        {
            // Every 3 to 5 seconds, told from the seed alone so that a recording can be repeated.
            Seed = Seed * 1103515245 + 12345;
            _nextBlink = 3 + (Seed >>> 16) % 1000 / 500f;
            _sinceBlink = 0;
            // Eyes go elsewhere while they are closed.
            Look((Seed >>> 8) % 200 / 100f - 1);
        }

        if (_sinceBlink >= BLINK) return;

        _sinceBlink += Time.DeltaTime;
        var lids = MathF.Sin(Math.Clamp(_sinceBlink / BLINK, 0, 1) * MathF.PI) * 100;
        _face.SetBlendShapeWeight(_eyes[0], lids);
        _face.SetBlendShapeWeight(_eyes[1], lids);
    }

    /// <param name="aside">−1 is to the face's own left, 1 to its right.</param>
    private void Look(float aside)
    {
        for (var i = 2; i < _eyes.Length; i++) _face.SetBlendShapeWeight(_eyes[i], MathF.Max(i < 4 ? -aside : aside, 0) * WIDEST_LOOK);
    }

    private void Apply(float share)
    {
        var words = Expression.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i + 1 < words.Length; i += 2) _face.SetBlendShapeWeight(PREFIX + words[i], float.Parse(words[i + 1], CultureInfo.InvariantCulture) * share);
    }
}
