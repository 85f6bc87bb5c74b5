using Modules.Chat;
using Modules.TempSaves.Manager;
using Ravura.Authorization;

namespace Kavomi.Tests.Social;

public sealed class ChatDraftsTests : IDisposable
{
    private const long CHAT = 5;

    private readonly AppWorld _app = new();
    private long _user = 1;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void What_was_typed_or_on_its_way_when_the_program_ended_is_a_draft_at_the_next_start()
    {
        var (answered, unanswered) = (new SentMessage(CHAT, 7, "one"), new SentMessage(CHAT, 7, "two"));
        var drafts = Start();
        drafts.AddSent(answered);
        drafts.AddSent(unanswered);
        drafts[CHAT] = "three";
        drafts.ForgetSent(answered, 8);
        Assert.Equal("three", drafts[CHAT]);

        drafts = Start();

        Assert.Equal("two\nthree", drafts[CHAT]);
        Assert.Equal(unanswered with { Newest = 8 }, drafts.FindLost(CHAT));
    }

    [Fact]
    public void Nobody_finds_what_somebody_else_has_typed()
    {
        Start()[CHAT] = "secret";

        _user = 2;
        Assert.Equal("", Start()[CHAT]);

        _user = 1;
        Start().ClearUserData();
        Assert.Equal("", Start()[CHAT]);
    }

    private ChatDrafts Start()
    {
        var user = new UserProfile();
        typeof(UserProfile).GetProperty(nameof(UserProfile.GroupId))!.SetValue(user, _user);
        return new ChatDrafts(new TempFileManager(), StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => user).Object);
    }
}
