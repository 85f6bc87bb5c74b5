/*
 * Binds the frame rate control together with the pages it treats as heavy.
 */
using Engine.Injection;
using Modules.FrameRate;
using Navigation.Args;

namespace Installers;

internal static class FrameRateServicesBinder
{
    private static readonly PageId[] HEAVY_PAGES = [PageId.LevelEditor, PageId.PostRecordEditor, PageId.PublishPage];

    /// <summary>
    /// The outer brackets pass the whole array as one argument.
    /// </summary>
    public static void BindFrameRateServices(Container container) =>
        container.Bind<KeepHighFrameRateOnLightPagesControl>().WithArguments([HEAVY_PAGES]);
}
