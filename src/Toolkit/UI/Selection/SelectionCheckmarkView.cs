/*
 * Ties a toggle to the flag of an item in both directions. A tap is written to the item, and the
 * item's SelectionChanged sets the toggle to what the item then says, even if it has refused.
 * Cleanup undoes both subscriptions.
 */
namespace UIManaging.Common.SelectionPanel;

/// <summary>Chooses its item through a toggle, which is dimmed while the item is locked.</summary>
public abstract class SelectionCheckmarkView<TItem> : BaseContextDataView<TItem> where TItem : ISelectionItemModel
{
    private const float LOCKED_ALPHA = 0.45f;

    [Expected] private Toggle _selectionToggle = null!;

    protected override void OnInitialized()
    {
        _selectionToggle.OnValueChanged += OnToggled;
        ContextData!.SelectionChanged += ShowState;
        // The lock is read only here, so a later change of IsLocked does not alter the dimming
        // until the next initialising.
        _selectionToggle.SceneObject.GetOrAddComponent<CanvasGroup>().Alpha = ContextData.IsLocked ? LOCKED_ALPHA : 1;
        ShowState();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        _selectionToggle.OnValueChanged -= OnToggled;
        ContextData.SelectionChanged -= ShowState;
    }

    private void OnToggled(bool isOn)
    {
        var item = ContextData!;
        item.IsSelected = isOn;
    }

    /// <summary>
    /// Without notifying, or the toggle would call OnToggled and write to the item again.
    /// </summary>
    private void ShowState() => _selectionToggle.SetIsOnWithoutNotify(ContextData is { IsSelected: true });
}

public sealed class SelectionCheckmarkView : SelectionCheckmarkView<ISelectionItemModel>;
