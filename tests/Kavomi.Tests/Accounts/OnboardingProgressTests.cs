/*
 * Checks how an unfinished sign-up is stored on disk and read back. The progress object writes
 * through a TempFileManager into the data folder of the test's own AppWorld, and the tests look at
 * the raw file as well as at what Load returns.
 */
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Onboarding;
using Ravura.Authorization;

namespace Kavomi.Tests.Accounts;

public sealed class OnboardingProgressTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the world with its data folder exists before
    /// the progress object is made.
    /// </summary>
    private readonly AppWorld _app = AppWorld.WithDocuments();
    private readonly OnboardingProgress _progress = new(
        StandIn<IRavura>.Create().OnGet(nameof(IRavura.IsLoggedIn), () => true).OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.SaveSignUpToken), _ => null).Object,
        new TempFileManager());

    /// <summary>
    /// Single throws unless exactly one file matches, so this works after a Save and before Remove.
    /// </summary>
    private string File => Directory.GetFiles(_app.DataFolder, "Context*", SearchOption.AllDirectories).Single();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void What_the_user_has_chosen_is_kept_but_no_password()
    {
        _progress.Save(new OnboardingContext
        {
            CurrentState = ScenarioState.SignUpBirthday,
            Character = new() { Id = 7, UmaRecipe = new() { J = "look"u8.ToArray() } },
            Credentials = new UsernameAndPasswordCredentials { Username = "kim", Password = "top-secret" },
        });

        var kept = _progress.Load()!;
        Assert.Equal((ScenarioState.SignUpBirthday, 7), (kept.CurrentState, kept.Character!.Id));
        Assert.Equal("look"u8.ToArray(), kept.Character.UmaRecipe.J);
        Assert.DoesNotContain("top-secret", System.IO.File.ReadAllText(File));
    }

    [Fact]
    public void A_damaged_record_begins_anew_with_the_same_account()
    {
        _progress.Save(new OnboardingContext());
        // The JSON breaks off inside a key: the record still exists, but Load must return null and
        // not throw.
        System.IO.File.WriteAllText(File, "{ \"CurrentSta");

        Assert.True(_progress.Exists);
        Assert.Null(_progress.Load());

        _progress.Remove();
        Assert.False(_progress.Exists);
    }
}
