using LocalServer.Economy;
using LocalServer.Web;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Invitation;

namespace LocalServer.People;

/// <summary>The callers themselves, other people, and who follows whom.</summary>
public static class PeopleArea
{
    public static IServiceCollection AddPeople(this IServiceCollection services) => services
        .AddScoped<PeopleStore>().AddScoped<Relations>().AddScoped<Profiles>().AddScoped<MyProfiles>().AddScoped<PeopleLists>().AddScoped<ProfileEditor>();

    public static void MapPeople(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("me", (MyProfiles profiles) => profiles.Get());
        client.MapPut("me", (Body<ProfileChange> body, ProfileEditor editor) => editor.Change(body));
        client.MapPatch("me", (Body<ProfileChange> body, ProfileEditor editor) => editor.Change(body));
        client.MapPost("me/status/online", (ProfileEditor editor) => editor.MarkOnline());
        client.MapGet("me/balance", (Ledger ledger, Caller caller) => ledger.BalanceOf(caller.Id));
        client.MapPost("me/balance/initial", (ProfileEditor editor) => editor.TakeWelcomeGift());
        client.MapGet("me/purchasedassetsinfo", (Purchases purchases, Caller caller) => purchases.Get(caller.Id));
        client.MapPost("me/advertising/tracking/{id}", (ProfileEditor editor) => editor.SetAdvertising(true));
        client.MapDelete("me/advertising/tracking", (ProfileEditor editor) => editor.SetAdvertising(false));

        client.MapGet("group/{id:long}", (long id, Profiles profiles) => profiles.Get(id));
        client.MapGet("group/public/{nickname}", (string nickname, Profiles profiles) => profiles.GetPublic(Uri.UnescapeDataString(nickname)));
        client.MapGet("group/kavomi-official", (Profiles profiles) => profiles.Get(PeopleLists.OFFICIAL));
        client.MapGet("group/{id:long}/follower", (long id, [AsParameters] PeopleQuery query, PeopleLists lists) => lists.Followers(id, query));
        client.MapGet("group/{id:long}/following", (long id, [AsParameters] PeopleQuery query, PeopleLists lists) => lists.Followed(id, query));
        client.MapGet("group/{id:long}/friends", (long id, [AsParameters] PeopleQuery query, PeopleLists lists) => lists.Friends(id, query));
        client.MapGet("group/top", ([AsParameters] PeopleQuery query, PeopleLists lists) => lists.Top(query));
        client.MapGet("group/star-creators-in-your-country", (PeopleLists lists) => lists.StarCreators());
        client.MapGet("group/blocked-users", (PeopleLists lists) => lists.Blocked());
        client.MapPost("group", (Body<List<long>> ids, Profiles profiles) => ids.Value.Distinct().Select(profiles.DescribeShortly).ToList()).ReadingOnly();

        client.MapPost("group/{id:long}/follower", (long id, Relations relations, Profiles profiles) =>
        {
            relations.Follow(id);
            return profiles.Get(id);
        });
        client.MapDelete("group/{id:long}/follower", (long id, Relations relations) => relations.Unfollow(id));
        client.MapPost("group/block/{id:long}", (long id, Relations relations) => relations.Block(id));
        client.MapPost("group/unblock/{id:long}", (long id, Relations relations) => relations.Unblock(id));

        client.MapGet("group/follow-recommendations", (PeopleLists lists) => lists.Recommended());
        client.MapGet("group/follow-back-recommendations", (PeopleLists lists) => lists.RecommendedToFollowBack());
        client.MapGet("invitation-code/my", (PeopleStore people, Caller caller, EconomyRules rules) =>
        {
            var person = people.Get(caller.Id);
            return new InvitationCode
            {
                Code = person.InvitationCode,
                InvitationGuid = person.InvitationGuid,
                SoftCurrency = rules.InvitationSoftCurrency,
                WelcomeMessage = $"{person.Nickname} is waiting for you!",
                InviteGroups = [],
            };
        });
    }
}
