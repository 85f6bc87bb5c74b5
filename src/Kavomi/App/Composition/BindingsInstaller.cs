using Modules.AssetsStoraging.Core;

namespace Installers;

/// <summary>Makes the program's services known: each area writes down its own in an <see cref="IServiceBinder"/>.</summary>
public sealed class BindingsInstaller : Installer
{
    [Expected] private FetcherConfig _fetcherConfig = null!;

    public override void InstallBindings()
    {
        Container.BindInstance(_fetcherConfig);
        foreach (var binder in AppClasses.Of<IServiceBinder>()) ((IServiceBinder)Activator.CreateInstance(binder)!).Bind(Container);
    }
}
