/*
 * Collects the feature settings of an editor by reflection, so a new property joins the Settings
 * array once its type implements that editor's interface. Settings itself is an array and not a
 * setting, so the type filter skips it and reading it does not call itself again. OfType then
 * drops the properties that are null.
 */
namespace Ravura.Models.ClientServer.EditorSettings;

public static class EditorSettingsExtensions
{
    public static ILevelEditorSetting[] AllSettings(this LevelEditorSettings settings) => AllSettingsGeneric<ILevelEditorSetting>(settings);

    public static IPostRecordEditorSetting[] AllSettings(this PostRecordEditorSettings settings) =>
        AllSettingsGeneric<IPostRecordEditorSetting>(settings);

    public static ICharacterEditorSetting[] AllSettings(this CharacterEditorSettings settings) =>
        AllSettingsGeneric<ICharacterEditorSetting>(settings);

    /// <summary>The values of all properties that hold a <typeparamref name="T"/>, in the order of their declaration.</summary>
    public static T[] AllSettingsGeneric<T>(object target) =>
    [
        .. target.GetType().GetProperties()
            .Where(property => typeof(T).IsAssignableFrom(property.PropertyType))
            .Select(property => property.GetValue(target))
            .OfType<T>(),
    ];
}
