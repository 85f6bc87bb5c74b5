/*
 * Takes the caller out of the crew, then removes their works, their traces and the account, and at
 * last overwrites the person with a nearly empty record. That record keeps the id, so whatever
 * still refers to the person finds somebody. The order matters: the farewell to the crew needs the
 * old nickname, and several deletions find their rows through others that must still exist.
 */
using LocalServer.Characters;
using LocalServer.Chats;
using LocalServer.Crews;
using LocalServer.Levels;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;

namespace LocalServer.People;

/// <summary>Ends the caller's account. What others rely on, such as their answers in a chat, stays without a name or a text.</summary>
public class AccountDeletion(PeopleStore people, CharacterStore characters, ChatStore chats, CrewStore crews, VideoStore videos,
    LevelStore levels, Session session, Caller caller)
{
    public void DeleteAccount()
    {
        // Read before anything is removed, because InviterId is carried over into the record that
        // replaces this one.
        var person = people.Get(caller.Id);
        LeaveCrew();
        RemoveWorks(person.Id);
        RemoveTraces(person.Id);
        session.Run($"delete from accounts where id = {person.Id}");

        // Its name is free again. Nobody can choose one with a space, nor such a code. The inviter may still be about to claim the coins.
        var name = $"deleted {person.Id}";
        // This is a new Person and not a change of the old one, so whatever isn't set here, such
        // as the bio, falls back to its default. For person 42 both name and code become "deleted
        // 42".
        people.Save(new Person
        {
            Id = person.Id, Nickname = name, InvitationCode = name, InvitationGuid = Guid.NewGuid(), InviterId = person.InviterId,
            IsDeleted = true,
        });
        levels.AdoptTemplates();
    }

    /// <summary>
    /// Levels and videos that are deleted already are passed over, while the files are removed for
    /// all videos of this owner, hidden ones included.
    /// </summary>
    private void RemoveWorks(long id)
    {
        foreach (var level in session.Values<long>($"select id from levels where owner = {id} and not is_deleted")) levels.Delete(level);
        foreach (var character in characters.OwnedBy(id)) characters.Delete(character.Id);
        foreach (var video in session.Values<long>($"select id from videos where owner = {id} and not is_deleted")) videos.Hide(video);
        session.Run($"delete from files where kind = 'Video' and record in (select id from videos where owner = {id})");
        // Has to run before the sounds are deleted, since it finds their files through the owner
        // in user_sounds. The other way round, the files would stay behind.
        session.Run($"delete from files where kind = 'UserSound' and record in (select id from user_sounds where owner = {id})");
        session.Run($"delete from user_sounds where owner = {id}");
        session.Run($"delete from entities where owner = {id}");
        session.Run($"delete from uploads where owner = {id}");
    }

    /// <summary>
    /// The person's own comments lose their text. Answers by others below a comment of theirs are
    /// marked as deleted too but keep their text. The author stays in the row, and the recount that
    /// follows relies on it.
    /// </summary>
    private void RemoveTraces(long id)
    {
        // Nobody finds the answers to a comment that is gone.
        session.Run(
            $"""
            update comments set text = iif(author = {id}, '', text), is_deleted = true
            where author = {id} or root in (select id from comments where author = {id})
            """);
        // Counts afresh after the comments were marked, for each video on which this person ever
        // commented. Run earlier, it would still count them.
        session.Run(
            $"""
            update videos set comments = (select count(*) from comments where video = videos.id and not is_deleted)
            where id in (select video from comments where author = {id})
            """);
        chats.Delete($"author = {id}");
        session.Run($"delete from chat_members where person = {id}");
        session.Run($"delete from follows where follower = {id} or followed = {id}");
        session.Run($"delete from blocks where owner = {id} or blocked = {id}");
        // Removes what the person was told and also what others were told about them; the actor is
        // found inside the saved JSON.
        session.Run($"delete from notices where person = {id} or data ->> '$.ActorId' = {id}");
        session.Run($"delete from video_people where person = {id}");
        session.Run($"delete from favourite_sounds where person = {id}");
        session.Run($"delete from crew_requests where person = {id}");
        session.Run($"delete from crew_invitations where person = {id}");
        session.Run($"delete from given_answers where person = {id}");
        session.Run($"delete from given_characters where person = {id}");
        session.Run($"delete from begun_videos where person = {id}");
    }

    /// <summary>
    /// Somebody without a crew has nothing to leave. If there is no other member, the crew goes as
    /// well; otherwise it must not lose its leader.
    /// </summary>
    private void LeaveCrew()
    {
        if (crews.MembershipOf(caller.Id) is not { } me) return;

        var heir = crews.MembersOf(me.CrewId).Find(member => member.PersonId != caller.Id);
        if (heir is null)
        {
            crews.Delete(me.CrewId);
            return;
        }
        // Only a leader hands the role on, to the first other member in the order of MembersOf,
        // and does so before leaving, so the crew is never without a leader.
        if (me.Role == CrewRole.Leader) crews.SetRole(me.CrewId, heir.PersonId, CrewRole.Leader);
        crews.RemoveMember(me.CrewId, caller.Id, $"{people.Get(caller.Id).Nickname} left the crew");
    }
}
