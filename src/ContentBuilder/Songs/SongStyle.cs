namespace ContentBuilder.Songs;

/// <summary>
/// How the songs of a genre are made. Rhythms have one sign for each sixteenth of a bar: x is loud, o is soft.
/// Chords are named by the step of the scale that they stand on, one for each bar.
/// </summary>
internal sealed record SongStyle(
    long GenreId,
    double Tempo,
    double Swing,
    string Scale,
    float Reverb,
    float Duck,
    string[] Chords,
    Dictionary<string, string> Drums,
    Dictionary<string, string> Fill,
    Part Bass,
    Part Harmony,
    Part Pad,
    string[] Melodies,
    string[] Rhythms);

/// <summary>An instrument and its rhythm.</summary>
internal sealed record Part(string Instrument, float Volume, string Rhythm);
