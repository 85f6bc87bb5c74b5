using ContentBuilder.Songs;
using Engine;
using Engine.Files;
using Engine.Rendering;
using Engine.UI;

namespace ContentBuilder.Films;

/// <summary>A short film: a place, a song, and below it the actors and shots. All of it is told in beats of the song.</summary>
[Element("film", Is3D = true)]
internal sealed class Film : Component
{
    private AudioSource _music = null!;

    [Expected] public RawImage View { get; set; } = null!;

    /// <summary>The record of the set location.</summary>
    [Expected] public int Place { get; set; }

    [Expected] public int Song { get; set; }

    /// <summary>The beat of the song with which the film begins.</summary>
    [Optional] public int From { get; set; }

    [Optional] public int Beats { get; set; } = 16;

    /// <summary>The record of a camera filter; 0 is none.</summary>
    [Optional] public int Filter { get; set; }

    /// <summary>The record of an effect; 0 is none.</summary>
    [Optional] public int Effect { get; set; }

    /// <summary>Beats a minute, as the song has them.</summary>
    public float Tempo { get; private set; }

    /// <summary>Beats since the film began, as they are heard.</summary>
    public float Now => Math.Max(0, _music.Position * Tempo / 60 - From);

    public bool HasBegun { get; private set; }

    public bool IsOver => Now >= Beats;

    public void Begin()
    {
        _music.Position = From * 60 / Tempo;
        _music.Play();
        HasBegun = true;
    }

    protected override void OnCreated()
    {
        Tempo = (float)SongFiles.TempoOf(ContentFolder.Root, Song);
        var place = WorldBundles.Open("SetLocationBundle", Place);
        place.LoadScene(place.ScenePaths.Last());
        if (Filter > 0) WorldBundles.Load("CameraFilterVariant", Filter).Copy();
        if (Effect > 0) WorldBundles.Load("Vfx", Effect).Copy();
        _music = SceneObject.AddComponent<AudioSource>();
        _music.Clip = AudioClip.Read(ContentFolder.PathOf($"files/Song/{Song}/MainFile.ogg"));
    }
}
