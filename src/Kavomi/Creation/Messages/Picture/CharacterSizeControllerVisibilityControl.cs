/*
 * Polls the first touch on each update between Run and Stop, and shows the character's frame while
 * that touch is close to it. A near touch restarts the countdown; with none near, the countdown
 * runs until the frame is hidden. Opening the captions panel hides the frame at once, and CanShow
 * keeps touches from bringing it back while the panel is shown.
 */
using Engine.Input;
using Rect = Engine.Rect;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Shows the character's frame while a finger is near, and hides it a moment later.</summary>
public sealed class CharacterSizeControllerVisibilityControl : Component
{
    [Optional] private float _hideAfterPeriod = 2;
    [Optional] private float _clickDetectionAreaMultiplier = 1.25f;
    [Expected] private CharacterSizeController _characterSizeController = null!;
    [Expected] private PostRecordEditor.Captions.CaptionsPanel _captionsPanel = null!;
    [Expected] private RectTransform _touchArea = null!;

    private float _timer;
    private bool _isRunning;

    public bool CanShow => !_captionsPanel.IsShown;

    private bool IsTouchNearCharacter
    {
        get
        {
            if (InputQueue.Current.Touches is not [var touch, ..] || !_touchArea.Contains(touch.Position)) return false;

            var border = _characterSizeController.BorderRectTransform;
            // The margin comes from the width alone and is added on all four sides: a border 200
            // wide with a multiplier of 1.25 gets 25 on each side, so it reacts over a width of
            // 250.
            var margin = border.Width * 0.5f * (_clickDetectionAreaMultiplier - 1);
            var area = border.Rect;
            return new Rect(area.X - margin, area.Y - margin, area.Width + 2 * margin, area.Height + 2 * margin)
                .Contains(border.ToLocal(touch.Position));
        }
    }

    public void Run(bool showCharacterRect)
    {
        _isRunning = true;
        if (showCharacterRect) DisplayCharacterRectangle();
    }

    /// <summary>
    /// This freezes the countdown too, so a frame that is visible now isn't hidden by it until Run
    /// is called again.
    /// </summary>
    public void Stop() => _isRunning = false;

    public void DisplayCharacterRectangle()
    {
        _timer = _hideAfterPeriod;
        _characterSizeController.Show();
    }

    protected override void OnCreated() => _captionsPanel.Opened += _characterSizeController.HideImmediate;

    protected override void OnUpdate()
    {
        if (!_isRunning) return;

        if (IsTouchNearCharacter)
        {
            if (CanShow) DisplayCharacterRectangle();
            // Returns even if the frame may not be shown, so the countdown stands still while a
            // finger is near.
            return;
        }

        if (!_characterSizeController.IsShown) return;

        _timer -= Time.DeltaTime;
        if (_timer < 0) _characterSizeController.Hide();
    }
}
