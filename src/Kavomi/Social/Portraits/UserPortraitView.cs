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

    /// <summary>Cuts the portrait to the shape of a picture, in place of the circle.</summary>
    public void SetMaskImage(Sprite sprite)
    {
        var ground = GetComponent<Image>()!;
        (ground.Sprite, ground.Radius, _portraitImage.Radius) = (sprite, default, default);
        SceneObject.GetOrAddComponent<Mask>().IsPicture = true;
    }

    protected virtual Task<Texture?> DownloadThumbnail(CharacterInfo character, Resolution resolution) =>
        _characterThumbnailProvider.GetCharacterThumbnail(character, resolution);

    protected override void OnInitialized()
    {
        _placeholder.Symbol = ContextData!.UserState switch
        {
            UserPortraitModel.State.Blocked => "prohibit",
            UserPortraitModel.State.Missing => "user-minus-fill",
            _ => "user-fill",
        };
        if (ContextData.UserState == UserPortraitModel.State.Available) Load(ContextData);
    }

    protected override void BeforeCleanup()
    {
        if (_portraitImage == null || _portraitImage.Texture is not { } texture) return;

        _portraitImage.Texture = null;
        _characterThumbnailProvider.ReleaseIfNotUsed(texture);
    }

    private async void Load(UserPortraitModel model)
    {
        var texture = model.MainCharacterThumbnail is null
            ? await _characterThumbnailProvider.GetThumbnailByUserGroupId(model.UserGroupId, Resolution._128x128)
            : await DownloadThumbnail(model.ToCharacter(), Resolution._128x128);
        if (texture == null) return;

        if (IsDestroyed || ContextData != model) _characterThumbnailProvider.ReleaseIfNotUsed(texture);
        else _portraitImage.Texture = texture;
    }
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
