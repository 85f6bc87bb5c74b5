using Navigation.Args;
using Navigation.Core;

namespace AppStart.Pages;

/// <summary>Shown when no server answers.</summary>
public sealed class NoConnectionPage : GenericPage<NoConnectionPageArgs>
{
    [Expected] private Button _retryButton = null!;

    public override PageId Id => PageId.NoConnectionPage;

    protected override void OnInit(PageManager pageManager) => _retryButton.OnClick += AppEntryPoint.Restart;
}
