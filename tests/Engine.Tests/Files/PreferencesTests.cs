/*
 * Checks that preferences reach a JSON file in the data folder of the TestWorld and what happens
 * when that file is broken or cannot be written. Values are set through Preferences.Current, and a
 * newly made Preferences reads the same file as a restarted program would.
 */
using Engine.Files;

namespace Engine.Tests.Files;

public class PreferencesTests
{
    [Fact]
    public void Values_survive_a_restart()
    {
        using var test = new TestWorld();
        Preferences.Current.Set("volume", 0.1f);
        Preferences.Current.Set("name", "Ümit 🎈");
        // Too large for an int, so it shows that long values keep their full width.
        Preferences.Current.Set("video", 5_000_000_000);
        Preferences.Current.Set("draft", 3);
        Preferences.Current.Delete("draft");

        var read = new Preferences();

        // The deleted key gives the passed default 7 here, and null where no default is given.
        Assert.Equal((0.1f, "Ümit 🎈", 7), (read.GetFloat("volume"), read.GetString("name"), read.GetInt("draft", 7)));
        Assert.Equal((5_000_000_000, null), (read.GetLong("video"), read.GetLong("draft")));
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_not_overwritten()
    {
        using var test = new TestWorld();
        Preferences.Current.Set("name", "first");
        var file = Path.Combine(test.World.Settings.DataFolder, "preferences.json");
        // JSON cut off in the middle, as after an interrupted write.
        File.WriteAllText(file, "{ \"name\": \"fir");

        var read = new Preferences();
        read.Set("name", "second");

        Assert.Equal("{ \"name\": \"fir", File.ReadAllText(file + ".damaged"));
        Assert.Equal("second", new Preferences().GetString("name"));
    }

    [Fact]
    public void A_value_that_cannot_be_written_holds_until_the_end()
    {
        using var test = new TestWorld();
        // A folder in the place of the file makes writing fail.
        Directory.CreateDirectory(Path.Combine(test.World.Settings.DataFolder, "preferences.json"));

        Preferences.Current.Set("name", "Ann");

        Assert.Equal("Ann", Preferences.Current.GetString("name"));
        Assert.Single(test.Errors);
    }
}
