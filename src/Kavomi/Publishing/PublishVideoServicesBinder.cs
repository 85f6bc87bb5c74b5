/*
 * Registers the services for publishing and sharing with the container. The two marked Eager have
 * work to do before anyone asks for them: created on demand, DraftChoices could miss a video that
 * becomes a draft, and InterruptedPublication could miss the first page. VideoPostAttributesModel
 * is bound by PublishPageInstaller instead, since the pages, panels and chips of one scene share
 * it.
 */
using Navigation.Args;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.Pages.SharingPage;
using UIManaging.PopupSystem.Popups;

namespace Installers;

internal sealed class PublishVideoServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<DraftChoices>().Eager(); // follows each video that becomes a draft
        container.Bind<PublicationNote>();
        container.Bind<InterruptedPublication>().Eager(); // looks at the first page
        container.Bind<PublishVideoController>();
        container.Bind<PublishVideoPopupManager>();
        container.Bind<PublishVideoHelper>();
        container.Bind<GalleryVideoUpload>();
        container.Bind<VideoToChats>();
        container.Bind<SecondTry>();
        container.Bind<DraftRestorer>();
        container.Bind<VideoUploader>();
        container.Bind<PublishSuccessNavigationFlowHandler>();
        container.Bind<UploadGalleryVideoService>();
        container.Bind<VideoSharingHelper>();
        container.Bind<ChatsPaginatedDataSource>();
        container.Bind<FriendsPaginatedDataSource>();
        container.Bind<LoadingPicturesPrefetch>();
    }
}
