/*
 * Registers the services of the economy and maps its web routes to them. AddEconomy has to run
 * before the app is built, because the handlers of MapEconomy get their services from the
 * container. The handlers hold no rules of their own: they pass route values and bodies on and
 * return what the service answers.
 */
using LocalServer.Web;
using LocalServer.Work;
using Ravura.Models.ClientServer.Battles;

namespace LocalServer.Economy;

/// <summary>Seasons, rewards, tasks and the store.</summary>
public static class EconomyArea
{
    /// <summary>
    /// Price is what the client showed; without one the level is bought at whatever it costs now.
    /// </summary>
    private sealed record LevelBody(int TargetLevel, int? Price);
    private sealed record ExchangeBody(long ExchangeProductId);

    /// <summary>
    /// The settings and Seasons are shared by the whole server, while the rest added as scoped
    /// lives for one request, as anything that depends on the caller must. A singleton such as
    /// Seasons therefore can't take one of the scoped services.
    /// </summary>
    public static IServiceCollection AddEconomy(this IServiceCollection services, ServerSettings settings) => services
        .AddSingleton(settings.Economy).AddSingleton<Seasons>().AddScoped<Ledger>().AddScoped<Purchases>().AddScoped<Shop>()
        .AddScoped<Deals>()
        .AddScoped<ProgressBook>().AddScoped<RewardClaims>().AddScoped<TaskBook>().AddScoped<TaskScenes>().AddScoped<TaskEditors>()
        .AddScoped<TaskRewards>().AddScoped<StyleBattles>().AddScoped<Ratings>()
        .AddWork<BattleToAnnounce, BattleAnnouncer>();

    public static void MapEconomy(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("gamification/current-season", (Seasons seasons) => seasons.Current);
        client.MapPut("gamification/premium", (Deals deals) => deals.BuyPremiumPass());
        client.MapPost("gamification/reward/past", (RewardClaims claims) => claims.ClaimPast());
        // The kind is handed on as text, so RewardClaims decides which ones exist. The path has
        // one segment more than reward/past, so the two can't be confused.
        client.MapPost("gamification/reward/{kind}/{id:long}", (string kind, long id, RewardClaims claims) => claims.Claim(kind, id));

        client.MapGet("deals", (Deals deals) => deals.GetBundles());
        // The parameter has to keep the name used in the route, or it would no longer be bound
        // from the path. The long constraint leaves deals/season-level to its own route.
        client.MapPost("deals/{offer:long}", (long offer, Deals deals) => deals.Buy(offer));
        client.MapPost("deals/season-level", (Body<LevelBody> body, Deals deals) =>
            deals.BuySeasonLevel(body.Value.TargetLevel, body.Value.Price));
        client.MapGet("in-app-purchase/offers", (Deals deals) => Answers.InJson(deals.GetCoinOffers()));
        client.MapPost("in-app-purchase/exchange-hard-currency", (Body<ExchangeBody> body, Deals deals) =>
            deals.ExchangeGems(body.Value.ExchangeProductId));

        client.MapGet("task", ([AsParameters] TaskQuery query, TaskBook tasks) => tasks.GetOpen(query));
        client.MapGet("task/trending", ([AsParameters] TaskQuery query, TaskBook tasks) => tasks.GetTrending(query));
        client.MapGet("task/by-group/{person:long}", (long person, [AsParameters] TaskQuery query, TaskBook tasks) =>
            tasks.GetDoneBy(person, query));
        client.MapGet("task/voting/my", ([AsParameters] TaskQuery query, TaskBook tasks) => tasks.GetBattles(query));
        client.MapGet("task/voting/my/count", (TaskBook tasks) => tasks.CountBattles());
        client.MapGet("task/available/time", (TaskBook tasks) => tasks.GetNextOpening());
        client.MapGet("task/{id:long}", (long id, TaskBook tasks) => tasks.GetFull(id));
        client.MapGet("task/{id:long}/level", (long id, TaskScenes scenes) => scenes.Read(id));

        var videos = routes.MapArea("/videos/battle");
        videos.MapGet("{task:long}", (long task, StyleBattles battles) => battles.GetPairs(task)).Writing();
        videos.MapGet("{task:long}/result", (long task, StyleBattles battles) => battles.GetResults(task));
        // The ledger compares reasons as whole strings, so this text has to stay the same as the
        // one the battle's reward is booked under.
        videos.MapGet("{task:long}/reward/claimed", (long task, Ledger ledger, Caller caller) => ledger.Has(caller.Id, $"battle {task}"));
        videos.MapPost("{task:long}/vote", (long task, Body<List<BattleVoteModel>> votes, StyleBattles battles) =>
            battles.Vote(task, votes));
    }
}
