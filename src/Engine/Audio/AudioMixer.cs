using System.Globalization;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Leads sources through groups whose loudness and colouring can be changed while they sound.
/// Each setting of each group is a parameter named after both, like "ButtonVolume".
/// </summary>
public class AudioMixer
{
    private readonly Dictionary<string, MixerParameter> _parameters = [];
    private readonly AudioMixerSnapshot[] _snapshots;

    public AudioMixer(IEnumerable<string> groups, IEnumerable<AudioMixerSnapshot>? snapshots = null)
    {
        Groups = [.. groups.Select(name => new AudioMixerGroup(this, name, _parameters))];
        _snapshots = [.. snapshots ?? []];
        foreach (var snapshot in _snapshots) snapshot.Mixer = this;

        var unknown = _snapshots.SelectMany(snapshot => snapshot.Values.Keys).FirstOrDefault(name => !_parameters.ContainsKey(name));
        if (unknown is not null) throw new InvalidDataException($"No group of the mixer has the setting {unknown}.");
    }

    public IReadOnlyList<AudioMixerGroup> Groups { get; }

    /// <summary>Reads a mixer: a "group" for each group, and a "snapshot" with its name and the parameters it changes.</summary>
    public static AudioMixer Parse(XElement document) => new(
        document.Elements("group").Select(GetName),
        document.Elements("snapshot").Select(snapshot => new AudioMixerSnapshot(
            GetName(snapshot),
            snapshot.Attributes().Where(value => value.Name != "name")
                .ToDictionary(value => value.Name.LocalName, value => float.Parse(value.Value, CultureInfo.InvariantCulture)))));

    public AudioMixerGroup? FindGroup(string name) => Groups.FirstOrDefault(group => group.Name == name);

    public AudioMixerSnapshot? FindSnapshot(string name) => Array.Find(_snapshots, snapshot => snapshot.Name == name);

    public float GetValue(string parameter) => _parameters[parameter].Value;

    public void SetValue(string parameter, float value) => _parameters[parameter].MoveTo(value, seconds: 0);

    internal void TransitionTo(AudioMixerSnapshot snapshot, float seconds)
    {
        foreach (var (name, parameter) in _parameters)
            parameter.MoveTo(snapshot.Values.GetValueOrDefault(name, parameter.Neutral), seconds);
    }

    private static string GetName(XElement element) =>
        element.Attribute("name")?.Value ?? throw new InvalidDataException($"A {element.Name} of the mixer has no name.");
}
