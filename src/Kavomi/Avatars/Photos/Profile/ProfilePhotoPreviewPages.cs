/*
 * Shows one photo on a page with back buttons and a forward button, whose text and action each
 * page supplies. The preview page leads on to the studio, while the page after a shot uploads the
 * photo, refreshes the cached character and profile, and returns to the page named in its args.
 * The base page fills the preview when display starts and empties it when hiding begins. Whatever
 * runs from the forward button may rely on a profile, since the button is hidden without one.
 */
using Extensions;
using Modules.CharacterManagement;
using Modules.PhotoBooth.Profile;
using Modules.ProfilePhotoEditing;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.ProfilePhotoEditing;

/// <summary>Shows a photo in the shape that it has on the profile.</summary>
public sealed class PhotoPreviewController : Component
{
    [Expected] private RawImage _profilePhotoPreview = null!;
    [Expected] private RawImage _backgroundPhotoPreview = null!;

    /// <summary>
    /// Sets one image only; the other is empty because CleanUp clears both, whichever kind was
    /// shown.
    /// </summary>
    public void Initialize(BaseProfilePhotoPreviewPageArgs args) =>
        (args.PhotoType == ProfilePhotoType.Background ? _backgroundPhotoPreview : _profilePhotoPreview).Texture = args.Photo;

    public void CleanUp() => _profilePhotoPreview.Texture = _backgroundPhotoPreview.Texture = null;
}

public abstract class BaseProfilePhotoPreviewablePage<T> : GenericPage<T> where T : BaseProfilePhotoPreviewPageArgs
{
    [Expected] private Button[] _backButtons = [];
    [Expected] private Label _forwardText = null!;
    [Expected] private PhotoPreviewController _photoPreviewController = null!;

    [Expected] protected Button ForwardButton { get; private set; } = null!;

    [Inject] protected ProfilePhotoLocalization Localization { get; private set; } = null!;

    /// <summary>
    /// Reads the args of the open page, so it has a meaning only while there are some.
    /// </summary>
    protected bool IsBackground => OpenPageArgs.PhotoType == ProfilePhotoType.Background;

    protected abstract string ForwardText { get; }

    protected abstract void OnForwardButtonPressed();

    protected override void OnInit(PageManager pageManager)
    {
        ForwardButton.OnClick += OnForwardButtonPressed;
        foreach (var button in _backButtons) button.OnClick += pageManager.MoveBack;
    }

    protected override void OnDisplayStart(T args)
    {
        base.OnDisplayStart(args);
        // Set at each showing, as the same page may show the user's own photo now and somebody
        // else's next.
        ForwardButton.SetActive(args.Profile is not null);
        _forwardText.Text = ForwardText;
        _photoPreviewController.Initialize(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _photoPreviewController.CleanUp();
        base.OnHidingBegin(onComplete);
    }
}

/// <summary>Anybody's photo, large. The user's own one can be replaced from here.</summary>
public sealed class ProfilePhotoPreviewPage : BaseProfilePhotoPreviewablePage<ProfilePhotoPreviewPageArgs>
{
    public override PageId Id => PageId.ProfilePhotoPreview;

    protected override string ForwardText => IsBackground ? Localization.ChangeBackground : Localization.ChangePhoto;

    /// <summary>
    /// The preview is left out of the history, so going back from the studio leads to the page
    /// before it and not to the old photo.
    /// </summary>
    protected override void OnForwardButtonPressed() => Manager.MoveNext(
        new ProfilePhotoEditorPageArgs
        {
            Profile = OpenPageArgs.Profile,
            PhotoType = OpenPageArgs.PhotoType,
            OnConfirmBackPageId = PageId.UserProfile,
        },
        savePrevPageToHistory: false);
}

/// <summary>The photo just taken. It is stored as one of the small pictures of the main character.</summary>
public sealed class ProfilePhotoPostEditorPage : BaseProfilePhotoPreviewablePage<ProfilePhotoPostEditorArgs>
{
    [Inject] private IClientServerRavura _ravura = null!;
    [Inject] private IProfilePhotoEditor _photoEditor = null!;
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    public override PageId Id => PageId.ProfilePhotoPostEditor;

    protected override string ForwardText => IsBackground ? Localization.UseBackground : Localization.UsePhoto;

    protected override void OnForwardButtonPressed() => ForwardButton.Run(UsePhoto);

    protected override void OnHidingBegin(Action? onComplete)
    {
        // The shot was handed over to this page, so it ends here, also when the user goes back to
        // take another one.
        OpenPageArgs.Photo.Destroy();
        base.OnHidingBegin(onComplete);
    }

    private async Task UsePhoto()
    {
        var args = OpenPageArgs;
        var result = await _popupManager.ShowLoadingWhile("", _ => Upload());
        if (result.IsError) _snackBarHelper.ShowFailSnackBar(Localization.UpdateFailed);
        // A result that is neither an error nor a success ends here without a message, and the
        // page stays open for another try.
        if (!result.IsSuccess) return;

        _snackBarHelper.ShowSuccessDarkSnackBar(Localization.UpdateSucceeded);
        if (!IsShowing(args)) return; // whoever no longer waits may have gone back to the studio

        // The studio behind this page still holds its level with the camera off, and this way back
        // does not pass through its Leave. A later Cleanup finds no level to release.
        _photoEditor.Cleanup();
        Manager.MoveBackTo(args.OnConfirmBackPageId);
    }

    private async Task<Result> Upload()
    {
        // Follows the kind of photo and not the texture, whose side in pixels comes from the
        // preset.
        var resolution = IsBackground ? Resolution._256x256 : Resolution._128x128;
        var file = new FileInfo(OpenPageArgs.Photo, FileExtension.Png, resolution, FileType.Thumbnail);
        if (IsBackground) file.Tags = [FileInfoTags.LANDSCAPE]; // by which profiles tell it from a portrait
        // The profile is there, because the button that leads here is hidden without one.
        var result = await _ravura.UpdateCharacterThumbnails(OpenPageArgs.Profile!.MainCharacter.Id, [file]);
        if (!result.IsSuccess) return result;

        // Both copies are renewed before the loading ends, so that the page returned to can show
        // the new picture. The result remains that of the upload, whatever the profile download
        // brings.
        _characterManager.RefreshCache(result.Model);
        await _localUser.DownloadProfile(refreshUserInfo: false);
        return result;
    }
}
