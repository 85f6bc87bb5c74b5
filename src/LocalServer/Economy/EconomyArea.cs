using LocalServer.Web;

namespace LocalServer.Economy;

/// <summary>Seasons, rewards, tasks and the store.</summary>
public static class EconomyArea
{
    public static IServiceCollection AddEconomy(this IServiceCollection services, ServerSettings settings) => services
        .AddSingleton(settings.Economy).AddSingleton<Seasons>().AddScoped<Ledger>().AddScoped<Purchases>().AddScoped<Shop>().AddScoped<ProgressBook>();

    public static void MapEconomy(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("gamification/current-season", (Seasons seasons) => seasons.Current);
    }
}
