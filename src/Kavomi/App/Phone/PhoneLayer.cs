using Engine;
using Engine.Device;
using Engine.Documents;

namespace Kavomi.Phone;

/// <summary>What a phone's system shows above its programs: sharing, choosing pictures, permissions, text messages.</summary>
public sealed class PhoneLayer : Component
{
    [Expected] private SharePanel _share = null!;
    [Expected] private MediaPickerPanel _mediaPicker = null!;
    [Expected] private PermissionQuestion _permissionQuestion = null!;
    [Expected] private PermissionSettings _permissionSettings = null!;
    [Expected] private MessagePanel _message = null!;

    /// <summary>Puts the layer above all scenes, for as long as the program runs.</summary>
    public static void Install() => World.Current.Get<DocumentStore>().GetTemplate(nameof(PhoneLayer)).Copy().SurviveSceneLoads();

    protected override void OnCreated()
    {
        ShareTarget.Current.Show = _share.AskAsync;
        MediaGallery.Current.ShowPicker = _mediaPicker.AskAsync;
        DevicePermissions.Current.Ask = _permissionQuestion.AskAsync;
        DevicePermissions.Current.ShowSettings = () => _ = _permissionSettings.AskAsync();
        MessageComposer.Current.Show = (recipient, body) => _ = _message.AskAsync(recipient, body);
    }
}
