/*
 * Carries out one planned SampleAction for each call of Finish, acting as the sample person
 * through the shared Caller. Finish drops tasks that no longer apply, holds the rest to an hourly
 * limit, marks the person as just seen and hands over to Do, which picks the service for the deed.
 * A Refusal from that last part ends the task quietly, while other exceptions pass through.
 */
using LocalServer.Chats;
using LocalServer.Crews;
using LocalServer.Economy;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.Work;
using LocalServer.World;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.VideoServer;

namespace LocalServer.Life;

/// <summary>Does what somebody of the sample world has planned, through the same services as everybody's requests.</summary>
public class SampleActor(
    PeopleStore people, RelationEditor relations, ChatStore chats, ChatWriter writer, Reactions reactions, Comments comments,
    Ratings ratings, StyleBattles battles, CrewStore crews, CrewEditor crewEditor,
    SampleUsers samples, SamplePublisher publisher, VideoStore videos, WorldTables tables, ServerSettings settings, SampleRandom random,
    Session session, Caller caller, TimeProvider clock) : IWork<SampleAction>
{
    /// <summary>
    /// Counts for all sample people together and is multiplied by the Pace setting: a Pace of 2
    /// allows 60.
    /// </summary>
    private const int MOST_IN_AN_HOUR = 30;

    /// <summary>In a chat, so many messages bring something new.</summary>
    private const int NO_REPEATS = 12;

    /// <summary>
    /// SamplePublisher reads other lists from the same "people/sentences" table through a record of
    /// its own.
    /// </summary>
    private sealed record Sentences(List<string> Answers, List<string> Greetings, List<string> Comments, List<string> Pitches);

    private Sentences Texts => tables.One<Sentences>("people/sentences");

    public void Finish(SampleAction action)
    {
        // Tested when the task runs, since it may have been planned while the setting was still
        // on.
        if (!settings.SampleUsers.Active || !samples.Acts(action.PersonId)) return;

        // Must come first: HasLastWord and the services called below go by this id.
        caller.Id = action.PersonId;
        // Several messages in a row get one answer, and count as one thing to do.
        if (action.Deed == SampleDeed.Answer && HasLastWord(action.TargetId)) return;

        // IsEnough also records the action, so it may be called only once for each, and only after
        // the test above, which lets a skipped answer cost nothing.
        if (IsEnough())
        {
            // Stars come all the same: with only one or two, a video would wait for more for ever.
            if (action.Deed == SampleDeed.Watch) GiveStars(action.TargetId);
            return;
        }

        try
        {
            people.Change(caller.Id, person => person.LastSeenAt = clock.GetUtcNow().UtcDateTime);
            Do(action);
        }
        catch (Refusal)
        {
            // Things have changed since: a block, a full crew, a deleted video.
        }
    }

    private void Do(SampleAction action)
    {
        // What the id stands for depends on the deed: a person for Follow, Greet and InviteToCrew,
        // a chat for Answer, a video for Watch and Remix, a crew for JoinCrew. PostVideo ignores
        // it.
        var target = action.TargetId;
        switch (action.Deed)
        {
            case SampleDeed.Follow:
                relations.Follow(target);
                break;
            case SampleDeed.Answer:
                if (!chats.IsMember(target, caller.Id)) break;

                // Takes in everybody's messages, not only this person's, so that the answer can
                // differ from all of them.
                var saidBefore = session.Values<string>(
                    $"select text from messages where chat = {target} order by id desc limit {NO_REPEATS}");
                writer.Post(target, new AddMessageModel { Text = random.PickOther(Texts.Answers, saidBefore) });
                break;
            case SampleDeed.Greet:
                writer.Post(writer.OpenPrivate(target), new AddMessageModel { Text = random.Pick(Texts.Greetings) });
                break;
            case SampleDeed.Watch:
                Watch(target);
                break;
            case SampleDeed.Remix:
                publisher.Post(remixOf: target);
                break;
            case SampleDeed.PostVideo:
                publisher.Post(remixOf: null);
                break;
            case SampleDeed.JoinCrew:
                crewEditor.Join(new JoinCrewRequest { CrewId = target, UserPitch = random.Pick(Texts.Pitches) });
                break;
            case SampleDeed.AcceptInvitation:
                // Says yes only while the person is in no crew; otherwise the invitation is
                // declined.
                crewEditor.AnswerInvitation(target, accepts: crews.MembershipOf(caller.Id) is null);
                break;
            case SampleDeed.InviteToCrew:
                // Somebody who has left their crew since the planning invites nobody.
                if (crews.MembershipOf(caller.Id) is { } membership) crewEditor.Invite(membership.CrewId, [target]);
                break;
        }
    }

    /// <summary>
    /// Skips deleted messages. An empty chat gives null, which equals no id, so the answer goes
    /// ahead.
    /// </summary>
    private bool HasLastWord(long chat) =>
        session.Value<long?>($"select author from messages where chat = {chat} and not is_deleted order by id desc limit 1") == caller.Id;

    /// <summary>
    /// The view and the stars always come; a like follows in 80% of cases, and a comment in 40%
    /// where the video allows them.
    /// </summary>
    private void Watch(long video)
    {
        reactions.View([new VideoView { VideoId = video, ViewDate = clock.GetUtcNow().UtcDateTime }]);
        if (random.Is(0.8)) reactions.Like(video);
        var film = videos.Get(video);
        if (film.AllowComment && random.Is(0.4))
        {
            var known = session.Values<string>($"select text from comments where video = {video}");
            comments.Add(video, new AddCommentRequest { Text = random.PickOther(Texts.Comments, known) });
        }
        // Only videos entered for a task get a vote, and it is favourable in 60% of cases.
        if (film.TaskId is { } task) battles.VoteAsVisitor(task, video, likesIt: random.Is(0.6));
        GiveStars(video);
    }

    /// <summary>
    /// Below(4) gives 0 to 3, so a video gets 2 to 5 stars.
    /// </summary>
    private void GiveStars(long video) => ratings.RateAsVisitor(video, 2 + random.Below(4));

    /// <summary>
    /// Keeps a sliding hour: older rows go, and the remaining ones are counted. At a Pace of 1, the
    /// 30th action is still recorded and the next is held back.
    /// </summary>
    private bool IsEnough()
    {
        var hour = clock.GetUtcNow().AddHours(-1);
        session.Run($"delete from sample_actions where at < {hour}");
        if (session.Value<int>($"select count(*) from sample_actions") >= MOST_IN_AN_HOUR * settings.SampleUsers.Pace) return true;

        // Reached only below the limit, so actions that were held back don't prolong the wait.
        session.Run($"insert into sample_actions values ({clock.GetUtcNow()})");
        return false;
    }
}
