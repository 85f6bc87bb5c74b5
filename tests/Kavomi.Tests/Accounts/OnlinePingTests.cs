/*
 * Checks when a signed-in user's online status is sent, by letting the program's time run and
 * counting the backend calls.
 */
using Ravura.Results;

namespace Kavomi.Tests.Accounts;

public class OnlinePingTests
{
    [Fact]
    public void A_signed_in_user_is_reported_at_once_then_every_five_minutes_and_never_from_a_minimised_window()
    {
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .On(nameof(IRavura.UpdateOnlineStatus), _ => Task.FromResult<Result>(new SuccessResult())));
        Assert.Equal(1, CountPings());

        program.Rest(299);
        Assert.Equal(1, CountPings());
        // 299 + 2 = 301 seconds, just past the interval of 300.
        program.Rest(2);
        Assert.Equal(2, CountPings());

        World.Current.SetFocus(false);
        // 601 seconds would bring two more pings in a focused window. The missed ones are not made
        // up for: regaining focus sends a single one.
        program.Rest(601);
        Assert.Equal(2, CountPings());
        World.Current.SetFocus(true);
        Assert.Equal(3, CountPings());

        int CountPings() => program.Backend.Calls.Count(call => call == nameof(IRavura.UpdateOnlineStatus));
    }
}
