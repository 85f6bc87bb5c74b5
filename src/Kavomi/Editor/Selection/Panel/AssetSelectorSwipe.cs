namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A swipe up unfolds the selector panel; a swipe down or a tap on its handle folds it, and then closes it.</summary>
public sealed class AssetSelectorSwipe : Component, IDragHandler, IEndDragHandler
{
    private const float SHORTEST_SWIPE = 80;

    [Expected] private AssetSelectorView _selectorView = null!;
    [Expected] private CanvasGroup _mainView = null!;

    /// <summary>Only a handler of drags is told of their end.</summary>
    public void OnDrag(PointerData pointer) { }

    public void OnEndDrag(PointerData pointer)
    {
        if (!_mainView.Interactable) return;

        var way = pointer.Position.Y - pointer.PressPosition.Y;
        if (way > SHORTEST_SWIPE) _selectorView.Expand();
        else if (way < -SHORTEST_SWIPE) Fold();
    }

    public void Fold() => GetComponentInParent<AssetSelectionViewManager>()?.OnTapOutsideView();
}
