using System.Globalization;
using Newtonsoft.Json;

namespace Engine.Files;

/// <summary>
/// Small lasting values by name: numbers and texts. Each change is on the disk before the call returns; one that cannot be
/// written, as on a full disk, is reported and holds until the program ends.
/// </summary>
public sealed class Preferences
{
    private readonly string _path = Path.Combine(World.Current.Settings.DataFolder, "preferences.json");
    private readonly Lock _lock = new();
    private readonly Dictionary<string, string> _values = [];

    /// <summary>False while another program holds the file. What it says must not be written over.</summary>
    private bool _isRead;

    public Preferences() => _isRead = TryRead(SafeFile.ReadAllText);

    public static Preferences Current => World.Current.Get<Preferences>();

    public bool Has(string key)
    {
        lock (_lock) return _values.ContainsKey(key);
    }

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public long? GetLong(string key) =>
        long.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : null;

    public float GetFloat(string key, float fallback = 0f) =>
        float.TryParse(GetString(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public string GetString(string key, string fallback = "")
    {
        lock (_lock) return _values.GetValueOrDefault(key, fallback);
    }

    public void Set(string key, long value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        lock (_lock)
        {
            if (_values.TryGetValue(key, out var known) && known == value) return;

            _values[key] = value;
            Save();
        }
    }

    public void Delete(string key)
    {
        lock (_lock)
        {
            if (_values.Remove(key)) Save();
        }
    }

    private void Save() => Guarded.Run(() =>
    {
        _isRead = _isRead || TryRead(File.ReadAllText);
        if (_isRead) SafeFile.WriteAllText(_path, JsonConvert.SerializeObject(_values, Formatting.Indented));
    });

    /// <summary>What was set in the meantime is newer than the file.</summary>
    private bool TryRead(Func<string, string> readText)
    {
        if (!File.Exists(_path)) return true;

        try
        {
            var stored = JsonConvert.DeserializeObject<Dictionary<string, string>>(readText(_path))
                ?? throw new JsonException("The file is empty.");
            foreach (var (key, value) in stored) _values.TryAdd(key, value);
        }
        catch (JsonException exception)
        {
            Log.Warning($"The preferences could not be read and were set aside: {exception.Message}");
            Guarded.Run(_path, SafeFile.SetAside);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences cannot be read now: {exception.Message}");
            return false;
        }

        return true;
    }
}
