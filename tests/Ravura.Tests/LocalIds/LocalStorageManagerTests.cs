/*
 * Checks the local ids that LocalStorageManager hands out and the folders it names after them. Ids
 * count down from -1 for each model name, and the last one given is kept in sequence.json, so that
 * counting goes on in a later run. The manager is static, so each test works inside its own
 * TestWorld, which is disposed afterwards. Tests for an earlier run or a damaged file must write
 * sequence.json before they ask for the first id.
 */
using Engine.Tests;
using Modules.LocalStorage;
using Newtonsoft.Json.Linq;

namespace Ravura.Tests.LocalIds;

public sealed class LocalStorageManagerTests : IDisposable
{
    private readonly TestWorld _world = new();

    private static string SequenceFile => Path.Combine(LocalStorageManager.GetLocalStoragePath(), "sequence.json");

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Each_kind_of_model_counts_down_by_itself()
    {
        Assert.Equal(-1, LocalStorageManager.GetNextLocalId("CaptionFullInfo"));
        Assert.Equal("""{"CaptionFullInfo":-1}""", File.ReadAllText(SequenceFile));
        Assert.Equal(-2, LocalStorageManager.GetNextLocalId("CaptionFullInfo"));
        Assert.Equal(-1, LocalStorageManager.GetNextLocalId("PhotoFullInfo"));
    }

    [Fact]
    public void Ids_go_on_where_the_last_run_ended()
    {
        WriteSequence("""{"Event":-7}""");

        Assert.Equal(-8, LocalStorageManager.GetNextLocalId("Event"));
    }

    [Theory]
    [InlineData("""{"Event":-7""")]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{"Event":"seven"}""")]
    public void A_damaged_file_does_not_stop_the_user_from_making_things(string text)
    {
        WriteSequence(text);

        Assert.Equal(-1, LocalStorageManager.GetNextLocalId("Event"));
        // The second call shows that counting really goes on after the damage and does not start
        // at -1 each time.
        Assert.Equal(-2, LocalStorageManager.GetNextLocalId("Event"));
    }

    [Fact]
    public async Task The_file_is_whole_at_every_moment()
    {
        // Makes sure the file exists before the loop below starts to read it.
        LocalStorageManager.GetNextLocalId("Event");
        var writing = Task.Run(() =>
        {
            for (var i = 0; i < 500; i++) LocalStorageManager.GetNextLocalId("Event");
        });

        var last = -1L;
        while (!writing.IsCompleted)
        {
            var found = (long)JObject.Parse(File.ReadAllText(SequenceFile))["Event"]!;
            // Parse would throw on a half-written file. The value may stay or fall between two
            // reads but not rise, and it ends at -501 at the lowest: one call above and 500 in the
            // task.
            Assert.InRange(found, -501, last);
            last = found;
        }

        // Brings up an exception from the writing task, which would otherwise go unnoticed.
        await writing;
    }

    [Fact]
    public void Folders_tell_local_ids_from_those_of_the_server()
    {
        Assert.EndsWith("/LocalStorage/Level_R0", LocalStorageManager.GetLevelPath(0));
        Assert.EndsWith("/Level_R42/Event_R1", LocalStorageManager.GetEventPath(42, 1));
        // Negative ids get an L and lose their sign, zero and positive ones get an R. So -2 and 2
        // can't end up in the same folder.
        Assert.EndsWith("/Level_L2/Event_L15", LocalStorageManager.GetEventPath(-2, -15));
    }

    [Fact]
    public void Wiping_the_storage_starts_the_ids_again()
    {
        LocalStorageManager.GetNextLocalId("Event");
        Directory.CreateDirectory(LocalStorageManager.GetEventPath(-1, -1));

        LocalStorageManager.DeleteFiles();

        // The event folder is gone, but the sequence file is there again with an empty object, so
        // counting restarts at -1.
        Assert.Equal([SequenceFile], Directory.GetFileSystemEntries(LocalStorageManager.GetLocalStoragePath()));
        Assert.Equal("{}", File.ReadAllText(SequenceFile));
        Assert.Equal(-1, LocalStorageManager.GetNextLocalId("Event"));
    }

    private void WriteSequence(string text)
    {
        // The folder may not exist yet, as this runs before the manager is first asked for an id.
        Directory.CreateDirectory(Path.GetDirectoryName(SequenceFile)!);
        File.WriteAllText(SequenceFile, text);
    }
}
