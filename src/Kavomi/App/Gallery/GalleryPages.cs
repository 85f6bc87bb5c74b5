using Engine;
using Navigation.Bar;
using UIManaging.Common.Abstract.Tabs;

namespace Kavomi.Gallery;

/// <summary>What pages are made of: bars, headers and rows with sample content.</summary>
public sealed class GalleryPages : Component
{
    [Expected] private TabsManagerView _tabs = null!;

    protected override void OnCreated()
    {
        _tabs.Init(new TabsManagerArgs([
            new TabModel(0, "For you"),
            new TabModel(1, "Friends") { CountProvideFunc = () => Task.FromResult(12) },
            new TabModel(2, "Crew"),
        ]));
        GetComponentInChildren<NavigationBarToggle>(true)!.Switch(true);
        GetComponentInChildren<NavBarNotificationBubble>(true)!.Show(3);
    }
}
