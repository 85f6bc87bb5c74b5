using Engine.Device;

namespace Kavomi.Tests;

/// <summary>Opens nothing, and remembers what it was asked for.</summary>
internal sealed class NotedBrowser : Browser
{
    public List<Uri> Opened { get; } = [];

    protected override void Show(Uri address) => Opened.Add(address);
}
