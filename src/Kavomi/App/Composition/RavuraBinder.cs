using AppStart;
using Engine.Injection;

namespace Installers;

/// <summary>The backend client, under each of its roles.</summary>
internal static class RavuraBinder
{
    public static void BindAndSetupRavura(Container container) => container.BindInstance(AppEntryContext.Current.Ravura);
}
