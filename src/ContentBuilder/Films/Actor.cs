using System.Numerics;
using Engine;
using Engine.Files;
using Engine.Rendering;

namespace ContentBuilder.Films;

/// <summary>A character of the sample world who dances through a film, always on the beat.</summary>
[Element("actor", Is3D = true)]
internal sealed class Actor : Component
{
    private const float BLENDING_BEATS = 0.5f;

    /// <summary>All moves are as long.</summary>
    private const float MOVE_BEATS = 8;

    private Film _film = null!;
    private Animator _animator = null!;
    private SkinnedMeshRenderer _face = null!;
    private int _playing = -1;

    [Expected] public long Character { get; set; }

    /// <summary>Records of body animations, one after the other; the last one goes on until the end.</summary>
    [Expected] public int[] Moves { get; set; } = [];

    /// <summary>Beats until the next move.</summary>
    [Optional] public float Each { get; set; } = MOVE_BEATS;

    /// <summary>Beats by which the dance begins later than the film.</summary>
    [Optional] public float Delay { get; set; }

    [Optional] public string Expression { get; set; } = "mouthSmileLeft 85 mouthSmileRight 85 cheekSquintLeft 45 cheekSquintRight 45";

    /// <summary>How wide the mouth opens to the music, 0 to 100.</summary>
    [Optional] public float Sings { get; set; } = 34;

    /// <summary>From the floor to the top of the hair, in metres.</summary>
    public float Height { get; private set; }

    protected override void OnCreated()
    {
        _film = SceneObject.GetComponentInParent<Film>()!;
        var look = Appearance.Of(ContentFolder.Root, Character);
        var figure = look.Make(Transform);
        Height = look.Height;
        (figure.Transform.LocalPosition, figure.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        var face = figure.GetComponentInChildren<LivelyFace>()!;
        face.Show(Expression);
        _face = face.GetComponent<SkinnedMeshRenderer>()!;

        _animator = figure.GetComponent<Animator>()!;
        _animator.Controller = new AnimatorController { States = [.. Moves.Select((move, i) => new AnimatorState { Name = $"{i}", Clip = ClipOf(move) })] };
    }

    protected override void OnUpdate()
    {
        var beat = Math.Max(0, _film.Now - Delay);
        var state = Math.Min((int)(beat / Each), Moves.Length - 1);
        if (state != _playing)
        {
            if (_playing < 0) _animator.Play("0");
            else _animator.CrossFade($"{state}", BLENDING_BEATS * 60 / _film.Tempo);
            _playing = state;
        }

        // Moves were made for tempos of their own.
        _animator.Speed = !_film.HasBegun ? 0 : _animator.GetCurrentState().Length / (MOVE_BEATS * 60 / _film.Tempo);
        if (Sings > 0) _face.SetBlendShapeWeight("blendShape1.jawOpen", Sings * MathF.Pow(MathF.Sin(MathF.PI * beat), 2));
    }

    private static AnimationClip ClipOf(int move) => WorldBundles.Open("BodyAnimation", move).LoadAll<AnimationClip>()[0];
}
