using LocalServer.Chats;
using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Crews;

/// <summary>The crews of the sample world, in the middle of a competition.</summary>
public class SampleCrews(WorldTables tables, CrewStore crews, ChatStore chats, Seasons seasons, Session session) : ISamples
{
    public void Add()
    {
        foreach (var crew in tables.All<Sample>("people/crews").Where(crew => !session.Value<bool>($"select exists (select 1 from crews where id = {crew.Id})"))) Add(crew);
    }

    private void Add(Sample sample)
    {
        crews.Add(
            new SavedCrew
            {
                Id = sample.Id,
                Name = sample.Name,
                Description = sample.Description,
                MessageOfDay = sample.MessageOfDay,
                IsPublic = sample.IsPublic,
                LanguageId = sample.LanguageId,
            },
            chats.Create(ChatType.Crew, sample.Name, []));
        foreach (var member in sample.Members)
        {
            crews.AddMember(sample.Id, member.PersonId, member.Role, notice: null);
            session.Run($"insert into trophies values ({member.PersonId}, {sample.Id}, {seasons.Week}, {member.Trophies})");
            session.Run($"insert into trophies values ({member.PersonId}, {sample.Id}, {seasons.Week - 1}, {member.LastWeek})");
        }
        foreach (var request in sample.Requests) session.Run($"insert into crew_requests values ({session.NewId()}, {sample.Id}, {request.PersonId}, {request.Pitch})");
        foreach (var person in sample.Invites) session.Run($"insert into crew_invitations values ({sample.Id}, {person})");
    }

    private sealed record Sample(long Id, string Name, string Description, bool IsPublic, long LanguageId, string? MessageOfDay,
        List<Member> Members)
    {
        public List<Request> Requests { get; init; } = [];
        public List<long> Invites { get; init; } = [];
    }

    private sealed record Member(long PersonId, CrewRole Role, int Trophies, int LastWeek);

    private sealed record Request(long PersonId, string Pitch);
}
