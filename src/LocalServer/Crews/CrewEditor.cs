/*
 * Carries out what the caller may change about crews: making and editing them, joining, inviting,
 * answering, giving roles and leaving. Most public methods first check the caller's role or that
 * he has no crew, then the input, and only then write through CrewStore; a refusal is an
 * exception, so it ends the method at that point. Join, AnswerRequest and AnswerInvitation all let
 * a person in through Enter, which adds the member, counts the quest and tells the friends. A
 * higher role has a lower number, so a role that is high enough is tested with <=.
 */
using LocalServer.Chats;
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Life;
using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.NotificationServer;

namespace LocalServer.Crews;

/// <summary>Makes crews, lets people in and out, and changes what their roles allow.</summary>
public class CrewEditor(
    CrewStore crews, ChatStore chats, PeopleStore people, ProgressBook progress, RecordFiles files,
    NoticeBoard notices, SampleUsers samples, Moderation moderation, Relations relations,
    Session session, Caller caller)
{
    private const int LONGEST_NAME = 25;

    private static readonly AssetKind KIND = AssetKind.Named("Crew");

    /// <summary>
    /// The arms are tried from the top and the first that matches gives the text; null means that
    /// the name is fine. The blank check has to stay first, since the later arms use the name as
    /// present. A crew passes its own id as except, so that saving it under an unchanged name
    /// doesn't collide with itself. The error code is the same for each reason, only the text
    /// differs.
    /// </summary>
    public ValidationResponse Validate(string? name, long except = 0)
    {
        var text = name switch
        {
            _ when string.IsNullOrWhiteSpace(name) || !TextLength.Fits(name, LONGEST_NAME) => $"Use 1 to {LONGEST_NAME} characters",
            _ when !moderation.Passes(name) => "Choose a friendlier name",
            _ when crews.IsTaken(name, except) => "This name is used already",
            _ => null,
        };
        return new ValidationResponse { IsValid = text is null, ErrorCode = text is null ? null : "CrewNameInvalid",
            ValidationError = text };
    }

    /// <summary>
    /// Returns the id of the new crew. Everything that can refuse the model runs in Apply, before
    /// the crew and its chat are stored.
    /// </summary>
    public long Create(SaveCrewModel model)
    {
        if (!progress.AllowsCrewCreation(caller.Id)) throw Refusal.NotAllowed("You can't make a crew yet.");
        RequireNoCrew();
        // The id is needed before the crew is stored, because Apply saves the files under it.
        var crew = new SavedCrew { Id = session.NewId() };
        Apply(crew, model);
        // The chat starts without members, since AddMember puts the leader into both crew and
        // chat. The crew must be stored before that call, which looks up the chat in the crew's
        // row.
        crews.Add(crew, chats.Create(ChatType.Crew, crew.Name, []));
        crews.AddMember(crew.Id, caller.Id, CrewRole.Leader, $"{MyName} made this crew");
        progress.Change(caller.Id, mine => mine.CountQuest("join_crew"));
        samples.SeeCrew(crew.Id, caller.Id);
        return crew.Id;
    }

    public void Change(long id, SaveCrewModel model)
    {
        RequireRole(id, CrewRole.Coordinator);
        var crew = crews.Get(id);
        Apply(crew, model);
        crews.Save(crew);
    }

    /// <summary>
    /// Assigns the message as given, unlike Apply, where a missing message keeps the old one.
    /// </summary>
    public void SetMessageOfDay(long id, string? message)
    {
        RequireRole(id, CrewRole.Coordinator);
        TextLength.Require(message, TextLength.STORY);
        if (!moderation.Passes(message)) throw Refusal.Invalid("ModerationFailed", "This message is inappropriate.");
        var crew = crews.Get(id);
        crew.MessageOfDay = message;
        crews.Save(crew);
    }

    /// <summary>A public crew takes everybody; a private one decides, and has done so for whom it has invited.</summary>
    public void Join(JoinCrewRequest request)
    {
        RequireNoCrew();
        var isInvited = session.Value<bool>(
            $"select exists (select 1 from crew_invitations where crew = {request.CrewId} and person = {caller.Id})");
        // No count of members is needed on this way in, as Enter ends in AddMember, which refuses
        // a full crew.
        if (crews.Get(request.CrewId).IsPublic || isInvited)
        {
            Enter(request.CrewId, caller.Id);
            return;
        }
        // Refuses early, so that nobody waits for an answer from a crew without room. With 20
        // members the request fails, with 19 it is kept.
        if (crews.CountMembers(request.CrewId) >= CrewStore.MOST_MEMBERS) throw Refusal.Invalid("CrewFull", "This crew is full.");
        TextLength.Require(request.UserPitch, TextLength.STORY);
        if (!moderation.Passes(request.UserPitch)) throw Refusal.Invalid("ModerationFailed", "This message is inappropriate.");

        var id = session.NewId();
        // An ignored insert changes 0 rows. Who asks again therefore keeps the first request with
        // its pitch, and the leaders get no second notice.
        if (session.Run($"insert or ignore into crew_requests values ({id}, {request.CrewId}, {caller.Id}, {request.UserPitch})") == 0)
            return;
        foreach (var member in crews.MembersOf(request.CrewId).Where(member => member.Role <= CrewRole.Coordinator))
        {
            notices.Send(member.PersonId, new SavedNotice
            {
                Type = NotificationType.CrewJoinRequestReceived, ActorId = caller.Id, CrewId = request.CrewId, RequestId = id,
            });
        }
    }

    /// <summary>
    /// A leader with others in the crew has to hand it on first: if he names person 5, that member
    /// becomes leader and then the caller's own row goes. Anyone else just leaves, and the last one
    /// out takes the crew and its chat along.
    /// </summary>
    public void Leave(LeaveCrewRequest request)
    {
        var me = RequireRole(request.CrewId, CrewRole.Recruit);
        var others = crews.MembersOf(request.CrewId).Where(member => member.PersonId != caller.Id).ToArray();
        if (me.Role == CrewRole.Leader && others.Length > 0)
        {
            var heir = request.NewLeaderGroupId ?? FindOnlyHeir(others);
            // Naming himself would pass the membership check and then leave the crew without a
            // leader, so it counts as no choice.
            if (heir is null || heir == caller.Id) throw Refusal.Invalid("LeaderNeeded", "Choose who leads the crew after you.");
            crews.SetRole(request.CrewId, RequireMember(request.CrewId, heir.Value).PersonId, CrewRole.Leader);
        }
        if (others.Length == 0) crews.Delete(request.CrewId);
        else crews.RemoveMember(request.CrewId, caller.Id, $"{MyName} left the crew");
    }

    public List<CrewMemberRequest> GetRequests(long id, Profiles profiles)
    {
        RequireRole(id, CrewRole.Coordinator);
        return session.Rows(
            $"select id, person, pitch from crew_requests where crew = {id} order by id",
            row => new CrewMemberRequest { Id = row.GetInt64(0), Group = profiles.DescribeShortly(row.GetInt64(1)),
                UserPitch = row.FindText(2) ?? "" });
    }

    /// <summary>A request ends when any crew takes the person in. Whoever answers it later is told of that crew.</summary>
    public void AnswerRequest(long id, long person, bool isWelcome)
    {
        // The request is deleted whatever the answer, and the number of deleted rows tells whether
        // there was one. Approving somebody who is already in this crew does nothing, so repeating
        // an approval is harmless. If crew 4 approves a person who is now in crew 9, the call goes
        // on to Enter, where AddMember refuses with AnotherCrewMember.
        RequireRole(id, CrewRole.Coordinator);
        var isAsking = session.Run($"delete from crew_requests where crew = {id} and person = {person}") > 0;
        var crew = crews.MembershipOf(person)?.CrewId;
        if (crew == id && !isWelcome) throw Refusal.Invalid("AlreadyMember", "This user has been let in already.");
        if (crew == id || !isWelcome) return;
        if (!isAsking && crew is null) throw MemberNotFound();

        Enter(id, person);
        notices.Send(person, new SavedNotice { Type = NotificationType.CrewJoinRequestAccepted, CrewId = id });
    }

    /// <summary>For those who may invite others; who is invited himself learns it from the crew.</summary>
    public List<long> GetInvited(long id) => MayInvite(id)
        ? session.Values<long>($"select person from crew_invitations where crew = {id} order by person")
        : throw Refusal.NotFound("This crew");

    /// <summary>
    /// Unknown people and members of this crew are skipped without an error. Members of other crews
    /// can be invited, but have to leave theirs before they accept. Only a newly inserted row sends
    /// a notice, so inviting twice tells the person once.
    /// </summary>
    public void Invite(long id, List<long> invited)
    {
        if (!MayInvite(id)) throw Insufficient();

        foreach (var person in invited.Where(person => people.Find(person) is not null && crews.MembershipOf(person)?.CrewId != id))
        {
            if (session.Run($"insert or ignore into crew_invitations values ({id}, {person})") == 1)
                notices.Send(person, new SavedNotice { Type = NotificationType.CrewInvitationReceived, ActorId = caller.Id, CrewId = id });
        }
    }

    public void AnswerInvitation(long id, bool accepts)
    {
        // Comes before the delete, so that who is still in a crew gets the refusal and keeps the
        // invitation.
        if (accepts) RequireNoCrew();
        // Deleting doubles as the check that the invitation exists: 0 rows means there was none.
        if (session.Run($"delete from crew_invitations where crew = {id} and person = {caller.Id}") == 0)
            throw Refusal.NotFound("This invitation");
        if (accepts) Enter(id, caller.Id);
    }

    public void SetRole(long id, long person, CrewRole role)
    {
        var me = RequireRole(id, CrewRole.Coordinator);
        var member = RequireMember(id, person);
        // A leader's role can't be changed by anybody, himself included, and only a leader can
        // make another one. As && binds tighter than ||, the second half reads as one condition.
        if (member.Role == CrewRole.Leader || role == CrewRole.Leader && me.Role != CrewRole.Leader) throw Insufficient();

        crews.SetRole(id, person, role);
        // Leadership moves rather than spreads: the old leader steps down to coordinator, so the
        // crew doesn't end up with two.
        if (role == CrewRole.Leader) crews.SetRole(id, caller.Id, CrewRole.Coordinator);
    }

    /// <summary>
    /// Only the leader is exempt, so coordinators can remove one another.
    /// </summary>
    public void Remove(long id, long person)
    {
        RequireRole(id, CrewRole.Coordinator);
        if (RequireMember(id, person).Role == CrewRole.Leader) throw Insufficient();

        crews.RemoveMember(id, person, $"{people.Get(person).Nickname} was removed from the crew");
    }

    private string MyName => people.Get(caller.Id).Nickname;

    private static Refusal Insufficient() =>
        new(StatusCodes.Status403Forbidden, "InsufficientAccessLevel", "Your role in the crew doesn't allow this.");

    private static Refusal MemberNotFound() =>
        new(StatusCodes.Status404NotFound, "MemberNotFound", "Member is not found or not accessible");

    /// <summary>
    /// Checks the whole model before it assigns anything, then changes the crew in memory only; the
    /// caller has to store it. The crew's Id must be set already, for the name check and the files.
    /// </summary>
    private void Apply(SavedCrew crew, SaveCrewModel model)
    {
        if (Validate(model.Name, crew.Id) is { IsValid: false } answer) throw Refusal.Invalid(answer.ErrorCode!, answer.ValidationError!);
        TextLength.Require(model.Description, TextLength.STORY);
        TextLength.Require(model.MessageOfDay, TextLength.STORY);
        if (!moderation.Passes(model.Description)) throw Refusal.Invalid("ModerationFailed", "This description is inappropriate.");
        if (!moderation.Passes(model.MessageOfDay)) throw Refusal.Invalid("ModerationFailed", "This message is inappropriate.");

        crew.Name = model.Name;
        crew.Description = model.Description ?? "";
        crew.IsPublic = model.IsPublic;
        crew.LanguageId = model.LanguageId;
        // Only null keeps the old message; an empty text replaces it.
        crew.MessageOfDay = model.MessageOfDay ?? crew.MessageOfDay;
        // A missing or empty list leaves the present files as they are.
        if (model.Files is { Count: > 0 }) crew.Files = files.Save(KIND, crew.Id, model.Files);
    }

    /// <summary>
    /// AddMember goes first because it throws when the person has a crew or this one is full; quest
    /// and notices must not happen then.
    /// </summary>
    private void Enter(long id, long person)
    {
        crews.AddMember(id, person, CrewRole.Recruit, $"{people.Get(person).Nickname} joined the crew");
        progress.Change(person, mine => mine.CountQuest("join_crew"));
        foreach (var friend in session.Values<long>(Relations.FriendsOf(person)))
            notices.Send(friend, new SavedNotice { Type = NotificationType.FriendJoinedCrew, ActorId = person, CrewId = id });
    }

    private void RequireNoCrew()
    {
        if (crews.MembershipOf(caller.Id) is not null) throw Refusal.Invalid("AnotherCrewMember", "Leave your crew first.");
    }

    /// <summary>Who sees none of the others, since each has a block with him, can't choose: the highest of them follows.</summary>
    private long? FindOnlyHeir(CrewMembership[] others) =>
        others.All(other => relations.IsBlockBetween(caller.Id, other.PersonId)) ? others[0].PersonId : null;

    /// <summary>In a public crew all members, in a private one those who lead it.</summary>
    private bool MayInvite(long id) => FindRole(id, crews.Get(id).IsPublic ? CrewRole.Recruit : CrewRole.Coordinator) is not null;

    /// <summary>
    /// The role is a lower bound: Coordinator lets coordinators and the leader pass, Recruit also
    /// those below them.
    /// </summary>
    private CrewMembership RequireRole(long id, CrewRole lowest)
    {
        // Called only for its refusal, so that an unknown crew is reported as not found and not as
        // a lack of rights.
        crews.Get(id);
        return FindRole(id, lowest) ?? throw Insufficient();
    }

    /// <summary>The caller's part in the crew, if it is not lower than this.</summary>
    private CrewMembership? FindRole(long id, CrewRole lowest) =>
        crews.MembershipOf(caller.Id) is { } me && me.CrewId == id && me.Role <= lowest ? me : null;

    /// <summary>Also one who has blocked the caller: nobody escapes those who lead the crew.</summary>
    private CrewMembership RequireMember(long id, long person) =>
        crews.MembershipOf(person) is { } member && member.CrewId == id ? member : throw MemberNotFound();
}
