/*
 * Matches settings to controls by the exact runtime type of the record, then lets the control keep
 * it. Later, callers look a control up by its feature type.
 */
using Ravura.Models.ClientServer.EditorSettings;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Hands each settings record of an editor to the control that takes it.</summary>
public abstract class FeaturesSetup<TFeatureControl, TFeatureSettings, TEditorSettings, TFeatureType>(TFeatureControl[] featureControls)
    where TFeatureControl : class, IFeatureControl<TFeatureType>
    where TFeatureSettings : IEditorSetting
    where TEditorSettings : IEditorSettings<TFeatureSettings>
    where TFeatureType : struct, Enum
{
    public void Setup(TEditorSettings? editorSetup)
    {
        // A null setup hands out nothing, and a record that no control takes is skipped. If two
        // controls share a settings type, only the first gets it.
        foreach (var settings in editorSetup?.Settings ?? [])
            featureControls.FirstOrDefault(control => control.SettingsType == settings.GetType())?.Setup(settings);
    }

    public TFeatureControl? GetFeatureControl(TFeatureType featureType) =>
        featureControls.FirstOrDefault(control => control.FeatureType.Equals(featureType));
}

public sealed class LevelEditorFeaturesSetup(ILevelEditorFeatureControl[] featureControls)
    : FeaturesSetup<ILevelEditorFeatureControl, ILevelEditorSetting, LevelEditorSettings, LevelEditorFeatureType>(featureControls);
