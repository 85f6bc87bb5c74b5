/*
 * Switches the publish page between its normal layout and a writing layout in which the
 * description field is tall and the preview has no height. Beginning an edit extends it, while
 * shrinking is left to callers such as the button that finishes the edit. Both directions go
 * through Animate, which builds one sequence of resizes and fades and replaces the motion in
 * progress.
 */
using Engine.Tweens;

namespace UIManaging.Pages.PublishPage;

/// <summary>Gives the description the page while the user writes it.</summary>
public sealed class DescriptionFieldAnimator : Component
{
    private const float DESCRIPTION_EXPANDED_HEIGHT = 750;
    private const float SECONDS = 0.24f;

    [Expected] private DescriptionPanel _description = null!;
    [Expected] private LayoutElement _descriptionField = null!;
    [Expected] private LayoutElement _previewPanel = null!;
    [Expected] private CanvasGroup[] _fadingGroups = [];
    [Expected] private CanvasGroup[] _appearingGroups = [];

    private float _descriptionHeight;
    private float _previewHeight;
    private Motion? _motion;

    public void AnimateExtend() => Animate(isExtended: true);

    public void AnimateShrink() => Animate(isExtended: false);

    /// <summary>
    /// Remembers the heights of the untouched layout, which shrinking returns to. Read any later,
    /// they could be values from the middle of an animation.
    /// </summary>
    protected override void OnCreated()
    {
        (_descriptionHeight, _previewHeight) = (_descriptionField.PreferredHeight, _previewPanel.PreferredHeight);
        _description.Input.OnBeginEdit += _ => AnimateExtend();
    }

    private static Motion Fade(CanvasGroup group, bool isShown)
    {
        // Touch handling switches at once and not when the fade ends, so a group that is fading
        // out takes no more taps.
        group.Interactable = group.BlocksTouches = isShown;
        return group.FadeTo(isShown ? 1 : 0, SECONDS);
    }

    private static Motion Resize(LayoutElement element, float height) =>
        element.PreferredSizeTo(new(-1, height), SECONDS).With(Ease.OutCubic);

    private void Animate(bool isExtended)
    {
        // The first resize is appended and all else joined to it, so everything moves together
        // within the same 0.24 seconds.
        var sequence = new Sequence()
            .Append(Resize(_descriptionField, isExtended ? DESCRIPTION_EXPANDED_HEIGHT : _descriptionHeight))
            .Join(Resize(_previewPanel, isExtended ? 0 : _previewHeight));
        foreach (var group in _fadingGroups) sequence.Join(Fade(group, !isExtended));
        foreach (var group in _appearingGroups) sequence.Join(Fade(group, isExtended));

        // Two motions at once would both write the same heights and fades, so the old one goes
        // before the new one plays.
        _motion?.Kill();
        _motion = sequence.For(this).InRealTime().Play();
    }
}
