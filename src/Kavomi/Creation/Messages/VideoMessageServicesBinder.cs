/*
 * Makes the gesture, picture, background, emotion and set-location services of the video-message
 * editor known to the container, so that its components are given them instead of creating their
 * own.
 */
using UIManaging.Pages.VideoMessage;

namespace Installers;

internal sealed class VideoMessageServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<VideoMessagePageGesturesControl>();
        container.Bind<PictureInPictureCameraControl>();
        container.Bind<SetLocationBackgroundListProvider>();
        container.Bind<SetLocationBackgroundThumbnailProvider>();
        container.Bind<EmotionsProvider>();
        container.Bind<ActedEmotions>();
        container.Bind<EmotionPerformance>();
        container.Bind<SetLocationsProvider>();
    }
}
