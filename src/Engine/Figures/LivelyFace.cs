using System.Globalization;
using Engine.Rendering;

namespace Engine;

/// <summary>Lets a face blink and keep an expression, as long as nothing else moves it.</summary>
[Needs(typeof(SkinnedMeshRenderer))]
[Downloadable]
public sealed class LivelyFace : Component
{
    private const string PREFIX = "blendShape1.";
    private const float BLINK = 0.22f;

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
        Apply(0);
        Expression = expression;
        Apply(1);
    }

    protected override void OnEnabled() => Apply(1);

    protected override void OnDisabled()
    {
        Apply(0);
        SetLids(0);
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
        }

        if (_sinceBlink >= BLINK) return;

        _sinceBlink += Time.DeltaTime;
        SetLids(MathF.Sin(Math.Clamp(_sinceBlink / BLINK, 0, 1) * MathF.PI) * 100);
    }

    private void Apply(float share)
    {
        var words = Expression.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i + 1 < words.Length; i += 2) Set(words[i], float.Parse(words[i + 1], CultureInfo.InvariantCulture) * share);
    }

    private void SetLids(float weight)
    {
        Set("eyeBlinkLeft", weight);
        Set("eyeBlinkRight", weight);
    }

    private void Set(string shape, float weight) => GetComponent<SkinnedMeshRenderer>()!.SetBlendShapeWeight(PREFIX + shape, weight);
}
