using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Services.UserProfile;

namespace UIManaging.Common.Portraits;

/// <summary>Shows a user in lists and beside texts. An icon stands there until the portrait has come, or instead of it.</summary>
public class UserPortraitView : BaseContextDataView<UserPortraitModel>
{
    [Expected] private RawImage _portraitImage = null!;
    [Expected] private Icon _placeholder = null!;

    [Inject] private CharacterThumbnailProvider _characterThumbnailProvider = null!;

    private readonly TextureLoader _loader;

    public UserPortraitView() => _loader = new TextureLoader(
        this, texture => _portraitImage.Texture = texture, texture => _characterThumbnailProvider.ReleaseIfNotUsed(texture));

    /// <summary>Cuts the portrait to the shape of a picture, in place of the circle.</summary>
    public void SetMaskImage(Sprite sprite)
    {
        var ground = GetComponent<Image>()!;
        (ground.Sprite, ground.Radius, _portraitImage.Radius) = (sprite, default, default);
        SceneObject.GetOrAddComponent<Mask>().IsPicture = true;
    }

    protected virtual Task<Texture?> DownloadThumbnail(CharacterInfo character, Resolution resolution) =>
        _characterThumbnailProvider.GetCharacterThumbnail(character, resolution);

    /// <summary>The pictures of a page go when the user leaves it.</summary>
    protected override void OnEnabled() => LoadIfMissing();

    protected override void OnInitialized()
    {
        _placeholder.Symbol = ContextData!.UserState switch
        {
            UserPortraitModel.State.Blocked => "prohibit",
            UserPortraitModel.State.Missing => "user-minus-fill",
            _ => "user-fill",
        };
        LoadIfMissing();
    }

    protected override void BeforeCleanup() => _loader.Clear();

    private void LoadIfMissing()
    {
        if (_loader.IsEmpty && ContextData is { UserState: UserPortraitModel.State.Available } model) _loader.Load(_ => Download(model));
    }

    private Task<Texture?> Download(UserPortraitModel model) => model.MainCharacterThumbnail is null
        ? _characterThumbnailProvider.GetThumbnailByUserGroupId(model.UserGroupId, Resolution._128x128)
        : DownloadThumbnail(model.ToCharacter(), Resolution._128x128);
}

public static class UserPortraitViewExtensions
{
    /// <summary>Does nothing for a user without a character.</summary>
    public static void InitializeFromGroupInfo(this UserPortraitView view, GroupShortInfo? groupInfo)
    {
        if (groupInfo?.MainCharacterId is not { } character) return;

        view.Initialize(new UserPortraitModel
        {
            Resolution = Resolution._128x128,
            UserGroupId = groupInfo.Id,
            UserMainCharacterId = character,
            MainCharacterThumbnail = groupInfo.MainCharacterFiles,
        });
    }

    /// <summary>Does nothing for a user without a character.</summary>
    public static void InitializeFromProfile(this UserPortraitView view, Profile? profile)
    {
        if (profile?.MainCharacter is not null) view.Initialize(UserPortraitModel.Of(profile, Resolution._128x128));
    }
}
