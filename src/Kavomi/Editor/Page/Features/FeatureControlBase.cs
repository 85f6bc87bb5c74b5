using Ravura.Models.ClientServer.EditorSettings;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Answers whether a feature of an editor is on, from the server's settings for it.</summary>
public interface IFeatureControl
{
    bool IsFeatureEnabled { get; }

    void Setup(IEditorSetting settings);
}

public interface IFeatureControl<out TFeatureType> : IFeatureControl
{
    Type SettingsType { get; }

    TFeatureType FeatureType { get; }
}

public abstract class FeatureControlBase<TSettings, TFeatureType> : IFeatureControl<TFeatureType> where TSettings : class, IEditorSetting
{
    /// <summary>Null while the server has sent no record for this feature, which is then off.</summary>
    protected TSettings? Settings { get; private set; }

    public Type SettingsType => typeof(TSettings);

    public abstract bool IsFeatureEnabled { get; }

    public abstract TFeatureType FeatureType { get; }

    public void Setup(IEditorSetting settings) => Settings = settings as TSettings
        ?? throw new InvalidOperationException($"Wrong settings type {settings.GetType().Name} for {GetType().Name}");
}
