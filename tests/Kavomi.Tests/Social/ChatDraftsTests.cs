/*
 * Checks that unsent chat text outlives a restart and stays with its writer. Start builds a new
 * ChatDrafts for the user in _user, which plays the restart; ClearUserData followed by a change of
 * _user plays a change of login.
 */
using Modules.Chat;
using Modules.TempSaves.Manager;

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
        // The answer names 8 as the newest message. The other message on its way takes that over,
        // which is why it is found with Newest = 8 and not 7 below.
        drafts.ForgetSent(answered, 8);
        Assert.Equal("three", drafts[CHAT]);

        drafts = Start();

        // The unanswered message comes before the text typed after it, parted by a line break. The
        // answered one is gone.
        Assert.Equal("two\nthree", drafts[CHAT]);
        Assert.Equal(unanswered with { Newest = 8 }, drafts.FindLost(CHAT));
    }

    [Fact]
    public void What_was_typed_waits_for_its_writer_while_others_use_the_device()
    {
        var drafts = Start();
        drafts[CHAT] = "secret";
        drafts.AddSent(new SentMessage(CHAT, 7, "on its way"));
        drafts[CHAT] = "more";

        // The drafts are cleared while _user still names the writer, and only then does the user
        // change.
        drafts.ClearUserData();
        _user = 2;
        Assert.Equal("", drafts[CHAT]);
        drafts[CHAT] = "mine";

        drafts.ClearUserData();
        _user = 1;
        Assert.Equal("on its way\nmore", drafts[CHAT]);
        // After the return the message is part of the draft and no longer counts as being sent.
        Assert.Empty(drafts.OnTheirWay(CHAT));
    }

    private ChatDrafts Start()
    {
        // The profile is made anew at each request, so a change of _user takes effect in drafts
        // that exist already.
        var server = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: _user));
        return new ChatDrafts(new TempFileManager(), server.Object);
    }
}
