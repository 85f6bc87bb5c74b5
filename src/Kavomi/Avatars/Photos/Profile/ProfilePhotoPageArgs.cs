using Modules.PhotoBooth.Profile;
using Navigation.Args;
using Ravura.Services.UserProfile;
using UIManaging.Localization;

namespace UIManaging.Pages.ProfilePhotoEditing;

public abstract class BaseProfilePhotoPageArgs : PageArgs
{
    /// <summary>Null for somebody else's photo.</summary>
    public Profile? Profile { get; init; }

    public ProfilePhotoType PhotoType { get; init; }

    /// <summary>Where to return when a new photo has been saved.</summary>
    public PageId OnConfirmBackPageId { get; init; }
}

public abstract class BaseProfilePhotoPreviewPageArgs : BaseProfilePhotoPageArgs
{
    /// <summary>A new photo is destroyed with its showing; one of a profile stays its owner's.</summary>
    public required Texture Photo { get; init; }
}

public sealed class ProfilePhotoPreviewPageArgs : BaseProfilePhotoPreviewPageArgs
{
    public override PageId TargetPage => PageId.ProfilePhotoPreview;
}

public sealed class ProfilePhotoEditorPageArgs : BaseProfilePhotoPageArgs
{
    public override PageId TargetPage => PageId.ProfilePhotoEditor;
}

public sealed class ProfilePhotoPostEditorArgs : BaseProfilePhotoPreviewPageArgs
{
    public override PageId TargetPage => PageId.ProfilePhotoPostEditor;
}

public sealed class ProfilePhotoLocalization : LocalizedTexts
{
    public string ChangePhoto => Text();
    public string ChangeBackground => Text();
    public string UsePhoto => Text();
    public string UseBackground => Text();
    public string Loading => Text();
    public string LoadingFailed => Text();
    public string UpdateFailed => Text();
    public string UpdateSucceeded => Text();
}
