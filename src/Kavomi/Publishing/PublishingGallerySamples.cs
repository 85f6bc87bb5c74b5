/*
 * Supplies publishing popups with made-up data, so that they can be displayed without a level, an
 * upload or a running render. The callbacks passed in here do nothing, and IdleRendering takes the
 * place of the render that the countdown popup follows.
 */
using Ravura.Models.VideoServer;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Gallery;

internal sealed class PublishingGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups()
    {
        var video = new Video { Description = "Last dance on the roof", Owner = new GroupInfo { Nickname = "sunny" }, LevelId = 1 };
        var sharing = new VideoSharingInfo { SharedPlayerUrl = "", RewardedShareCount = 3, CurrentShareCount = 1, SoftCurrency = 25 };
        return
        [
            new ShareToPopupConfiguration(_ => { }, "Send") { VideoId = 1, OwnVideo = true },
            new WaitVideoSharingPopupConfiguration(),
            new EditTemplatePopupConfiguration("Roof dance", (_, _) => { }, null),
            new AlertPopupConfiguration { PopupType = PopupType.VideoToFeedLocked },
            new VideoUploadingCountdownPopupConfiguration(0.5f),
            new VideoUploadingPopupConfiguration(),
            new VideoRenderingCountdownPopupConfiguration(new IdleRendering(), 0.5f, "Getting ready", "Making your video", () => { }),
            new PublishSuccessPopupConfiguration(video, new CreatorScoreModel(3, 100, 12), new VideoSharingModel(video, sharing), null),
        ];
    }

    private sealed class IdleRendering : IVideoRenderingState
    {
        /// <summary>
        /// Handlers are dropped, so the countdown keeps its starting title and 0%.
        /// </summary>
        public event Action<float> ProgressUpdated { add { } remove { } }

        public float Progress => 0;

        /// <summary>
        /// A cancel in the countdown popup waits until this is true, so here the wait lasts until
        /// the popup is hidden.
        /// </summary>
        public bool IsRendering => false;

        public bool IsFinished => false;

        public bool IsCanceled => false;
    }
}
