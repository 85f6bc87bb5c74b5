/*
 * Finds the current shot by adding up the beats of those before it, and lets it place the camera,
 * whose picture goes to the film's view. Heights are read at the start, after the actors have set
 * them in OnCreated.
 */
using Engine;
using Engine.Rendering;
using Engine.Windowing;

namespace ContentBuilder.Films;

/// <summary>Goes through the shots of its film, one after the other, and nods a little to each beat.</summary>
[Element("film-camera", Is3D = true)]
[Needs(typeof(Camera))]
internal sealed class FilmCamera : Component
{
    private const float NOD = 0.012f;

    [Expected] private Film _film = null!;

    private Shot[] _shots = [];
    private Camera _camera = null!;
    private float _height;

    protected override void OnStarted()
    {
        _shots = [.. _film.GetComponentsInChildren<Shot>()];
        _height = _film.GetComponentsInChildren<Actor>().Select(actor => actor.Height).DefaultIfEmpty().Max();
        _camera = GetComponent<Camera>()!;
        _camera.Target = new RenderTexture(GameWindow.Current!.Width, GameWindow.Current.Height);
        _film.View.Texture = _camera.Target;
    }

    protected override void OnLateUpdate()
    {
        var beat = _film.Now;
        var start = 0f;
        foreach (var shot in _shots)
        {
            // The last shot holds its end view when the beats run out.
            if (beat < start + shot.Beats || shot == _shots[^1])
            {
                shot.Film(_camera, Math.Clamp((beat - start) / shot.Beats, 0, 1), beat * 60 / _film.Tempo, _height);
                // Must follow shot.Film, which sets the lens afresh; otherwise the narrowing would
                // add up from frame to frame.
                _camera.FieldOfView *= 1 - NOD * MathF.Exp(-6 * (beat % 1));
                return;
            }
            start += shot.Beats;
        }
    }
}
