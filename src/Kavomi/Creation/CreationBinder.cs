/*
 * Registers the services for drafts, remixes, templates and the unlocking of level creation with
 * the container.
 */
using Modules.FeaturesOpening;
using UIManaging.Common;
using UIManaging.Pages.DraftsPage;

namespace Installers;

internal sealed class CreationBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<DraftsSource>();
        container.Bind<RemixLevelSetup>();
        container.Bind<AppFeaturesManager>();
        // Eager, since its constructor subscribes to the unlocking and would miss one that came
        // before it exists.
        container.Bind<UnlockedLevelCreationFeatureHandler>().Eager();
        container.Bind<PersonalTemplates>();
        container.Bind<TemplateNameValidator>();
        container.Bind<VideoTemplateActions>();
    }
}
