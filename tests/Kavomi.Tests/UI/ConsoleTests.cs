/*
 * Checks the console's shipped settings and the sudo command that unlocks it in production, with
 * the clock stopped so that the expected word is the same on each run.
 */
using Kavomi.DeveloperTools;

namespace Kavomi.Tests.UI;

public sealed class ConsoleTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void The_console_ships_switched_off_and_without_a_word() => Assert.Equal(new ConsoleSettings(false, ""), ConsoleSettings.Load());

    [Theory]
    [InlineData("open", "open", true)]
    [InlineData("open", "wrong", false)]
    [InlineData("", "", false)]
    public void In_production_only_the_word_of_the_day_opens_the_commands(string word, string typed, bool opens)
    {
        _bench.Backend.OnGet(nameof(IRavura.Environment), () => QMEnvironment.Production);
        var sessions = new ConsoleSessionManager(_bench.Backend.Object, null!, null!, null!);
        var commands = new ConsoleCommands(sessions, new ConsoleSettings(true, word), _bench.Backend.Object, null!, null!);

        World.Current.Clock.Calendar = new StoppedCalendar(new DateTime(2026, 3, 5, 12, 0, 0, DateTimeKind.Utc));
        // The stopped calendar stands at 14:00 local time on the fifth of March, so the word is
        // followed by day 05 and month 03. The user command runs in each case, and its log line
        // shows whether it was let through.
        commands.Run($"sudo {typed}0503");
        commands.Run("user");

        Assert.Equal(opens, _bench.Logged.Exists(entry => entry.Text == "Stored user sessions: 0"));
    }
}
