/*
 * Shows the old level and the coming one on two optional labels, starts an optional motion and
 * swaps the number after a wait. From 4 to 5, the labels read 4 and 5 first, and both read 5 after
 * _animationTime. Derived classes can change what is shown and add a step at the end.
 */
using System.Collections;

namespace UIManaging.Animated;

/// <summary>Reveals a new level: the old one stands there first, and gives way while a motion plays.</summary>
public class AnimatedUserLevel : Component
{
    [Optional] private AnimationSequencer? _animator;
    [Optional] private float _animationTime = 2;
    [Optional] private float _additionalAnimationTime;
    [Optional] private Label? _levelText;
    [Optional] private Label? _temporaryLevelText;

    public event Action? AnimationFinished;

    public void Animate(int previousLevel, int currentLevel)
    {
        Show(previousLevel, currentLevel);
        _animator?.PlayForwards();
        // Drops a reveal that still waits, so its older level can't appear late and its
        // AnimationFinished isn't raised.
        StopAllRoutines();
        StartRoutine(Reveal(currentLevel));
    }

    protected virtual void Show(int level, int comingLevel)
    {
        if (_levelText != null) _levelText.Text = level.ToString();
        if (_temporaryLevelText != null) _temporaryLevelText.Text = comingLevel.ToString();
    }

    /// <summary>
    /// Runs after the additional wait and just before AnimationFinished.
    /// </summary>
    protected virtual void OnRevealed() { }

    private IEnumerator Reveal(int level)
    {
        yield return Wait.RealSeconds(_animationTime);
        Show(level, level);
        yield return Wait.Seconds(_additionalAnimationTime);
        OnRevealed();
        AnimationFinished?.Invoke();
    }
}
