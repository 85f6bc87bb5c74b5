using Common.Hyperlinks;
using Extensions;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A character; one that its owner does not share is dimmed, and a tap says why.</summary>
public class AssetSelectionCharacterImageItemView : AssetSelectionAnimatedItemView
{
    private const float NO_ACCESS_ALPHA = 0.5f;

    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private LevelEditorAssetSelectorLocalization _localization = null!;

    protected virtual float Alpha => HasAccess ? 1 : NO_ACCESS_ALPHA;

    /// <summary>One that stands in the event, as in a remix, can always be taken out.</summary>
    private bool HasAccess => Item.IsSelected || Item is AssetSelectionCharacterModel { HasAccess: true };

    protected override void OnClicked()
    {
        if (HasAccess)
        {
            base.OnClicked();
            return;
        }

        var name = RichTextTags.Escape(Item.DisplayName);
        _snackBarHelper.ShowInformationSnackBar(string.Format(_localization.NoCharacterAccessFormat, name));
    }

    protected override void ShowSelection(bool isAnimated)
    {
        base.ShowSelection(isAnimated);
        RefreshState();
    }

    protected override void RefreshState() => _canvasGroup.Alpha = Alpha;
}

/// <summary>A character that can take another's place, unless it is in the event already.</summary>
public sealed class AssetSelectionSwitchableCharacterItemView : AssetSelectionCharacterImageItemView
{
    private const float IN_USE_ALPHA = 100f / 255;

    protected override bool CanBeTapped => !IsInEvent && !LevelManager.IsReplacingCharacter;

    protected override float Alpha => IsInEvent && !Item.IsSelected ? IN_USE_ALPHA : base.Alpha;

    private bool IsInEvent => LevelManager.TargetEvent?.GetCharacterControllerByCharacterId(Item.ItemId) is not null;
}
