/*
 * Starts GIF captures from a scene, either at the start or on input. GifCaptureTrigger holds the
 * settings and passes them to the shared CaptureTheGIF. In CaptureGifOnKey, _buttonType decides
 * whether key events or the touches polled in OnUpdate count, and both paths end in Trigger.
 */
using Engine.Input;
using Engine.Windowing;

namespace Modules.CameraCapturing;

/// <summary>A tool for those who build scenes: put on an object, it films the scene into a GIF in the user's data.</summary>
public abstract class GifCaptureTrigger(int height) : Component
{
    [Optional] private string _dir = "gifs";
    [Optional] private string _fileName = "gif";
    [Optional] private int _frames = 30;
    [Optional] private float _frameRate = 10;
    [Optional] private int _height = height;
    [Optional] private float _aspect = 1.3333334f;

    /// <summary>
    /// The width follows from the height, cut to a whole number: 480 gives 640, and 640 gives 853.
    /// Callers cannot wait for the end, since nothing is returned.
    /// </summary>
    protected async void Capture(bool lockFramerate) =>
        await CaptureTheGIF.Instance.Capture(_frames, (int)(_aspect * _height), _height, _frameRate, _dir, _fileName, lockFramerate);
}

public sealed class CaptureGifOnStart() : GifCaptureTrigger(height: 640)
{
    protected override void OnStarted() => Capture(lockFramerate: false);
}

public sealed class CaptureGifOnKey() : GifCaptureTrigger(height: 480)
{
    /// <summary>The one named input button that there is: a touch.</summary>
    private const string FIRE_BUTTON = "Fire1";

    [Optional] private string _buttonName = "p";
    [Optional] private ButtonType _buttonType;
    [Optional] private bool _lockFramerate;
    [Optional] private bool _restrictDuplicateCaptures = true;

    public enum ButtonType
    {
        KeyCode,
        InputManager,
        Mobile,
    }

    protected override void OnEnabled() => InputQueue.Current.KeyPressed += OnKeyPressed;

    protected override void OnDisabled() => InputQueue.Current.KeyPressed -= OnKeyPressed;

    protected override void OnUpdate()
    {
        // The first touch alone is looked at. For Mobile it triggers in each update while it
        // lasts, not just when it begins.
        if (InputQueue.Current.Touches is not [var touch, ..]) return;

        var isFired = _buttonType == ButtonType.InputManager && _buttonName == FIRE_BUTTON && touch.Phase == TouchPhase.Began;
        if (isFired || _buttonType == ButtonType.Mobile) Trigger();
    }

    private void OnKeyPressed(KeyDown pressed)
    {
        // The name "p" matches the key SDLK_P, whatever the case. Repeats from a held key are
        // ignored.
        var isOwnKey = pressed.Key.ToString().Equals($"SDLK_{_buttonName}", StringComparison.OrdinalIgnoreCase) && !pressed.IsRepeat;
        if (_buttonType == ButtonType.KeyCode && isOwnKey) Trigger();
    }

    private void Trigger()
    {
        // IsRunning is set before the capture first waits, so a second trigger in the same frame
        // is already refused.
        if (!_restrictDuplicateCaptures || !CaptureTheGIF.Instance.IsRunning) Capture(_lockFramerate);
    }
}
