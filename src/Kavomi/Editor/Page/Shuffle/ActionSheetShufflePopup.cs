/*
 * Builds an action sheet with two options, shuffle and cancel, and puts an explanation on the
 * first. The configuration supplies the texts and callbacks, and the popup decorates each button
 * that its base class creates.
 */
using Extensions;
using Ravura.Files;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.LevelEditor;

public sealed class ActionSheetShufflePopupConfiguration : ActionSheetPopupConfiguration
{
    public ActionSheetShufflePopupConfiguration(Action? onShuffle, Action? onCancel)
    {
        PopupType = PopupType.ActionSheetShuffle;
        Variants = [new(Terms.Current.Get("SHUFFLE_CLIP"), onShuffle), new(Terms.Current.Get("POPUP_CANCEL"), onCancel)];
        MainVariantIndexes = [];
        OnCancel = onCancel;
    }

    /// <summary>
    /// Must match the place of the shuffle option in Variants, since CreateButton compares it with
    /// the index of each button.
    /// </summary>
    public int ShuffleButtonIndex => 0;

    public string ShuffleButtonDescription => Terms.Current.Get("SHUFFLE_CLIP_TEXT");
}

/// <summary>An action sheet in which the shuffle option stands out and explains itself.</summary>
public sealed class ActionSheetShufflePopup : ActionSheetPopup<ActionSheetShufflePopupConfiguration>
{
    protected override OptionButton CreateButton(int actionIndex)
    {
        var button = base.CreateButton(actionIndex);
        var description = button.GetComponent<ShuffleOptionButton>()!.DescriptionText;
        description.Text = Config!.ShuffleButtonDescription;
        // The text is set on both buttons but shows only at index 0, so cancel, at index 1, stays
        // plain. Each button must carry a ShuffleOptionButton.
        description.SetActive(actionIndex == Config.ShuffleButtonIndex);
        return button;
    }
}

public sealed class ShuffleOptionButton : Component
{
    [Expected] public Label DescriptionText { get; private set; } = null!;
}
