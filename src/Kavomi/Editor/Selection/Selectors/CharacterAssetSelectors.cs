using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A tab of the character selectors.</summary>
public sealed class CharacterInfoCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; } = "";
}

/// <summary>The user's own characters, those of friends and those of stars. One who is both stands in two tabs, and is one entry.</summary>
public abstract class BaseCharacterAssetSelector(
    PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo> parameters, BaseAssetSelectionHandler handler)
    : PaginatedAssetSelectorModel<CharactersPaginationLoader, CharacterInfo>(parameters, handler)
{
    public override DbModelType AssetType => DbModelType.Character;

    public override string NoAvailableAssetsMessage => CurrentTab == CharactersPaginationLoader.FRIENDS_CATEGORY
        ? Localization.FriendCharacterSearchEmptyPlaceholder
        : Localization.AssetSearchEmptyPlaceholder;

    public override bool ShouldShowRevertButton() => false;

    public override bool ShouldShowSpawnFormationPanel() => true;

    /// <summary>Sets a character's entries back without telling anybody, after it could not be added or removed.</summary>
    public void RestoreSelection(long characterId, bool isSelected)
    {
        foreach (var item in AllItems.Where(item => item.ItemId == characterId))
        {
            AssetSelectionHandler.UnselectSelectedItem(item);
            if (isSelected) AssetSelectionHandler.AddItem(item);
            item.SetIsSelected(isSelected, silent: true);
        }
    }

    protected override TabModel[] GetTabs() =>
    [
        new(CharactersPaginationLoader.MY_CATEGORY, Localization.MyCharactersTab),
        new(CharactersPaginationLoader.FRIENDS_CATEGORY, Localization.FriendsTab),
        new(CharactersPaginationLoader.STARS_CATEGORY, Localization.StarsTab),
    ];
}

/// <summary>Adds characters to the event and takes them out; the camera steps back meanwhile, so that all are in view.</summary>
public class CharacterAssetSelector : BaseCharacterAssetSelector
{
    private readonly CameraZoomOutHelper _zoomOutHelper;

    private int _castSizeAtOpening;

    public CharacterAssetSelector(
        Action<object> onCharacterSelectionChanged, int minSelectedAmount, int maxSelectedAmount, ICameraSystem cameraSystem,
        PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo> parameters)
        : base(parameters, new MultipleItemAssetSelectionHandler(minSelectedAmount, maxSelectedAmount, canRefreshSelection: false)
        {
            IgnoresCategories = true,
        })
    {
        _zoomOutHelper = new CameraZoomOutHelper(cameraSystem);
        AssetSelectionHandler.SetExtraItemSelectionChangeAction(onCharacterSelectionChanged);
    }

    public int CastSize => AssetSelectionHandler.SelectedModels.DistinctBy(item => item.ItemId).Count();

    public override bool ShouldShowCharactersSelectionPanel() => true;

    public override void OnOpened()
    {
        _castSizeAtOpening = CastSize;
        _zoomOutHelper.ZoomOut();
    }

    /// <summary>Another cast would not fit into the old picture, or be lost in it.</summary>
    public override void OnClosed()
    {
        if (CastSize == _castSizeAtOpening) _zoomOutHelper.ReturnToOriginalZoom();
    }
}

/// <summary>Replaces one character of the event by another.</summary>
public class CharacterAssetSwitchSelector : BaseCharacterAssetSelector
{
    public CharacterAssetSwitchSelector(
        Action<IEntity> onCharacterSelectionChanged, PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo> parameters)
        : base(parameters, new SingleItemAssetSelectionHandler(1, canRefreshSelection: false) { IgnoresCategories = true }) =>
        AssetSelectionHandler.SetExtraItemSelectionChangeAction(onCharacterSelectionChanged);

    public override bool ShouldShowCharactersSwitchablePanel() => true;
}
