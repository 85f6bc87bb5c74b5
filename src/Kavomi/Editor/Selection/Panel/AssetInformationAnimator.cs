/*
 * Fades in a title with the name and category of a selected asset, holds it and fades it out
 * again. A new call stops the running sequence and starts over; disabling the component hides the
 * title.
 */
using Engine.Tweens;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Names the selected asset and its category over the scene for a moment.</summary>
public sealed class AssetInformationAnimator : Component
{
    private const double FADE_SECONDS = 0.3;
    private const double STAY_SECONDS = 1;

    [Expected] private CanvasGroup _selectedTitleCanvasGroup = null!;
    [Expected] private Label _selectedItemTitleText = null!;
    [Expected] private Label _selectedCategoryTitleText = null!;

    public void ShowInformationPanel(AssetSelectionItemModel? model)
    {
        // Deselecting also may bring a model here; null and unselected ones leave a title on show
        // untouched.
        if (model is not { IsSelected: true }) return;

        _selectedItemTitleText.Text = model.DisplayName;
        // Avoids showing the same words twice.
        _selectedCategoryTitleText.Text = model.CategoryName == model.DisplayName ? "" : model.CategoryName;
        // Otherwise the fade-out of the previous title would work against the new fade-in. A full
        // run takes 0.3 + 1 + 0.3 = 1.6 seconds.
        MotionRunner.KillAllOf(this);
        new Sequence()
            .Append(_selectedTitleCanvasGroup.FadeTo(1, FADE_SECONDS).With(Ease.InQuad))
            .AppendInterval(STAY_SECONDS)
            .Append(_selectedTitleCanvasGroup.FadeTo(0, FADE_SECONDS).With(Ease.OutQuad))
            .For(this).InRealTime().Play();
    }

    protected override void OnDisabled()
    {
        MotionRunner.KillAllOf(this);
        // Without this, a sequence cut off halfway would leave the title visible when the
        // component is enabled again.
        _selectedTitleCanvasGroup.Alpha = 0;
    }
}
