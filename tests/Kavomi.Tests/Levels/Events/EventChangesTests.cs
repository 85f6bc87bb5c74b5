/*
 * Checks when and in what order the results of changes that fetch side by side are written to an
 * event. Begin starts a change whose fetch ends only when the test completes the returned source,
 * so each test decides what arrives first. The writers append names to _written, and the Failed
 * and Dropped events append kinds to their own strings, which makes order and number visible.
 * ExpectWritten lets frames pass before it compares.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Kavomi.Tests;

public sealed class EventChangesTests : IDisposable
{
    private readonly AppWorld _world = new();
    private readonly EventChanges _changes;
    private string _written = "";
    private string _failed = "";
    private string _dropped = "";

    public EventChangesTests()
    {
        var assets = StandIn<IAssetManager>.Create().On(nameof(IAssetManager.GetAllLoadedAssets), _ => Array.Empty<IAsset>()).Object;
        _changes = new EventChanges(assets, new NotUsedAssetsUnloader(null!, null!, assets, null!));
        _changes.Failed += kind => _failed += kind;
        _changes.Dropped += kind => _dropped += kind;
        _changes.SetTarget(new Event());
        // Nothing is written between SetTarget and this call, so without it the tests would wait
        // in vain for their results.
        _changes.OnSceneBuilt();
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Of_two_changes_of_a_kind_the_newer_one_wins_however_long_it_takes()
    {
        var (older, newer) = (Begin(DbModelType.Vfx, "older"), Begin(DbModelType.Vfx, "newer"));
        // The older one arrives first and is dropped all the same, because a newer change of its
        // kind has already begun.
        older.SetResult();
        newer.SetResult();

        ExpectWritten("newer");
        Assert.Equal("Vfx", _dropped);
    }

    [Fact]
    public void A_listener_that_fails_at_the_start_of_a_change_does_not_keep_it_from_its_end()
    {
        _changes.Started += (_, _) => throw new InvalidOperationException("provoked");
        Begin(DbModelType.Vfx, "effect").SetResult();

        ExpectWritten("effect");
        Assert.False(_changes.IsAnyUnderWay);
    }

    [Fact]
    public void What_builds_on_an_earlier_change_is_written_after_it_and_nothing_else_waits()
    {
        var place = Begin(DbModelType.SetLocation, "place ");
        // A formation builds on the place and waits for it although its own fetch is done; the
        // effect depends on neither and goes ahead.
        Begin(DbModelType.SpawnFormation, "formation").SetResult();
        Begin(DbModelType.Vfx, "effect ").SetResult();
        ExpectWritten("effect ");
        place.SetResult();

        ExpectWritten("effect place formation");
    }

    [Fact]
    public void What_waited_for_a_change_that_fails_is_written_all_the_same()
    {
        var place = Begin(DbModelType.SetLocation, "place");
        Begin(DbModelType.SpawnFormation, "formation").SetResult();
        place.SetException(new IOException());

        ExpectWritten("formation");
        Assert.Equal("SetLocation", _failed);
    }

    [Fact]
    public void A_change_never_reaches_the_event_that_becomes_the_target_meanwhile()
    {
        var friend = Begin(DbModelType.Character, "friend");
        _changes.SetTarget(new Event());
        friend.SetResult();
        // Switching the target doesn't report the loss yet; that comes only with ReportLost, after
        // the new scene is built.
        Assert.Equal("", _failed);
        _changes.OnSceneBuilt();
        _changes.ReportLost();

        ExpectWritten("");
        Assert.Equal("Character", _failed);
        Assert.False(_changes.IsAnyUnderWay);
    }

    [Fact]
    public void Nothing_is_written_while_the_scene_is_being_built()
    {
        // Setting the same event again also holds back writing until the scene is built.
        _changes.SetTarget(_changes.Target!);
        Begin(DbModelType.Vfx, "effect").SetResult();
        ExpectWritten("");
        _changes.OnSceneBuilt();

        ExpectWritten("effect");
    }

    [Fact]
    public void A_character_keeps_its_change_when_another_one_gets_one()
    {
        // Kind and subject together decide what replaces what: the numbers 1 and 2 keep these
        // apart, so neither is dropped, and they are written in the order they began.
        var (first, second) = (Begin(DbModelType.BodyAnimation, "first ", 1), Begin(DbModelType.BodyAnimation, "second", 2));
        second.SetResult();
        first.SetResult();

        ExpectWritten("first second");
    }

    [Fact]
    public void A_new_arrangement_of_the_cast_waits_for_its_turn_and_takes_no_change_s_place()
    {
        var friend = Begin(DbModelType.Character, "friend ", 1);
        // The arrangement has its result at once but waits for the friend that began before it,
        // and the change that begins after it waits in turn.
        _ = _changes.Arrange(_ => Task.FromResult("swap "), written => _written += written);
        Begin(DbModelType.Character, "another", 2).SetResult();
        ExpectWritten("");
        friend.SetResult();

        ExpectWritten("friend swap another");
    }

    /// <summary>
    /// An exception set on the source is thrown inside the fetch, so the change fails as if loading
    /// had. The task of Run is discarded, and tests see a failure through the Failed event.
    /// </summary>
    private TaskCompletionSource Begin(DbModelType kind, string name, params IReadOnlyCollection<object> about)
    {
        var fetched = new TaskCompletionSource();
        _ = _changes.Run(kind, 1, async _ =>
        {
            await fetched.Task;
            return name;
        }, written => _written += written, about);
        return fetched;
    }

    private void ExpectWritten(string expected)
    {
        _world.StepUntil(() => _written.Length >= expected.Length);
        // The extra frames give a surplus or late write the chance to show. With an empty
        // expectation the wait above has nothing to wait for, so these five frames are the whole
        // check.
        for (var frame = 0; frame < 5; frame++) _world.Step();
        Assert.Equal(expected, _written);
    }
}
