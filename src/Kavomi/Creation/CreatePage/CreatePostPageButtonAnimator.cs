/*
 * Builds a single sequence of tweens that run side by side, and plays it by state from then on.
 * InitAnimation has to come before PlayAnimation, since there is no sequence until it has run.
 */
using Engine.Tweens;
using UI.UIAnimators;

namespace UIManaging.Pages.CreatePostPage;

/// <summary>Lets a button grow from an icon with a name into a card that says what it does.</summary>
public sealed class CreatePostPageButtonAnimator : Component
{
    private const float TEXT_HEIGHT = 120;
    private const float TITLE_HEIGHT = 75;

    [Expected] private CanvasGroup _titleImage = null!;
    [Expected] private RectTransform _titleTextRect = null!;
    [Expected] private CanvasGroup _tipText = null!;
    [Expected] private CanvasGroup _iconBackground = null!;

    private Motion _expandSequence = null!;

    /// <summary>
    /// Join starts the tweens together, so the card takes animationDuration as a whole and not six
    /// times that. The image's size and its shift both use TEXT_HEIGHT and have to change together,
    /// while the name moves by its own 75.
    /// </summary>
    public void InitAnimation(float animationDuration) => _expandSequence = new Sequence()
        .Join(_titleImage.SceneObject.Rect!.SizeTo(new(0, -TEXT_HEIGHT), animationDuration).With(Ease.OutQuad))
        .Join(_titleImage.SceneObject.Rect!.AnchoredMoveTo(new(0, TEXT_HEIGHT), animationDuration).With(Ease.OutQuad))
        .Join(_titleTextRect.AnchoredMoveTo(new(0, TITLE_HEIGHT), animationDuration).With(Ease.OutQuad))
        .Join(_titleImage.FadeTo(1, animationDuration).With(Ease.OutQuad))
        .Join(_tipText.FadeTo(1, animationDuration).With(Ease.OutQuad))
        .Join(_iconBackground.FadeTo(1, animationDuration).With(Ease.OutQuad));

    public void PlayAnimation(bool state, bool instant) => _expandSequence.PlayByState(state, instant);
}
