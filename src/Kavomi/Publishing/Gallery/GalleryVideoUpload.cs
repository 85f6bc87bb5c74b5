/*
 * Sends a gallery video to the server and keeps it listed in the publication note while it is on
 * its way. Start adds the entry, builds the request and passes three callbacks, which decide when
 * the entry goes. No caller waits for the result.
 */
using Modules.Amplitude;
using Navigation.Args;
using Ravura.VideoServer;

namespace UIManaging.Pages.PublishPage;

/// <summary>Starts the upload of a film from the gallery, which goes on after its flow has ended.</summary>
public sealed class GalleryVideoUpload(
    IPublishVideoHelper publishHelper, VideoToChats videoToChats, PublicationNote note, AmplitudeManager amplitude)
{
    public void Start(NonLeveVideoData film, VideoUploadingSettings choices)
    {
        var video = new VideoOnItsWay(LevelId: null, film, choices);
        // Added before the upload starts, so that a callback that comes early finds the entry to
        // remove.
        note.Add(video);
        publishHelper.UploadNonLevelVideo(CreateRequest(film, choices), OnPublished, onFail: Forget, OnUploaded);

        // A posted film is done with once its file is uploaded. Others stay listed until
        // OnPublished has shared them to the chats.
        void OnUploaded()
        {
            if (video.IsPostedFilm) Forget(); // a message has yet to be sent
        }

        async void OnPublished(long videoId)
        {
            amplitude.LogVideoCreated(videoId);
            await videoToChats.ShareVideoToChats(videoId, choices.MessagePublishInfo);
            Forget();
        }

        // Can run twice for one posted film, from OnUploaded and again from OnPublished, so Remove
        // has to accept a video that is already gone.
        void Forget() => note.Remove(video);
    }

    private static DeployNonLevelVideoReq CreateRequest(NonLeveVideoData film, VideoUploadingSettings choices)
    {
        var (info, typeId) = (choices.PublishInfo, choices.PublishingType.ToPublishTypeId());
        return new(film.Path, film.DurationSec, info.Access, typeId, info.DescriptionText, info.SelectedUsers?.ToArray(), info.GetLinks())
        {
            AllowComment = film.AllowComment,
        };
    }
}
