using Ravura.Models.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.UserProfile;

/// <summary>
/// What stands behind a profile: a photo from the studio. Who has taken none gets the colours of his portrait, which would be a huge face.
/// </summary>
public sealed class ProfileCover : UserPortrait
{
    [Expected] private RawImage _cover = null!;

    private bool _isPhoto;

    protected override InitializationResult OnInitialize(UserPortraitModel model, CancellationToken token)
    {
        var file = model.MainCharacterThumbnail?.Find(file => file.Resolution == model.Resolution);
        _isPhoto = file?.Tags?.Contains(FileInfoTags.LANDSCAPE) == true;
        return base.OnInitialize(model, token);
    }

    protected override void OnShowContent()
    {
        _cover.IsBlurred = !_isPhoto;
        base.OnShowContent();
    }
}
