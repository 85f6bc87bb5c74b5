/*
 * Binds IRenderingPipelineManager to AndroidRenderingPipelineManager, in the form of an
 * IServiceBinder.
 */
using Modules.RenderingPipelineManagement;

namespace Installers;

internal sealed class RenderingPipelineManagerBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<IRenderingPipelineManager, AndroidRenderingPipelineManager>();
}
