/*
 * Cross-fades a list of sprites with two images that swap roles after each fade. OnCreated assigns
 * the roles, OnEnabled shows the first slide at full alpha and hides the other image, and the
 * routine Show then loads, waits, fades and swaps without end. An empty list leaves both images as
 * they are.
 */
using System.Collections;
using Extensions;

namespace Common;

/// <summary>Fades through its pictures, one after the other; two of them stand still.</summary>
public class SpriteSlideShow : Component
{
    private const int FEWEST_SLIDES = 3;

    private Image _currentImage = null!;
    private Image _nextImage = null!;

    /// <summary>Seconds for which a picture stands still.</summary>
    [Optional] public float SlideTime { get; set; } = 2f;

    [Optional] public float TransitionTime { get; set; } = 0.5f;

    [Optional] public Sprite[] Slides { get; set; } = [];

    /// <summary>Two images, one on top of the other.</summary>
    [Expected] public Image FirstImage { get; set; } = null!;

    [Expected] public Image SecondImage { get; set; } = null!;

    protected override void OnCreated() => (_currentImage, _nextImage) = (FirstImage, SecondImage);

    protected override void OnEnabled()
    {
        if (Slides.Length == 0) return;

        _currentImage.Sprite = Slides[0];
        _currentImage.SetAlpha(1);
        _nextImage.SetAlpha(0);
        if (Slides.Length >= FEWEST_SLIDES) StartRoutine(Show());
    }

    private IEnumerator Show()
    {
        // Slide 0 is already on show, so the loop begins at 1; with three slides the index runs 1,
        // 2, 0, 1.
        for (var index = 1; ; index = (index + 1) % Slides.Length)
        {
            // Set while this image is still transparent, so the change is not seen.
            _nextImage.Sprite = Slides[index];
            yield return Wait.Seconds(SlideTime);

            _currentImage.FadeTo(0, TransitionTime).InRealTime().Play();
            _nextImage.FadeTo(1, TransitionTime).InRealTime().Play();
            yield return Wait.Seconds(TransitionTime);

            (_currentImage, _nextImage) = (_nextImage, _currentImage);
        }
    }
}
