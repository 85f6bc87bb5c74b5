/*
 * Copies the template for a popup type into a parent and marks the copy with that type.
 * PopupManager calls it when its pool has no popup to use again.
 */
using Engine.Documents;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.PopupSystem;

/// <summary>Makes popups from templates that are named after their kinds: "Loading" is made from "LoadingPopup".</summary>
public sealed class PopupFactory : Component
{
    private const string ENDING = "Popup";

    public BasePopup CreatePopup(PopupConfiguration configuration, Transform parent)
    {
        var type = configuration.PopupType;
        if (GetPresetByType(type) is not { } preset)
        {
            Log.Error($"Popup with {type} doesn't have a preset");
            throw new InvalidOperationException($"There is no template for {type}.");
        }

        var popup = preset.SceneObject.Copy(parent).GetComponent<BasePopup>()!;
        // PopupManager finds pooled and open popups by this value.
        popup.Type = type;
        return popup;
    }

    public static BasePopup? GetPresetByType(PopupType type)
    {
        var store = World.Current.Get<DocumentStore>();
        var name = type.ToString();
        // SlowConnection becomes SlowConnectionPopup, while AlertWithTitlePopup stays as it is.
        if (!name.EndsWith(ENDING)) name += ENDING;
        // A missing template gives null, which CreatePopup turns into an exception.
        return store.HasTemplate(name) ? store.GetTemplate(name).GetComponent<BasePopup>() : null;
    }
}
