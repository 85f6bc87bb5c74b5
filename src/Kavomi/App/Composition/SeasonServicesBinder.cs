/*
 * Registers SeasonRewardsHelper with the container, so that others can have it injected.
 */
using Engine.Injection;
using UIManaging.Pages.SeasonPage;

namespace Installers;

internal static class SeasonServicesBinder
{
    public static void BindSeasonServices(Container container) => container.Bind<SeasonRewardsHelper>();
}
