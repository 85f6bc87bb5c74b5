using UIManaging.Pages.PublishPage;

namespace Installers;

internal sealed class PublishVideoServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<PublishVideoController>();
        container.Bind<PublishVideoPopupManager>();
        container.Bind<PublishVideoHelper>();
        container.Bind<VideoUploader>();
    }
}
