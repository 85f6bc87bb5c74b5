using LocalServer.Crews;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;

namespace LocalServer.People;

/// <summary>Ends the caller's account. What others rely on, such as their answers in a chat, stays without a name or a text.</summary>
public class AccountDeletion(PeopleStore people, CrewStore crews, VideoStore videos, Session session, Caller caller)
{
    public void DeleteAccount()
    {
        var person = people.Get(caller.Id);
        LeaveCrew();
        foreach (var video in session.Values<long>($"select id from videos where owner = {person.Id} and not is_deleted")) videos.Hide(video);
        session.Run($"update levels set is_deleted = true where owner = {person.Id}");
        session.Run($"update characters set is_deleted = true where owner = {person.Id}");
        session.Run($"update comments set text = '', is_deleted = true where author = {person.Id}");
        session.Run($"update messages set text = null, files = null, is_deleted = true where author = {person.Id}");
        session.Run($"delete from chat_members where person = {person.Id}");
        session.Run($"delete from follows where follower = {person.Id} or followed = {person.Id}");
        session.Run($"delete from notices where person = {person.Id} or data ->> '$.ActorId' = {person.Id}");
        session.Run($"delete from accounts where id = {person.Id}");

        // Its name is free again.
        people.Save(new Person { Id = person.Id, Nickname = $"deleted.{person.Id}", InvitationCode = $"deleted{person.Id}", IsDeleted = true });
    }

    private void LeaveCrew()
    {
        if (crews.MembershipOf(caller.Id) is not { } me) return;

        var heir = crews.MembersOf(me.CrewId).Find(member => member.PersonId != caller.Id);
        if (heir is null)
        {
            crews.Delete(me.CrewId);
            return;
        }
        if (me.Role == CrewRole.Leader) crews.SetRole(me.CrewId, heir.PersonId, CrewRole.Leader);
        crews.RemoveMember(me.CrewId, caller.Id, $"{people.Get(caller.Id).Nickname} left the crew");
    }
}
