/*
 * Turns choices in the level editor into named analytics events. Each public method fixes an event
 * name and its property names, and Log gathers them into a dictionary for AmplitudeManager. The
 * manager drops the event unless it is initialized and runs in production, so callers need no
 * check of their own.
 */
namespace Modules.Amplitude;

/// <summary>Reports which assets people choose in the level editor. Times are in seconds.</summary>
public sealed class AmplitudeAssetEventLogger(AmplitudeManager amplitudeManager)
{
    public void LogSelectedVfxAmplitudeEvent(long id) => Log("vfx_selected", ("Vfx ID", id));

    public void LogSelectedCameraFilterAmplitudeEvent(long id) => Log("camera_filter_selected", ("Camera Filter ID", id));

    public void LogSelectedCameraFilterVariantAmplitudeEvent(long id) =>
        Log("camera_filter_variant_selected", ("Camera Filter Variant ID", id));

    public void LogSelectedVoiceFilterAmplitudeEvent(long id) => Log("voice_filter_selected", ("Voice Filter ID", id));

    /// <summary>
    /// With id 7 and loadTime 1.5 this sends "body_animation_selected" with "Body Animation ID" = 7
    /// and "Loading Time" = 1.5.
    /// </summary>
    public void LogSelectedBodyAnimationAmplitudeEvent(long id, float loadTime) =>
        Log("body_animation_selected", ("Body Animation ID", id), ("Loading Time", loadTime));

    public void LogSelectedSetLocationAmplitudeEvent(long id, float loadTime) =>
        Log("set_location_selected", ("Set Location ID", id), ("Loading Time", loadTime));

    public void LogSelectedSpawnPositionAmplitudeEvent(long id) => Log("spawn_position_selected", ("Spawn Position ID", id));

    public void LogSelectedCameraTemplateAmplitudeEvent(long id, float loadTime) =>
        Log("camera_template_selected", ("Camera Template ID", id), ("Loading Time", loadTime));

    public void LogAddedCharacterAmplitudeEvent(long id, float loadTime, bool baked) =>
        Log("character_added", ("Character ID", id), ("Loading Time", loadTime), ("Baked", baked));

    public void LogRemovedCharacterAmplitudeEvent(long id) => Log("character_removed", ("Character ID", id));

    public void LogSelectedOutfitAmplitudeEvent(long id, float loadTime) =>
        Log("outfit_selected", ("Outfit ID", id), ("Loading Time", loadTime));

    /// <summary>
    /// Values are boxed and keep their types, so ids go out as long and times as float.
    /// ToDictionary throws on a repeated key, so the property names within one call must differ.
    /// </summary>
    private void Log(string name, params (string Name, object Value)[] properties) =>
        amplitudeManager.LogEventWithEventProperties(name, properties.ToDictionary(property => property.Name, property => property.Value));
}
