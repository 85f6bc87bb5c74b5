/*
 * Checks how MusicApplier lays a song over the events of a level and how LicensedMusicUsageManager
 * limits licensed songs. LevelOf builds events of equal length through the same applier, with ids
 * and sequence numbers from 1. The tests then apply a song from a given event on and read back
 * ids, cues and volumes, or ask the rules directly. Lengths and cues are in milliseconds.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Kavomi.Tests.Levels;

public sealed class MusicTests
{
    private static readonly SongInfo OLD = new() { Id = 1 };
    private static readonly SongInfo NEW = new() { Id = 2 };
    private static readonly SongInfo OTHER = new() { Id = 3 };

    private readonly LicensedMusicUsageManager _rules = new();

    private MusicApplier Applier => new(_rules);

    [Fact]
    public void A_new_song_plays_on_through_silent_events_and_those_of_the_old_one_until_another_song()
    {
        var level = LevelOf(1000, OLD, OLD, null, OLD, OTHER, null);

        // Event 2 starts at 500 and each event lasts 1000, so the silent event 3 goes on at 1500
        // and event 4, which had the old song, at 2500. The other song in event 5 ends the run, so
        // the silent event 6 stays silent.
        Applier.ApplyMusicToLevel(level, NEW, startFromEventId: 2, activationCue: 500);

        Assert.Equal(
            [(1, 0), (2, 500), (2, 1500), (2, 2500), (3, 0), (null, null)],
            level.Event.Select(ev => (ev.GetMusic()?.Id, ev.GetMusicController()?.ActivationCue)));
    }

    [Fact]
    public void A_song_that_was_turned_down_stays_so_through_all_events_that_it_plays_in()
    {
        var level = LevelOf(1000, OLD, OLD, null, OTHER);

        Applier.ApplyMusicToLevel(level, NEW, startFromEventId: 1, activationCue: 0, volume: 30);

        Assert.Equal([30, 30, 30, 100], level.Event.Select(ev => ev.GetMusicController()!.LevelSoundVolume));
    }

    [Fact]
    public void A_short_sound_begins_anew_in_the_event_after_its_end()
    {
        var level = LevelOf(2000, null, null, null, null);

        // The sound has 4300 ms. Event 1 plays 300 to 2300 and event 2 plays 2300 to 4300, which
        // is its end. Event 3 therefore starts again at the chosen cue of 300, not at 0.
        Applier.ApplyMusicToLevel(level, new UserSoundFullInfo { Id = 5, Duration = 4300 }, startFromEventId: 1, activationCue: 300);

        Assert.Equal([300, 2300, 300, 2300], level.Event.Select(ev => ev.GetMusicController()!.ActivationCue));
    }

    [Fact]
    public void A_licensed_song_is_carried_on_only_as_far_as_its_licence_goes()
    {
        using var app = new AppWorld();
        var level = LevelOf(6000, null, null, null);

        // Two events use 12 of the 15 seconds allowed per song. A third would make 18, so it gets
        // no music and 3 seconds remain.
        Applier.ApplyMusicToLevel(level, new ExternalTrackInfo { Id = 7 }, startFromEventId: 1, activationCue: 0);

        Assert.Equal([7, 7, null], level.Event.Select(ev => ev.GetExternalTrackId()));
        Assert.Equal(3, _rules.GetAllowedDurationForNextRecordingInSec(level, 7));
    }

    /// <summary>
    /// With four songs in use a fifth is refused, but one of the four may be used again. By time, a
    /// take is refused with 500 ms left and allowed with 501.
    /// </summary>
    [Theory]
    [InlineData(4, 1000, 9, "Sorry you are only allowed to use 4 unique songs per video")]
    [InlineData(4, 1000, 4, null)]
    [InlineData(1, 14_500, 1, "Sorry, you are only allowed to record up to 15s per song")]
    [InlineData(1, 14_499, 1, null)]
    public void A_take_with_a_licensed_song_is_refused_beyond_the_limits(int songs, int usedMs, long songId, string? refusal)
    {
        using var app = new AppWorld();
        var level = LevelOf(usedMs, [.. Enumerable.Range(1, songs).Select(id => new ExternalTrackInfo { Id = id })]);

        var isAllowed = _rules.CanUseForNewRecording(level, songId, out var reason);

        Assert.Equal((refusal is null, refusal), (isAllowed, reason));
    }

    private Level LevelOf(int length, params IPlayableMusic?[] music) => new()
    {
        Event =
        [
            .. music.Select((song, index) =>
            {
                var ev = new Event { Id = index + 1, LevelSequence = index + 1, Length = length };
                Applier.ApplyMusicToEvent(ev, song, 0);
                // Songs start at cue 0 here, so the end cue equals the time used. An event without
                // a music controller is skipped.
                ev.GetMusicController()?.EndCue = length;
                return ev;
            }),
        ],
    };
}
