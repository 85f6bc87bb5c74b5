namespace ContentBuilder.Songs;

/// <summary>One note: when it begins and how long it lasts, in sixteenths, and its pitch in half tones, 69 being the concert A.</summary>
internal readonly record struct Note(double Start, double Length, int Pitch, float Loudness);

/// <summary>What one instrument plays in a song.</summary>
internal sealed record Voice(string Instrument, float Volume, float Side, List<Note> Notes);

/// <summary>A whole song on paper.</summary>
internal sealed record Score(double SecondsPerStep, double Seconds, List<Voice> Drums, List<Voice> Tones);
