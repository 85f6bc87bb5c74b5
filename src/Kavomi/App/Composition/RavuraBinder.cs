using Common.ApplicationCore;

namespace Installers;

/// <summary>The backend client, under each of its roles.</summary>
internal sealed class RavuraBinder : IServiceBinder
{
    public void Bind(Container container) => container.BindInstance(AppEntryContext.Current.Ravura);
}
