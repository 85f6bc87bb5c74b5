/*
 * Registers the services that record video, voice and faces, take previews and thumbnails, and
 * handle the watermark.
 */
using Common;
using Engine.Files;
using Modules.AudioOutputManaging;
using Modules.FaceAndVoice.Face.Recording;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.VideoRecording;
using Modules.WatermarkManagement;

namespace Modules.CameraCapturing;

internal sealed class CaptureServicesBinder : IServiceBinder
{
    private const string WATERMARK_FADE_PATH = "ScriptableObjects/Watermark Fade";

    public void Bind(Container container)
    {
        container.Bind<MovieCaptureVideoRecorder>().AsInterfaces().FromNewObject("VideoRecorder");
        container.Bind<IDeviceAudioOutputControl, DeviceAudioOutputControl>();
        container.Bind<VoiceRecorder>();
        container.Bind<FaceAnimationConverter>();
        // The recorder is a Component that collects its frames in OnLateUpdate, so it gets an
        // object of its own to live on.
        container.Bind<FaceAnimRecorder>().FromNewObject("FaceAnimRecorder");
        container.Bind<ILevelPreviewCapture, LevelPreviewCapture>();
        container.Bind<EventThumbnailsCreatorManager>();
        container.Bind<WatermarkService>();
        // AnimationCurve is a general type, so this one is bound under a key, and a consumer must
        // ask for it with that key.
        container.Bind<AnimationCurve>().AsSelf().WithKey(Constants.Binding.WATERMARK_ANIMATION)
            .From(_ => Resources.Load<AnimationCurveAsset>(WATERMARK_FADE_PATH).Curve);
    }
}
