using Engine.Avatars;
using Modules.KavomiSelfie;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Services.SelfieAvatar;

namespace Modules.KavomiUMA;

public sealed partial class AvatarHelper
{
    private UmaRecipeBuilder _selfieBuilder = null!;

    /// <summary>Makes the avatar look like somebody in a photo.</summary>
    /// <param name="avatar">A new avatar of the gender.</param>
    /// <param name="selfie">What the service saw in the photo.</param>
    /// <param name="wardrobes">Receives all that was put on.</param>
    /// <param name="genderId">The character's gender.</param>
    /// <exception cref="IOException">Not all that it needs could be had.</exception>
    public Task LoadCharacterFromSelfie(Avatar avatar, JSONSelfie selfie, List<WardrobeFullInfo> wardrobes, long genderId) => Counted(async () =>
    {
        // Heard when the recipe of the next step is built.
        OnNextRecipe(avatar, CancellationToken.None, () => _selfieBuilder.ApplyDNA(avatar, selfie));
        if (!await LoadAvatar(avatar, _selfieBuilder.BuildRecipe(selfie), genderId, [], null))
            throw new IOException("The body could not be built.");

        foreach (var wardrobe in await PrepareWardrobesByName(genderId, _selfieBuilder.GetItemNames(selfie)))
        {
            await PrepareUmaBundleForWardrobe(wardrobe.Id);
            wardrobes.Add(wardrobe);
            if (clothesCabinet.GetWardrobeItem(wardrobe.Name) is AccessoryItem item) await SetSlot(avatar, item);
        }

        avatar.Build();
        UpdateUnderwearStatesDelayed(avatar, wardrobes);
    });
}
