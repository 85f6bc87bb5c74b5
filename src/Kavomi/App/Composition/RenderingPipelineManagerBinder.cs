/*
 * Binds IRenderingPipelineManager to AndroidRenderingPipelineManager, so that whoever asks for the
 * interface gets that class.
 */
using Engine.Injection;
using Modules.RenderingPipelineManagement;

namespace Installers;

internal static class RenderingPipelineManagerBinder
{
    public static void BindRenderingPipelineManager(Container container) => container.Bind<IRenderingPipelineManager, AndroidRenderingPipelineManager>();
}
