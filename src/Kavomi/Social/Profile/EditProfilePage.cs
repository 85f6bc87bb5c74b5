/*
 * Shows the signed-in user's name, bio, number of links and two portraits, and opens the editors
 * for them. Texts and profile are read from LocalUserDataHolder at each display start. The
 * portraits load under a shared token, which is cancelled when hiding begins, and are cleaned up
 * when it has ended.
 */
using Extensions;
using Modules.PhotoBooth.Profile;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using Ravura.Services.UserProfile;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ProfilePhotoEditing;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.EditProfile;

/// <summary>Shows what others see of the user, and leads to where he changes it.</summary>
public sealed class EditProfilePage : AnimatedGenericPage<EditProfilePageArgs>
{
    [Expected] private UserPortrait _userBackground = null!;
    [Expected] private UserPortrait _userPortrait = null!;
    [Expected] private Label _usernameText = null!;
    [Expected] private Label _bioText = null!;
    [Expected] private Label _linksText = null!;

    [Inject] private LocalUserDataHolder _localUserDataHolder = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private EditProfileLocalization _localization = null!;

    private readonly LatestAttempt _loading = new();

    public override PageId Id => PageId.EditProfile;

    public void EditPhoto() => _popupManager.ShowPopup(new ActionSheetPopupConfiguration
    {
        PopupType = PopupType.ActionSheet,
        Variants = [new(_localization.ChangeProfileImage, () => OpenPhotoEditor(ProfilePhotoType.Profile))],
    });

    public void EditBackground() => OpenPhotoEditor(ProfilePhotoType.Background);

    public void EditUsername()
    {
        // A tap during a page change is ignored; otherwise the scenario could be started on top of
        // that change.
        if (Manager.IsChangingPage) return;

        // Set by hand before the scenario starts, as this way does not go through OpenOnTop.
        IsOtherPageOpenedOnTop = true;
        _scenarioManager.ExecuteNicknameEditingScenario();
    }

    public void EditBio() => OpenOnTop(new EditBioPageArgs(_localUserDataHolder.Bio));

    public void EditLinks() => OpenOnTop(new EditBioLinksPageArgs(_localUserDataHolder.BioLinks));

    protected override void OnDisplayStart(EditProfilePageArgs args)
    {
        _usernameText.Text = _localUserDataHolder.NickName;
        _bioText.Text = _localUserDataHolder.Bio.Length > 0 ? _localUserDataHolder.Bio : _localization.BioPlaceholder;
        // Links stored as empty strings do not count: three entries with one of them empty give 2.
        _linksText.Text = $"{_localUserDataHolder.BioLinks.Values.Count(link => link.Length > 0)}";
        // Without a main character no portrait is loaded, but the texts above are shown all the
        // same.
        if (_localUserDataHolder.UserProfile is { MainCharacter: not null } profile)
        {
            var token = _loading.Begin();
            Show(_userBackground, profile, Resolution._256x256, token);
            Show(_userPortrait, profile, Resolution._128x128, token);
        }

        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // Loading is cancelled at once, but the portraits are cleaned up only when hiding is
        // complete, so that they do not vanish while the page is still in sight. The caller's
        // onComplete comes last.
        _loading.Cancel();
        base.OnHidingBegin(() =>
        {
            _userBackground.CleanUp();
            _userPortrait.CleanUp();
            onComplete?.Invoke();
        });
    }

    private void OpenPhotoEditor(ProfilePhotoType photoType)
    {
        // Photo and background both end here, and nothing happens without a main character or
        // during a page change.
        if (_localUserDataHolder.UserProfile is not { MainCharacter: not null } profile || Manager.IsChangingPage) return;

        Manager.MoveNext(new ProfilePhotoEditorPageArgs { Profile = profile, PhotoType = photoType, OnConfirmBackPageId = Id });
    }

    private static void Show(UserPortrait portrait, Profile profile, Resolution resolution, CancellationToken token)
    {
        // The task is not awaited, so ShowContent is called without waiting for the whole load.
        _ = portrait.InitializeAsync(profile, resolution, token);
        portrait.ShowContent();
    }
}
