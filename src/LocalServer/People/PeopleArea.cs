/*
 * Registers the services that deal with people and binds the client's routes to them. AddPeople
 * has to run before the application is built, because minimal APIs recognise a handler parameter
 * as a service by asking the container. MapPeople then declares the routes: values come from the
 * path, the query string or the body, and the remaining parameters from the request's scope. The
 * handlers hold almost no logic and hand over to one service method, so rules and refusals belong
 * in those services.
 */
using LocalServer.Economy;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer;

namespace LocalServer.People;

/// <summary>The callers themselves, other people, and who follows whom.</summary>
public static class PeopleArea
{
    /// <summary>
    /// Scoped means one instance per request, so services that take Relations or PeopleStore share
    /// the same one while a request runs. SamplePeople is registered only as ISamples, so asking
    /// the container for the class itself finds nothing.
    /// </summary>
    public static IServiceCollection AddPeople(this IServiceCollection services) => services
        .AddScoped<PeopleStore>().AddScoped<Relations>().AddScoped<RelationEditor>().AddScoped<Profiles>().AddScoped<MyProfiles>()
        .AddScoped<PeopleLists>().AddScoped<ProfileEditor>()
        .AddScoped<Invitations>().AddScoped<CreatorCodes>().AddScoped<PhoneBook>().AddScoped<SocialActions>().AddScoped<AgeQuiz>()
        .AddScoped<AccountDeletion>().AddScoped<ISamples, SamplePeople>();

    public static void MapPeople(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapGet("me", (MyProfiles profiles) => profiles.Get());
        // PUT and PATCH lead to the same method, which keeps the fields that are absent. A PUT
        // therefore does not reset what it leaves out.
        client.MapPut("me", (Body<ProfileChange> body, ProfileEditor editor) => editor.Change(body));
        client.MapPatch("me", (Body<ProfileChange> body, ProfileEditor editor) => editor.Change(body));
        client.MapPost("me/status/online", (ProfileEditor editor) => editor.MarkOnline());
        // The id comes from Caller and not from the route, so a request can read only its own
        // balance.
        client.MapGet("me/balance", (Ledger ledger, Caller caller) => ledger.BalanceOf(caller.Id));
        client.MapPost("me/balance/initial", (ProfileEditor editor) => editor.TakeWelcomeGift());
        client.MapGet("me/purchasedassetsinfo", (Purchases purchases, Caller caller) => purchases.Get(caller.Id));
        // The id in the path is needed for the route to match, but the handler does not take it:
        // just the flag that there is one gets stored.
        client.MapPost("me/advertising/tracking/{id}", (ProfileEditor editor) => editor.SetAdvertising(true));
        client.MapDelete("me/advertising/tracking", (ProfileEditor editor) => editor.SetAdvertising(false));

        // The long constraint keeps words apart from ids: "group/top" or "group/blocked-users"
        // can't be taken for a person, and "group/abc" matches no route here.
        client.MapGet("group/{id:long}", (long id, Profiles profiles) => profiles.Get(id));
        client.MapGet("group/public/{nickname}", (string nickname, Profiles profiles) => profiles.GetPublic(nickname));
        client.MapGet("group/kavomi-official", (Profiles profiles) => profiles.Get(PeopleLists.OFFICIAL));
        // AsParameters fills each property of PeopleQuery from the query string, for example
        // "?take=20&skip=40". They are nullable, so a request may leave out any of them.
        client.MapGet("group/{id:long}/follower", (long id, [AsParameters] PeopleQuery query, PeopleLists lists) =>
            lists.Followers(id, query));
        client.MapGet("group/{id:long}/following", (long id, [AsParameters] PeopleQuery query, PeopleLists lists) =>
            lists.Followed(id, query));
        client.MapGet("group/{id:long}/friends", (long id, [AsParameters] PeopleQuery query, PeopleLists lists) =>
            lists.Friends(id, query));
        client.MapGet("group/top", ([AsParameters] PeopleQuery query, PeopleLists lists) => lists.Top(query));
        client.MapGet("group/star-creators-in-your-country", (PeopleLists lists) => lists.StarCreators());
        client.MapGet("group/blocked-users", (PeopleLists lists) => lists.Blocked());
        // The ids travel in the body, hence a POST for something that only reads. Distinct makes
        // one entry of a repeated id: 5, 5, 7 gives two people. DescribeShortly throws for an
        // unknown id, which fails the whole request and not just that entry.
        client.MapPost("group", (Body<List<long>> ids, Profiles profiles) => ids.Value.Distinct().Select(profiles.DescribeShortly).ToList())
            .ReadingOnly();

        // The profile is read after the follow is stored, so its counts and YouFollowUser already
        // include it.
        client.MapPost("group/{id:long}/follower", (long id, RelationEditor relations, Profiles profiles) =>
        {
            relations.Follow(id);
            return profiles.Get(id);
        });
        client.MapDelete("group/{id:long}/follower", (long id, RelationEditor relations) => relations.Unfollow(id));
        client.MapPost("group/block/{id:long}", (long id, RelationEditor relations) => relations.Block(id));
        client.MapPost("group/unblock/{id:long}", (long id, RelationEditor relations) => relations.Unblock(id));

        client.MapGet("group/follow-recommendations", (PeopleLists lists) => lists.Recommended());
        client.MapGet("group/follow-back-recommendations", (PeopleLists lists) => lists.RecommendedToFollowBack());
        client.MapPost("group/lookup", (Body<List<string?>> numbers, PhoneBook book) => book.Find(numbers.Value)).ReadingOnly();
        client.MapDelete("me", (AccountDeletion deletion) => deletion.DeleteAccount());

        client.MapGet("invitation-code/my", (Invitations invitations) => invitations.GetOwn());
        client.MapPost("invitation-code/my/{code}", (string code, Invitations invitations) => invitations.ChooseCode(code));
        client.MapPost("invitation-code/usage/{id:guid}", (Guid id, Invitations invitations) => invitations.Accept(id));
        client.MapGet("invitation-code/invitee/reward", (Invitations invitations) => invitations.GetReward());
        client.MapPost("gamification/reward/invitee", (Invitations invitations) => invitations.ClaimAsInvitee());
        client.MapPost("gamification/reward/inviter/{id:long}", (long id, Invitations invitations) => invitations.ClaimAsInviter(id));
        // This is mapped on an area of its own, outside the client's, so that AllowAnonymous
        // covers this route alone. Routes added to the client variable don't get it.
        routes.MapArea("/attribution").AllowAnonymous()
            .MapGet("links/{code}", (string code, Invitations invitations) => invitations.DescribeLink(code));
        client.MapGet("creator-code/my", (CreatorCodes codes) => codes.GetOwn());
        client.MapGet("creator-code/my/supporters/count", (CreatorCodes codes) => codes.CountSupporters());
        client.MapPost("creator-code/usage/{code}", (string code, CreatorCodes codes) => codes.Use(code));
        client.MapDelete("creator-code/usage", (CreatorCodes codes) => codes.Stop());

        client.MapGet("social-action/personal", (SocialActions actions) => actions.List());
        // The recommendation must be a GUID for the route to match, but only the action is passed
        // on. Cancelling and completing both end in Finish.
        client.MapDelete("social-action/cancel/{recommendation:guid}/{action:long}", (long action, SocialActions actions) =>
            actions.Finish(action));
        client.MapPost("social-action/complete/{recommendation:guid}/{action:long}", (long action, SocialActions actions) =>
            actions.Finish(action));

        client.MapGet("auth/age-confirmation/quiz", (AgeQuiz quiz) => quiz.Get());
        // The status has the same answer as the quiz itself, so a change of AgeQuiz.Get shows in
        // both routes.
        client.MapGet("auth/age-confirmation/quiz/status", (AgeQuiz quiz) => quiz.Get());
        client.MapPost("auth/age-confirmation/quiz", (Body<List<AgeConfirmationAnswer>> answers, AgeQuiz quiz) =>
            quiz.Answer(answers.Value));
    }
}
