using Extensions;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The selectors that one button of an editor opens, each as a tab of the selection panel.</summary>
public class AssetSelectorsHolder(MainAssetSelectorModel[] managerModels)
{
    public TabsManagerArgs TabsManagerArgs { get; } =
        new([.. managerModels.Select((model, index) => new TabModel(index, model.DisplayName))]);

    /// <summary>The panel shows above itself who acts in the event.</summary>
    public bool ShowsCast { get; } = Array.Exists(managerModels, model => model.ShouldShowCharactersSelectionPanel());

    public virtual void OnTabSelected(AssetSelectorView assetSelectorView, int tabIndex) =>
        assetSelectorView.Initialize(managerModels[tabIndex]);
}

public sealed class AssetCameraSelectorsHolder(MainAssetSelectorModel[] managerModels) : AssetSelectorsHolder(managerModels)
{
    public override void OnTabSelected(AssetSelectorView assetSelectorView, int tabIndex)
    {
        if (tabIndex == 0 && assetSelectorView.ContextData is null) base.OnTabSelected(assetSelectorView, tabIndex);
    }
}

public sealed class BodyAnimationAssetSelectionHolder(MainAssetSelectorModel[] managerModels) : AssetSelectorsHolder(managerModels);

public sealed class SetLocationAssetSelectionHolder(MainAssetSelectorModel[] managerModels) : AssetSelectorsHolder(managerModels);
