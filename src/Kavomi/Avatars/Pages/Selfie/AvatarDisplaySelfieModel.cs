using System.Text;
using Engine.Avatars;
using Modules.KavomiUMA;
using Ravura.Models.ClientServer.Assets;
using Ravura.Services.SelfieAvatar;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>The avatar that is made from the analysis of a selfie.</summary>
public sealed class AvatarDisplaySelfieModel(AvatarHelper avatarHelper, JSONSelfie json, long genderId)
{
    private readonly List<WardrobeFullInfo> _wardrobes = [];
    private Avatar? _avatar;

    public long GenderId => genderId;

    /// <summary>The avatar belongs to the caller.</summary>
    public async Task<Avatar> GetAvatar()
    {
        var avatar = _avatar = (await avatarHelper.PrepareAvatar(genderId))!;
        try
        {
            await avatarHelper.LoadCharacterFromSelfie(avatar, json, _wardrobes, genderId);
            await AvatarHelper.WaitWhileAvatarCreated(avatar);
            return avatar;
        }
        catch
        {
            avatar.SceneObject.Destroy();
            throw;
        }
    }

    /// <summary>A record that the server does not know yet; only while the avatar exists.</summary>
    public CharacterFullInfo GetCharacter() => new()
    {
        GenderId = genderId,
        Wardrobes = _wardrobes,
        UmaRecipe = new UmaRecipeFullInfo { J = Encoding.ASCII.GetBytes(_avatar!.GetRecipe().Pack()) },
    };
}
