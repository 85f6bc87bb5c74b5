/*
 * Wires its two buttons once, in OnInit: one hands the store's link to the browser, the other
 * restarts the program through AppEntryPoint, the same way out that SlowStartNotice offers.
 */
using Common;
using Engine.Device;
using Navigation.Args;
using Navigation.Core;

namespace AppStart.Pages;

/// <summary>Shown when the servers no longer speak with this version.</summary>
public sealed class UpdateAppPage : GenericPage<UpdateAppPageArgs>
{
    [Expected] private Button _updateButton = null!;
    [Expected] private Button _retryButton = null!;

    public override PageId Id => PageId.UpdateAppPage;

    protected override void OnInit(PageManager pageManager)
    {
        _updateButton.OnClick += () => Browser.Current.Open(OutsideLinks.Current.AppStore);
        _retryButton.OnClick += AppEntryPoint.Restart;
    }
}
