using Engine.Device;
using Engine.Files;

namespace UIManaging.Localization;

/// <summary>
/// The texts of the interface in the language of the system. Those that ship with the program come first; the server's table
/// adds what the program doesn't know yet.
/// </summary>
public sealed class Terms
{
    private const string DISPLAY_KEYS = "LOCALIZATION_DISPLAY_KEYS";
    private const string DISPLAY_PREFIXES = "LOCALIZATION_DISPLAY_PREFIXES";

    private readonly Dictionary<string, string> _own;
    private readonly Dictionary<string, string> _fromServer = [];

    public Terms()
    {
        Language = GetIsoFromSystemLanguage();
        _own = new TextTable(ContentFolder.PathOf("texts")).In(Language);
    }

    /// <summary>Texts on screen are to be read again.</summary>
    public event Action? Changed;

    public static Terms Current => World.Current.Get<Terms>();

    /// <summary>Three letters, such as "fra".</summary>
    public string Language { get; }

    /// <summary>Shows the key in place of each text; for those who check translations.</summary>
    public bool DisplayKeys { get => IsSet(DISPLAY_KEYS); set => Switch(DISPLAY_KEYS, DISPLAY_PREFIXES, value); }

    /// <summary>Shows the language before each text.</summary>
    public bool DisplayPrefixes { get => IsSet(DISPLAY_PREFIXES); set => Switch(DISPLAY_PREFIXES, DISPLAY_KEYS, value); }

    public static string GetIsoFromSystemLanguage() => DeviceInfo.Current.Language.TwoLetterISOLanguageName switch
    {
        "fr" => "fra",
        "de" => "deu",
        "pt" => "por",
        "es" => "spa",
        _ => TextTable.ENGLISH,
    };

    public bool Has(string key) => _own.ContainsKey(key) || _fromServer.ContainsKey(key);

    /// <summary>The text, or the key itself where nobody has written one.</summary>
    public string Get(string key)
    {
        if (DisplayKeys) return key;
        if (!_own.TryGetValue(key, out var text) && !_fromServer.TryGetValue(key, out text))
        {
            Log.Warning($"Missing localization for term '{key}'");
            return key;
        }

        return DisplayPrefixes ? $"{Language}_{text}" : text;
    }

    /// <summary>The text for so many. A term that is written otherwise for one has a second one, whose name ends in "_ONE".</summary>
    public string GetCounted(string key, long count)
    {
        var one = key + "_ONE";
        return Get(IsSingular(count) && Has(one) ? one : key);
    }

    /// <summary>Takes in a table with the columns key and text.</summary>
    public void Merge(string csv)
    {
        foreach (var row in Csv.Read(csv).Skip(1)) _fromServer[row[0]] = row[1];
        Changed?.Invoke();
    }

    /// <summary>French and Portuguese say 0 like 1.</summary>
    private bool IsSingular(long count) => count == 1 || count == 0 && Language is ("fra" or "por");

    private static bool IsSet(string flag) => Preferences.Current.GetInt(flag) != 0;

    private void Switch(string flag, string other, bool value)
    {
        Preferences.Current.Set(flag, value ? 1 : 0);
        if (value) Preferences.Current.Set(other, 0);
        Changed?.Invoke();
    }
}
