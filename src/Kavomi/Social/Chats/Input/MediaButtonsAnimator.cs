/*
 * Swaps the media buttons and the arrow by fading one group in and the other out, while the width
 * of the layout element moves to its new value. Both public methods go through MoveTo with the
 * groups exchanged. MediaButtonsShown is raised only on the way back to the buttons, once the
 * arrow has faded out.
 */
using Engine.Tweens;

namespace UIManaging.Pages.Chats;

/// <summary>The buttons beside the input make room for the text while it is written. An arrow brings them back.</summary>
public sealed class MediaButtonsAnimator : Component
{
    [Expected] private CanvasGroup _arrowButton = null!;
    [Expected] private CanvasGroup _mediaButtons = null!;
    [Expected] private LayoutElement _mediaButtonsElement = null!;
    [Optional] private float _mediaButtonsMinWidth;
    [Optional] private float _mediaButtonsMaxWidth;
    [Optional] private float _mediaButtonsAnimationTime = 0.2f;

    /// <summary>The text has its final width again.</summary>
    public event Action? MediaButtonsShown;

    public void ShowMediaButtons() => MoveTo(_mediaButtonsMaxWidth, _mediaButtons, _arrowButton);

    public void HideMediaButtons() => MoveTo(_mediaButtonsMinWidth, _arrowButton, _mediaButtons);

    private void MoveTo(float width, CanvasGroup shown, CanvasGroup hidden)
    {
        // A call can come while the opposite motion is running. Left alive, that motion would at
        // its end switch off the group that is now to be shown.
        MotionRunner.KillAllOf(this);
        Tween.To(() => _mediaButtonsElement.MinWidth, value => _mediaButtonsElement.MinWidth = value, width, _mediaButtonsAnimationTime)
            .For(this).Play();
        shown.SceneObject.SetActive(true);
        shown.FadeTo(1, _mediaButtonsAnimationTime).For(this).Play();
        hidden.FadeTo(0, _mediaButtonsAnimationTime).For(this).OnComplete(() =>
        {
            hidden.SceneObject.SetActive(false);
            if (shown == _mediaButtons) MediaButtonsShown?.Invoke();
        }).Play();
    }
}
