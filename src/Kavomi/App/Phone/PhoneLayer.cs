/*
 * Connects the engine's device services with the panels that answer for them. Install sets the
 * handlers; each looks up the layer when it is called, and the first that needs it creates it from
 * its template. The layer then outlives scene changes and is found again instead of being made
 * twice. The panels call back into Copy and TellSaved for the short messages that follow an
 * action.
 */
using Engine.Device;
using Engine.Documents;
using UIManaging.Localization;
using UIManaging.Pages.Common.VideoSharing;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace Kavomi.Phone;

/// <summary>What a phone's system shows above its programs: sharing, choosing pictures, permissions, text messages, accounts.</summary>
public sealed class PhoneLayer : Component
{
    [Expected] private SharePanel _share = null!;
    [Expected] private MediaPickerPanel _mediaPicker = null!;
    [Expected] private PermissionQuestion _permissionQuestion = null!;
    [Expected] private PermissionSettings _permissionSettings = null!;
    [Expected] private MessagePanel _message = null!;
    [Expected] private GoogleSignInPanel _googleSignIn = null!;

    /// <summary>Something of it is open, above all pages.</summary>
    public static bool IsAsking => World.Current.Scenes.FindComponent<PhoneLayer>() is { } layer
        && layer.SceneObject.GetComponentsInChildren<Overlay>().Any(overlay => overlay.IsOpen);

    /// <summary>
    /// Creates the layer when there is none, which is why IsAsking searches for itself: a mere
    /// check should not bring the layer up.
    /// </summary>
    private static PhoneLayer Current => World.Current.Scenes.FindComponent<PhoneLayer>() ?? Open();

    /// <summary>Lets the program use it. The layer itself comes up, above all scenes, when something is asked of it.</summary>
    public static void Install()
    {
        // Install has to run before the services are asked for anything. Current stands inside the
        // handlers, so installing them does not yet create the layer.
        ShareTarget.Current.Show = content => Current._share.AskAsync(content);
        MediaGallery.Current.ShowPicker = (kinds, title) => Current._mediaPicker.AskAsync(kinds, title);
        DevicePermissions.Current.Ask = Ask;
        // The task is dropped: whoever opens the settings does not wait for them to be closed.
        DevicePermissions.Current.ShowSettings = () => _ = Current._permissionSettings.AskAsync();
        MessageComposer.Current.Show = (recipient, body) => _ = Current._message.AskAsync(recipient, body);
        GoogleSignIn.Current.Show = () => Current._googleSignIn.AskAsync();
        // Needs no panel. The file is opened anew, so this can throw the IOException of a damaged
        // one.
        GoogleSignIn.Current.Forget = () => GoogleAccountsFile.Open().ForgetLastUsed();
    }

    internal static void Copy(string text)
    {
        Clipboard.Current.Text = text;
        Tell(new SuccessDarkSnackBarConfiguration { Title = Terms.Current.Get("PHONE_COPIED") });
    }

    internal static void TellSaved(bool isSaved)
    {
        var texts = new VideoSharingLocalization();
        if (isSaved) Tell(new SuccessDarkSnackBarConfiguration { Title = texts.VideoSaveSuccessSnackbarMessage });
        else Tell(new FailSnackBarConfiguration { Title = texts.VideoSaveFailedSnackbarMessage });
    }

    /// <summary>
    /// Sets the same brief time for every message. Without a SnackBarManager in the scenes, the
    /// message is silently left out.
    /// </summary>
    private static void Tell(SnackBarConfiguration message)
    {
        message.Time = SnackBarHelper.BRIEF_TIME;
        World.Current.Scenes.FindComponent<SnackBarManager>()?.Show(message);
    }

    /// <summary>Notifications have a question of the program's own, which has just been answered with yes.</summary>
    private static Task<bool> Ask(Permission permission) =>
        permission == Permission.Notifications ? Task.FromResult(true) : Current._permissionQuestion.AskAsync(permission);

    private static PhoneLayer Open()
    {
        var layer = World.Current.Get<DocumentStore>().GetTemplate(nameof(PhoneLayer)).Copy();
        // Otherwise a change of scene would take the layer away, and an open question with it.
        layer.SurviveSceneLoads();
        // The template must carry a PhoneLayer component; the exclamation mark only quiets the
        // compiler.
        return layer.GetComponent<PhoneLayer>()!;
    }
}
