/*
 * Opens a numbered sample film in a looping player when enabled, and closes the player when
 * disabled, so each enabling starts with a newly opened film.
 */
using Engine.Files;

namespace Kavomi.Gallery;

/// <summary>Plays one of the sample world's videos over and over.</summary>
public sealed class GalleryVideo : Component
{
    [Expected] private VideoDisplay _display = null!;
    [Expected] private MediaPlayer _player = null!;
    [Optional] private int _number = 1;

    protected override void OnEnabled()
    {
        _display.Player = _player;
        _player.Loop = true;
        var film = ContentFolder.PathOf($"files/Video/{_number}/MainFile.mp4");
        // Without the film file the player stays empty, and no error is raised.
        if (File.Exists(film)) _player.Open(film, MediaLocation.File, autoPlay: true);
    }

    protected override void OnDisabled() => _player.Close();
}
