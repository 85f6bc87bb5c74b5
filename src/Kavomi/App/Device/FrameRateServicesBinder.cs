/*
 * Binds the frame rate control with the pages that count as heavy; the outer brackets pass their
 * array as one single argument.
 */
using Modules.FrameRate;
using Navigation.Args;

namespace Installers;

internal sealed class FrameRateServicesBinder : IServiceBinder
{
    private static readonly PageId[] HEAVY_PAGES = [PageId.LevelEditor, PageId.PostRecordEditor, PageId.PublishPage];

    public void Bind(Container container) =>
        container.Bind<KeepHighFrameRateOnLightPagesControl>().WithArguments([HEAVY_PAGES]);
}
