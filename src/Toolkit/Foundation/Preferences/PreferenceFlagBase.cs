using Engine.Files;

namespace Common;

/// <summary>One typed setting that outlives the program's runs, stored under the app's own identifier.</summary>
public abstract class PreferenceFlagBase<T>(string name)
{
    protected string Key { get; } = $"{AppIdentity.IDENTIFIER}.{name}";

    public bool IsSet() => Preferences.Current.Has(Key);

    public abstract void Set(T value);

    public abstract bool TryGetValue(out T value);
}

public class PreferenceFlag(string name) : PreferenceFlagBase<int>(name)
{
    public override void Set(int value) => Preferences.Current.Set(Key, value);

    public override bool TryGetValue(out int value)
    {
        value = Preferences.Current.GetInt(Key);
        return IsSet();
    }
}

public class PreferenceBooleanFlag : PreferenceFlagBase<bool>
{
    private const int ON = 1;

    /// <param name="name">The setting's name.</param>
    /// <param name="defaultState">Stored at once when the setting has never been written.</param>
    public PreferenceBooleanFlag(string name, bool? defaultState = null) : base(name)
    {
        if (defaultState is { } state && !IsSet()) Set(state);
    }

    public override void Set(bool value) => Preferences.Current.Set(Key, value ? ON : 0);

    public override bool TryGetValue(out bool value)
    {
        value = Preferences.Current.GetInt(Key) == ON;
        return IsSet();
    }
}
