/*
 * Adds a prompt to the popup for asset types: the model that goes to the confirm action carries
 * the typed text beside the selected types. While the popup is enabled, its panel follows the
 * height of the screen keyboard.
 */
using System.Numerics;
using Engine.Device;
using Engine.Tweens;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The same question, with a few words on what the scene should be.</summary>
public sealed class AIShufflePopup : AssetTypeSelectionPopup
{
    private const double SLIDE_SECONDS = 0.2;

    [Expected] private InputField _promptInputField = null!;
    [Expected] private RectTransform _panel = null!;

    protected override void OnEnabled() => ScreenKeyboard.Current.HeightChanged += LiftAboveKeyboard;

    protected override void OnDisabled()
    {
        ScreenKeyboard.Current.HeightChanged -= LiftAboveKeyboard;
        // Once unsubscribed, the panel hears of no later height change, so it is put back here.
        _panel.AnchoredPosition = Vector2.Zero;
    }

    protected override ShuffleModel CreateModel() => new AIShuffleModel(AssetTypeListModel.Selected, _promptInputField.Text);

    private void LiftAboveKeyboard(int height) => _panel.AnchoredMoveToY(height, SLIDE_SECONDS).Play();
}
