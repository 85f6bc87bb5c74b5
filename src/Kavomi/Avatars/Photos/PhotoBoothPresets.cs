/*
 * Finds the framing of a photo from a race and a mode. Presets are listed under their race, ToMap
 * flattens those lists into one dictionary keyed by the pair, and a provider can answer both
 * TryGetPreset overloads from that map.
 */
using System.Diagnostics.CodeAnalysis;

namespace Modules.PhotoBooth;

/// <summary>What of a character a photo or the editor's camera frames.</summary>
public enum BodyDisplayMode
{
    FullBody = 0,
    Head = 1,
    Legs = 2,
    Feet = 3,
    HalfBody = 4,
    HighresFullBody = 5,
    Hands = 6,
}

public interface IPhotoBoothPresetProvider<in TMode, TPreset> where TPreset : class
{
    const long DEFAULT_RACE_ID = 1;

    /// <summary>
    /// Same as asking for race 1: a Head preset that is listed under race 2 alone is not found this
    /// way.
    /// </summary>
    bool TryGetPreset(TMode key, [NotNullWhen(true)] out TPreset? preset) => TryGetPreset(DEFAULT_RACE_ID, key, out preset);

    /// <summary>There is no fallback to another race or mode.</summary>
    bool TryGetPreset(long raceId, TMode key, [NotNullWhen(true)] out TPreset? preset);
}

public class PresetModel<TMode, TPreset> where TMode : struct where TPreset : class
{
    [Expected] public TMode Mode { get; set; }
    [Expected] public TPreset Preset { get; set; } = null!;
}

public sealed class RaceSpecificPresets<TMode, TPreset> where TMode : struct where TPreset : class
{
    /// <summary>
    /// Two entries may share a race as long as their modes differ, since only the pair has to be
    /// unique.
    /// </summary>
    [Expected] public long RaceId { get; set; }
    [Expected] public List<PresetModel<TMode, TPreset>> Presets { get; set; } = [];

    /// <exception cref="ArgumentException">A race names a mode twice.</exception>
    public static Dictionary<(long RaceId, TMode Mode), TPreset> ToMap(IEnumerable<RaceSpecificPresets<TMode, TPreset>> races) =>
        races.SelectMany(race => race.Presets.Select(model => KeyValuePair.Create((race.RaceId, model.Mode), model.Preset))).ToDictionary();
}
