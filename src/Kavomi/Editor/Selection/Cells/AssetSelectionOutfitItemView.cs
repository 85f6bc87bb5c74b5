/*
 * Lets a tap on an outfit through only if the page model allows the target character a change of
 * outfit, and dims the cell by the same answer.
 */
using Extensions;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>An outfit; it is greyed out while the edited character may not be dressed, and a tap says why.</summary>
public sealed class AssetSelectionOutfitItemView : AssetSelectionAnimatedItemView
{
    private const float GREY_OUT_ALPHA = 0.35f;

    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private BaseEditorPageModel _pageModel = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    /// <summary>
    /// Does not ask for the permission, so a greyed-out cell still reaches OnClicked and can show
    /// the reason. The base class adds its own check for loads of the outfit's type.
    /// </summary>
    protected override bool CanBeTapped => !LevelManager.IsLoadingAssetsOfType(DbModelType.Character);

    protected override void OnInitialized()
    {
        // The permission concerns the target character, so these events call for a new answer even
        // when no load begins or ends.
        LevelManager.CharactersPositionsSwapped += RefreshState;
        LevelManager.EditingCharacterSequenceNumberChanged += RefreshState;
        base.OnInitialized();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        base.BeforeCleanup();
        LevelManager.CharactersPositionsSwapped -= RefreshState;
        LevelManager.EditingCharacterSequenceNumberChanged -= RefreshState;
    }

    protected override void OnClicked()
    {
        if (_pageModel.CanChangeOutfitForTargetCharacter(out var reason)) base.OnClicked();
        else _popupManagerHelper.ShowInformationMessage(reason);
    }

    protected override void RefreshState() => _canvasGroup.Alpha = _pageModel.CanChangeOutfitForTargetCharacter() ? 1 : GREY_OUT_ALPHA;
}
