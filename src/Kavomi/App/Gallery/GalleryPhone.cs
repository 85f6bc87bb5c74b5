/*
 * Opens the share sheet, the media picker, the permission settings and the message composer with
 * sample content; each public method stands alone and keeps no state.
 */
using Engine.Device;

namespace Kavomi.Gallery;

/// <summary>Opens the panels of the phone, to look at them.</summary>
public sealed class GalleryPhone : Component
{
    public void Share() => new ShareSheet().SetText("Look what we made!").SetLink("https://kavomi.example/v/123").Open();

    public void Choose() => MediaGallery.Current.Pick(
        MediaKinds.Image | MediaKinds.Video, "Choose a picture or film", path => Log.Info($"Chosen: {path ?? "nothing"}"));

    public async void ChangePermissions()
    {
        // The settings open only once the request has been answered, and not at all where the
        // device offers no ShowSettings.
        await DevicePermissions.Current.Request(Permission.Contacts);
        DevicePermissions.Current.ShowSettings?.Invoke();
    }

    public void Write() => MessageComposer.Current.Compose("+1 555 0100", "Come hang with me on Kavomi!🌟");
}
