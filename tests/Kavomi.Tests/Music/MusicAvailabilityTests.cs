/*
 * Checks MusicDownloadHelper inside the whole program with a scripted backend. One test follows a
 * level with two external tracks to the notice shown to the user, the other counts the questions
 * asked about a track without a cover.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Results;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Tests.Music;

public sealed class MusicAvailabilityTests : IDisposable
{
    private readonly OpenedProgram _program = new();

    public void Dispose() => _program.Dispose();

    [Theory]
    [InlineData("Unauthorized", "Sorry, this music is not available in your country")]
    [InlineData("Gateway Timeout", "That didn't work. Check your connection, then try again.")]
    public void One_track_that_cannot_be_had_rules_out_the_level(string refusal, string notice)
    {
        _program.Backend
            .On(nameof(IRavura.GetLevel), _ => Task.FromResult(Result<LevelFullData>.Success(
                new LevelFullData { ExternalSongs = [new ExternalSongInfo { ExternalTrackId = 1 }, new ExternalSongInfo { ExternalTrackId = 2 }] })))
            .On(nameof(IRavura.GetTrackDetails), args => Task.FromResult((long)args[0]! == 1
                ? Result<ExternalTrackInfo>.Success(new ExternalTrackInfo { Id = 1 })
                : Result<ExternalTrackInfo>.Error(refusal)));

        // Null means that no answer has come yet, which keeps a check that never ended apart from
        // a real false.
        bool? isAvailable = null;
        Check();
        _program.WaitForText(notice);

        Assert.Equal(false, isAvailable);

        // Returns at its first pending await, so that WaitForText can run the program while the
        // check goes on.
        async void Check() => isAvailable = await _program.Get<MusicDownloadHelper>().CheckIfMusicAvailableForLevelAsync(7);
    }

    [Fact]
    public void A_track_without_a_cover_is_asked_about_once()
    {
        var questions = 0;
        _program.Backend.On(nameof(IRavura.GetTrackDetails), _ =>
        {
            questions++;
            return Task.FromResult(Result<ExternalTrackInfo>.Success(new ExternalTrackInfo { Id = 1 }));
        });

        // Each round passes a new object with the same id, so the lack of a cover has to be
        // remembered by id.
        for (var i = 0; i < 2; i++) _ = _program.Get<MusicDownloadHelper>().DownloadCover(new ExternalTrackInfo { Id = 1 }, CancellationToken.None);

        Assert.Equal(1, questions);
    }
}
