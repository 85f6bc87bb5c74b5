using System.Numerics;
using Engine;
using Engine.Files;

namespace ContentBuilder.Films;

/// <summary>A character of the sample world who dances through a film, always on the beat.</summary>
[Element("actor", Is3D = true)]
internal sealed class Actor : Component
{
    private const float BLENDING_BEATS = 0.5f;

    private readonly List<(string Name, float Beats)> _states = [];
    private Film _film = null!;
    private Animator _animator = null!;
    private int _playing = -1;

    [Expected] public long Character { get; set; }

    /// <summary>Records of body animations; each runs once, the last one until the end.</summary>
    [Expected] public int[] Moves { get; set; } = [];

    /// <summary>Beats by which the dance begins later than the film.</summary>
    [Optional] public float Delay { get; set; }

    [Optional] public string Expression { get; set; } = "mouthSmileLeft 70 mouthSmileRight 70 cheekSquintLeft 40 cheekSquintRight 40";

    protected override void OnCreated()
    {
        _film = SceneObject.GetComponentInParent<Film>()!;
        var figure = Appearance.Of(ContentFolder.Root, Character).Make(Transform);
        (figure.Transform.LocalPosition, figure.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        figure.GetComponentInChildren<LivelyFace>()!.Show(Expression);

        var controller = new AnimatorController();
        foreach (var move in Moves)
        {
            var clip = WorldBundles.Open("BodyAnimation", move).LoadAll<AnimationClip>()[0];
            controller.States.Add(new AnimatorState { Name = $"{_states.Count}", Clip = clip });
            _states.Add(($"{_states.Count}", 8));
        }
        _animator = figure.GetComponent<Animator>()!;
        _animator.Controller = controller;
    }

    protected override void OnUpdate()
    {
        var beat = Math.Max(0, _film.Now - Delay);
        var state = Math.Min((int)(beat / 8), _states.Count - 1);
        if (state != _playing)
        {
            if (_playing < 0) _animator.Play("0", 0, beat / 8);
            else _animator.CrossFade($"{state}", BLENDING_BEATS * 60 / _film.Tempo);
            _playing = state;
        }

        // Moves were made for tempos of their own.
        _animator.Speed = !_film.HasBegun ? 0 : _animator.GetCurrentState().Length / (8 * 60 / _film.Tempo);
    }
}
