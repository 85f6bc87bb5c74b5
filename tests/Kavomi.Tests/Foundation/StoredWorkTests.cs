/*
 * Tests what outlives a run of the app: files written by TempFileManager, data waiting to be sent,
 * flags in the preferences and the mark that reveals a crash. Each test gets a TestWorld of its
 * own, and several create a second object over the same storage to show that the state lies there
 * and not in the first object.
 */
using Common;
using Common.ApplicationCore;
using Engine.Files;
using Engine.Tests;
using Modules.TempSaves.Manager;

namespace Kavomi.Tests.Foundation;

public sealed class StoredWorkTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TempFileManager _files = new();

    /// <summary>
    /// Worked out at each use, since the data folder belongs to the current world. The "Save/" in
    /// front is added by the handler, which is given the bare file name.
    /// </summary>
    private static string UnsentFile => Path.Combine(World.Current.Settings.DataFolder, "Save/Unsent.txt");

    public void Dispose() => _world.Dispose();

    [Fact]
    public void An_unsent_item_is_handed_out_once()
    {
        var handler = new UnsentViews(_files);
        handler.Save([1, 2]);

        // Loading also uses the item up, so the second attempt finds nothing.
        Assert.True(handler.TryLoad(out var views));
        Assert.Equal([1, 2], views);
        Assert.False(handler.TryLoad(out _));
    }

    [Fact]
    public void A_damaged_file_counts_as_nothing_saved()
    {
        new UnsentViews(_files).Save([1]);
        File.WriteAllText(UnsentFile, "[1, 2");

        // Reading damaged data directly gives null and leaves the file alone, whereas TryLoad
        // removes it although it returns false.
        Assert.Null(_files.GetData<List<long>>("Save/Unsent.txt"));
        Assert.True(File.Exists(UnsentFile));
        Assert.False(new UnsentViews(_files).TryLoad(out _));
        Assert.False(File.Exists(UnsentFile));
    }

    [Fact]
    public void A_save_that_fails_leaves_the_earlier_one()
    {
        _files.SaveDataLocally("first", "Save/Level.txt");

        // The getter throws while the object is being serialized; the file of the earlier save
        // must not have been touched by then.
        Assert.ThrowsAny<Exception>(() => _files.SaveDataLocally(new Unwritable(), "Save/Level.txt"));

        Assert.Equal("first", _files.GetData<string>("Save/Level.txt"));
    }

    [Fact]
    public void A_flag_keeps_its_default_only_until_it_is_set()
    {
        // A default counts as a value, so TryGetValue returns true before anything was set. A
        // stored false later wins over the default true.
        Assert.True(new PreferenceBooleanFlag("Haptics", defaultState: true).TryGetValue(out var isOn));
        Assert.True(isOn);

        new PreferenceBooleanFlag("Haptics").Set(false);

        Assert.True(new PreferenceBooleanFlag("Haptics", defaultState: true).TryGetValue(out isOn));
        Assert.False(isOn);
        Assert.False(new PreferenceFlag("NeverSet").TryGetValue(out var number));
        Assert.Equal(0, number);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whether_the_last_run_has_crashed_holds_for_the_whole_of_this_one(bool hasCrashed)
    {
        const string mark = "session_is_running";
        // The mark's presence alone tells of a crash; its value of 0 does not matter.
        if (hasCrashed) Preferences.Current.Set(mark, 0);

        Assert.Equal(hasCrashed, StartSession().PreviousSessionCrashed);
        Assert.Equal(hasCrashed, StartSession().PreviousSessionCrashed); // after "Try again"

        _world.Step();
        // Losing the focus clears the mark, so a run that ends in the background is not taken for
        // a crash.
        _world.World.SetFocus(false);
        Assert.False(Preferences.Current.Has(mark));
    }

    private static SessionInfo StartSession() => new SceneObject("Session").AddComponent<SessionInfo>();

    private sealed class UnsentViews(TempFileManager files) : UnsentDataFileHandler<List<long>>(files, "Unsent.txt");

    private sealed class Unwritable
    {
        public int Value => throw new InvalidOperationException();
    }
}
