using Navigation.Args;
using Navigation.Core;

namespace Modules.FrameRate;

public interface IFrameRateControl
{
    void Initialize();
}

/// <summary>Fluid pages everywhere, and half as many frames where a whole scene is drawn and edited.</summary>
public sealed class KeepHighFrameRateOnLightPagesControl(PageManager pageManager, PageId[] heavyPages) : IFrameRateControl
{
    private const int HIGH_FRAME_RATE = 60;
    private const int LOW_FRAME_RATE = 30;

    public void Initialize() => pageManager.PageDisplayed += page =>
        FramePacer.Current.TargetFrameRate = heavyPages.Contains(page.PageId) ? LOW_FRAME_RATE : HIGH_FRAME_RATE;
}
