/*
 * Applies the page's pan, zoom and rotation gestures to the picture-in-picture controller and
 * copies each result into the settings of the target event. Init must come first, since the
 * handlers use the asset and rectangles it stores. Enable and Disable then attach and detach the
 * handlers, and Cleanup detaches them and lets go of the asset.
 */
using Common;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Level.Full;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Lets the user's fingers move, scale and turn the character's picture, and writes each step into the event.</summary>
public sealed class PictureInPictureCameraControl(
    ILevelEditor levelManager, GestureDispatcher gestureDispatcher, IVideoMessagePageGesturesControl gestures)
{
    /// <summary>How much larger the picture becomes for each inch by which the fingers part.</summary>
    private const float SCALE_SENSITIVITY = 2;

    private ISetLocationAsset? _setLocationAsset;
    private CharacterSizeController _characterSizeController = null!;
    private RectTransform _border = null!;
    private RectTransform _viewPort = null!;
    private bool _isEnabled;
    /// <summary>
    /// Set when a pan begins and kept until the next one begins, so a pan that started off the
    /// character never moves it.
    /// </summary>
    private bool _isCharacterHeld;

    private PictureInPictureController Picture => _setLocationAsset!.PictureInPictureController!;

    /// <summary>
    /// Looked up anew at each use, so a step is written to whichever event is the target at that
    /// moment. Settings that are missing are created in the middle at scale 1.
    /// </summary>
    private PictureInPictureSettings Settings => levelManager.GetRequiredTargetEvent().GetPictureInPictureSettings();

    public void Init(
        ISetLocationAsset setLocationAsset, CharacterSizeController characterSizeController, RectTransform border, RectTransform viewPort)
    {
        (_setLocationAsset, _characterSizeController, _border, _viewPort) = (setLocationAsset, characterSizeController, border, viewPort);
        gestureDispatcher.PassThroughObjects.Add(Picture.PictureRectTransform.SceneObject);
    }

    public void Enable()
    {
        // A second subscription would apply each step twice.
        if (_isEnabled) return;

        _isEnabled = true;
        gestures.PanGestureStateChanged += Move;
        gestures.ZoomGestureStateChanged += Zoom;
        gestures.RotationExecuted += Rotate;
    }

    public void Disable()
    {
        if (!_isEnabled) return;

        _isEnabled = false;
        gestures.RotationExecuted -= Rotate;
        gestures.ZoomGestureStateChanged -= Zoom;
        gestures.PanGestureStateChanged -= Move;
    }

    /// <summary>
    /// Can be called before Init or repeatedly: without an asset there is only Disable to run, and
    /// that checks its own flag.
    /// </summary>
    public void Cleanup()
    {
        Disable();
        if (_setLocationAsset?.PictureInPictureController is { } picture && picture != null)
            gestureDispatcher.PassThroughObjects.Remove(picture.PictureRectTransform.SceneObject);
        _setLocationAsset = null;
    }

    private void Move(PanGestureRecognizer pan)
    {
        if (pan.State == GestureState.Began) _isCharacterHeld = pan.TouchCount == 1 && _border.Contains(pan.StartPoint);
        // Resizing by a corner handle is also a one-finger pan, so the picture must stay put while
        // the size controller is changing.
        if (pan.State != GestureState.Executing || !_isCharacterHeld || pan.TouchCount > 1 || _characterSizeController.IsChanging) return;

        // Both ends of the step are clamped to the view port, so movement outside it doesn't
        // count: from a share of 0.9 to one of 1.2 moves the picture by 0.1, not 0.3.
        var way = _viewPort.ToClampedShare(pan.FocusPoint) - _viewPort.ToClampedShare(pan.FocusPoint - pan.Delta);
        Picture.PictureNormalizedPosition += way;
        Settings.SetPosition(Picture.PictureNormalizedPosition);
    }

    private void Zoom(ScaleGestureRecognizer zoom)
    {
        if (zoom.State != GestureState.Executing) return;

        // From size 1, fingers that part by 0.25 inches give 1 + 0.25 * 2 = 1.5, before the limits
        // are applied.
        Picture.PictureSize = Math.Clamp(
            Picture.PictureSize + zoom.InchesApart * SCALE_SENSITIVITY, Constants.VideoMessage.SCALE_MIN, Constants.VideoMessage.SCALE_MAX);
        Settings.Scale = Picture.PictureSize;
    }

    private void Rotate(float degrees)
    {
        Picture.Rotation += degrees;
        Settings.Rotation = Picture.Rotation;
    }
}
