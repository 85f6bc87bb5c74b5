/*
 * Walks the characters of the target event, keeps those of the user's group that wear an outfit,
 * and reduces their clothes to the ones that the store does not count as owned.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The clothes that the user's own characters wear in the target event and that he has yet to buy.</summary>
public sealed class NotOwnedWardrobesProvider(ILevelEditor levelManager, IWardrobeStore wardrobeStore, LocalUserDataHolder userData)
    : INotOwnedWardrobesProvider
{
    public IEnumerable<WardrobeShortInfo> GetNotOwnedWardrobes()
    {
        if (wardrobeStore.UserHasFreeAccessToAllAssets) return [];

        // Two characters in the same shirt yield it once. The filters run when the result is
        // enumerated, so ownership is judged then.
        return levelManager.GetRequiredTargetEvent().CharacterController
            .Where(controller => controller.Character.GroupId == userData.GroupId && controller.Outfit is not null)
            .SelectMany(controller => controller.GetUsedWardrobes())
            .DistinctBy(wardrobe => wardrobe.Id)
            .Where(wardrobe => !wardrobeStore.IsOwned(wardrobe))
            .Select(wardrobe => wardrobe.ToShortInfo());
    }
}
