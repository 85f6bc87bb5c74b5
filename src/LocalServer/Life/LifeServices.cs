using LocalServer.Work;

namespace LocalServer.Life;

public static class LifeServices
{
    public static IServiceCollection AddLife(this IServiceCollection services) => services
        .AddSingleton<Chance>().AddScoped<SampleUsers>().AddScoped<SamplePublisher>()
        .AddWork<SampleAction, SampleActor>().AddWork<WorldToStir, WorldStirrer>();
}
