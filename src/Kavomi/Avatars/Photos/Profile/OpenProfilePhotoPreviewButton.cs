/*
 * Opens the preview page on a click, handing over the texture shown at that moment, and the user's
 * profile only while the own-profile mark is active; without a profile the preview hides its
 * forward button.
 */
using Modules.PhotoBooth.Profile;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.ProfilePhotoEditing;

/// <summary>Shows a picture of a profile large.</summary>
public sealed class OpenProfilePhotoPreviewButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private RawImage _shownPicture = null!;

    /// <summary>Active on the user's own profile only.</summary>
    [Expected] private SceneObject _ownProfileMark = null!;

    [Optional] private ProfilePhotoType _photoType;

    [Inject] private PageManager _pageManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    protected override void OnCreated() => _button.OnClick += Open;

    private void Open()
    {
        // A click is dropped during a page change and while the picture has no texture, as the
        // preview cannot do without a photo.
        if (_pageManager.IsChangingPage || _shownPicture.Texture is not { } shown) return;

        _pageManager.MoveNext(new ProfilePhotoPreviewPageArgs
        {
            Profile = _ownProfileMark.IsActiveInHierarchy ? _localUser.UserProfile : null,
            PhotoType = _photoType,
            Photo = shown,
        });
    }
}
