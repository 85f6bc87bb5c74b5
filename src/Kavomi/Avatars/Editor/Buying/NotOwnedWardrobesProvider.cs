using Extensions;
using Modules.KavomiUMA;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>What the character in the editor wears but the user has not bought.</summary>
public sealed class NotOwnedWardrobesProvider(ICharacterEditor characterEditor, IWardrobeStore wardrobeStore) : INotOwnedWardrobesProvider
{
    public IEnumerable<WardrobeShortInfo> GetNotOwnedWardrobes() => wardrobeStore.UserHasFreeAccessToAllAssets
        ? []
        : characterEditor.GetCharacterWardrobes().Where(item => !wardrobeStore.IsOwned(item)).Select(item => item.ToShortInfo());
}
