/*
 * Between StartCapturing and StopCapturing, camera frames go to the viewport and face changes
 * decide whether the capture button can be used. A tap ends both subscriptions, so the last frame
 * stays visible, and raises PhotoTaken with a PNG of that frame. The owner calls StartCapturing
 * again for the next photo.
 */
using SkiaSharp;

namespace UIManaging.Pages.AvatarSelfiePage;

/// <summary>Shows the front camera as a mirror does. A photo can be taken only while a face is tracked.</summary>
public sealed class AvatarSelfieView : Component
{
    private const int PHOTO_WIDTH = 1080;
    private const int PHOTO_HEIGHT = 1440;
    private const float CENTIMETRES = 100;
    private const double TURN_SECONDS = 0.3;

    [Expected] private RawImage _viewport = null!;
    [Expected] private Button _captureButton = null!;
    [Expected] private CanvasGroup _foundMark = null!;

    [Inject] private ARCameraManager _cameraManager = null!;
    [Inject] private ARFaceManager _faceManager = null!;

    private ARFace? _trackedFace;

    /// <summary>A PNG file, and how many centimetres away the face was. The view stands still until it is started again.</summary>
    public event Action<byte[], float>? PhotoTaken;

    public void StartCapturing()
    {
        // Unsubscribing first keeps a repeated start from attaching the handlers twice.
        StopCapturing();
        _cameraManager.FrameReceived += OnCameraFrameReceived;
        _faceManager.FacesChanged += OnFacesChanged;
    }

    protected override void OnCreated() => _captureButton.OnClick += CaptureImage;

    protected override void OnDisabled()
    {
        StopCapturing();
        _viewport.Texture = null;
    }

    /// <summary>The middle of the picture, in the size that the service expects.</summary>
    private static byte[] MakePhoto(Texture picture)
    {
        // The larger ratio fills the photo and cuts off the rest. A picture of 1920 x 1080 gets
        // max(0.5625, 1.333), grows to 2560 x 1440 and loses 740 pixels on either side.
        var scale = Math.Max((float)PHOTO_WIDTH / picture.Width, (float)PHOTO_HEIGHT / picture.Height);
        var (width, height) = (picture.Width * scale, picture.Height * scale);
        using var surface = SKSurface.Create(new SKImageInfo(PHOTO_WIDTH, PHOTO_HEIGHT));
        var place = SKRect.Create((PHOTO_WIDTH - width) / 2, (PHOTO_HEIGHT - height) / 2, width, height);
        surface.Canvas.DrawImage(picture.Image, place, new SKSamplingOptions(SKFilterMode.Linear));
        using var photo = surface.Snapshot();
        using var file = photo.Encode();
        return file.ToArray();
    }

    private void StopCapturing()
    {
        _cameraManager.FrameReceived -= OnCameraFrameReceived;
        _faceManager.FacesChanged -= OnFacesChanged;
        Track(null);
    }

    private void OnCameraFrameReceived(ARCameraFrame frame) => _viewport.Texture = frame.Picture;

    /// <summary>
    /// A face does not count before the first frame, since there would be no picture to take.
    /// </summary>
    private void OnFacesChanged(ARFacesChanged changes) =>
        Track(_viewport.Texture is null ? null : changes.Updated.FirstOrDefault(face => face.TrackingState == TrackingState.Full));

    private void Track(ARFace? face)
    {
        _captureButton.Interactable = face is not null;
        // Fades only when a face appears or is lost, not at each update in between.
        if ((face is null) != (_trackedFace is null)) _foundMark.FadeTo(face is null ? 0 : 1, TURN_SECONDS).Play();
        _trackedFace = face;
    }

    private void CaptureImage()
    {
        // The pattern keeps the face in a local, because StopCapturing clears _trackedFace before
        // the distance is read.
        if (_trackedFace is not { } face || _viewport.Texture is not { } picture) return;

        StopCapturing();
        PhotoTaken?.Invoke(MakePhoto(picture), face.Transform.Position.Length() * CENTIMETRES);
    }
}
