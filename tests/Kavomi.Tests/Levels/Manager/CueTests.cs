using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests.Levels;

public sealed class CueTests
{
    private const long TEMPLATE = 5;
    private const int OWN_CUE = 100;
    private const int TEMPLATE_CUE = 2000;
    private const int PREVIOUS_END = 7000;
    private const int SONG_LENGTH = 60_000;

    [Theory]
    [InlineData("a first take", false, null, null, false, OWN_CUE)]
    [InlineData("the same song again", false, 1, null, false, PREVIOUS_END)]
    [InlineData("another song", false, 2, null, false, OWN_CUE)]
    [InlineData("a first take from a template", true, null, null, true, TEMPLATE_CUE)]
    [InlineData("the template once more", true, 1, TEMPLATE, true, TEMPLATE_CUE)]
    [InlineData("going on after the template", true, 1, TEMPLATE, false, PREVIOUS_END)]
    [InlineData("a template after a free take", true, 1, null, false, TEMPLATE_CUE)]
    public void The_song_of_a_take_begins_where_it_belongs(
        string what, bool usesTemplate, int? previousSong, long? previousTemplate, bool isFresh, int expected)
    {
        // The take's own cue is 100 in each case, so 2000 can only come from the cached template
        // event and 7000 only from the end of the previous one.
        var take = EventWithSong(1, OWN_CUE, usesTemplate ? TEMPLATE : null);
        Event[] before = previousSong is { } song ? [EventWithSong(song, 0, previousTemplate)] : [];

        // The take is handed over as the last made event only if it counts as fresh. That alone
        // separates two cases with song 1 and template 5 before them: fresh gives 2000, not fresh
        // gives 7000.
        var cue = CreateManager(before, isFresh ? take : null, isTemplateCached: true).GetMusicActivationCue(take);

        // The description is compared along with the cue so that a failure message names the case.
        Assert.Equal((what, expected), (what, cue));
    }

    [Fact]
    public void A_song_that_has_ended_begins_anew_when_it_is_chosen_again()
    {
        var ended = EventWithSong(1, 0, null);
        // The song stops at 59,970 of 60,000. With only 30 left it counts as ended, so the
        // expected cue is the take's own 100 and not 59,970.
        ended.SetMusicEndCue(SONG_LENGTH - 30);

        var cue = CreateManager([ended], lastMade: null, isTemplateCached: false).GetMusicActivationCue(EventWithSong(1, OWN_CUE, null));

        Assert.Equal(OWN_CUE, cue);
    }

    [Fact]
    public void A_template_that_the_server_has_refused_does_not_stop_a_take()
    {
        var take = EventWithSong(1, OWN_CUE, TEMPLATE);

        Assert.Equal(OWN_CUE, CreateManager([], take, isTemplateCached: false).GetMusicActivationCue(take));
    }

    private static AudioCueManager CreateManager(Event[] before, Event? lastMade, bool isTemplateCached)
    {
        var context = new Modules.LevelManaging.Editing.LevelManagement.Context();
        context.SetCurrentLevel(new Level { Event = [.. before] });
        var templates = StandIn<ITemplatesContainer>.Create().On(nameof(ITemplatesContainer.Contains), _ => isTemplateCached);
        // The getter is set up only when the template is cached, in step with what Contains
        // answers.
        if (isTemplateCached)
            templates.On(nameof(ITemplatesContainer.GetTemplateEventFromCache), _ => EventWithSong(1, TEMPLATE_CUE, null));
        var maker = StandIn<IEventTemplateManager>.Create().OnGet(nameof(IEventTemplateManager.LastMadeEvent), () => lastMade);
        return new AudioCueManager(new CueSources(context, maker.Object, templates.Object));
    }

    private static Event EventWithSong(long songId, int cue, long? templateId) => new()
    {
        TemplateId = templateId,
        MusicController =
        [
            new()
            {
                // Each event ends at 7000 unless a test moves the end cue, which is why continuing
                // a song is expected to give 7000.
                SongId = songId, Song = new SongInfo { Id = songId, Duration = SONG_LENGTH }, ActivationCue = cue, EndCue = PREVIOUS_END,
            },
        ],
    };
}
