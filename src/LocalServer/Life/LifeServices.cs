/*
 * Registers the sample world's helpers, with one shared SampleRandom, and pairs each kind of task
 * with its worker.
 */
using LocalServer.Work;

namespace LocalServer.Life;

public static class LifeServices
{
    public static IServiceCollection AddLife(this IServiceCollection services) => services
        .AddSingleton<SampleRandom>().AddScoped<SampleUsers>().AddScoped<SamplePublisher>().AddScoped<SampleCompetitors>()
        .AddWork<SampleAction, SampleActor>().AddWork<WorldToStir, SampleActivityScheduler>();
}
