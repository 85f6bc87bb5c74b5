/*
 * Lets the caller support a star creator, whose code is the same InvitationCode that brings people
 * here. The choice is kept as one id on the supporter, so a new one replaces the old, and
 * supporters are counted by a query.
 */
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Invitation;

namespace LocalServer.People;

/// <summary>Everybody can support one star creator, by that creator's code.</summary>
public class CreatorCodes(PeopleStore people, Session session, Caller caller)
{
    public string GetOwn() => people.Get(caller.Id).InvitationCode;

    public int CountSupporters() => session.Value<int>($"select count(*) from people where data ->> '$.SupportedCreatorId' = {caller.Id}");

    public StarCreator Use(string code)
    {
        // An unknown code, the code of somebody who is no star creator and the caller's own all
        // get the same refusal.
        if (people.FindByInvitationCode(code) is not { IsStarCreator: true } star || star.Id == caller.Id)
            throw Refusal.NotFound("This creator code");
        Support(star.Id);
        return Describe(star);
    }

    public void Stop() => Support(null);

    public static StarCreator Describe(Person star) => new() { GroupId = star.Id, GroupNickName = star.Nickname };

    private void Support(long? creator) => people.Change(caller.Id, me => me.SupportedCreatorId = creator);
}
