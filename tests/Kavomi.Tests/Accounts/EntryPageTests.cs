using Common.ApplicationCore;
using Common.Backend;
using Engine.Files;
using Engine.Input;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Models.ClientServer.Template;
using Ravura.Results;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using UIManaging.Common;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Tests.Accounts;

public sealed class EntryPageTests
{
    [Theory]
    [InlineData(EntryState.NotLoggedIn, PageId.OnBoardingPage)]
    [InlineData(EntryState.NoInternetConnection, PageId.NoConnectionPage)]
    [InlineData(EntryState.OutdatedApp, PageId.UpdateAppPage)]
    public void The_first_page_follows_from_the_start(EntryState state, PageId page)
    {
        using var program = new OpenedProgram(state);

        program.WaitForPage(page);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_cannot_get_on_with_his_stored_login_can_log_in_anew(bool isLoginStuck)
    {
        using var program = new OpenedProgram(EntryState.NoInternetConnection);
        // Set before waiting for the page, because the page decides by it whether to offer a new
        // login.
        AppEntryContext.Current.IsLoginStuck = isLoginStuck;
        program.WaitForPage(PageId.NoConnectionPage);

        Assert.Equal(isLoginStuck, program.Shows("Log in again"));
        if (!isLoginStuck) return;

        program.Tap("Log in again");
        program.WaitForPage(PageId.OnBoardingPage);
    }

    [Fact]
    public void Whoever_was_logged_out_from_elsewhere_hears_of_it_once()
    {
        const string told = "You've been logged out. Log in again to go on.";
        using var program = new OpenedProgram();
        AppEntryContext.Current.IsLoginRefused = true;
        program.WaitForPage(PageId.OnBoardingPage);
        program.WaitForText(told);
        // The message has to leave by itself first, otherwise the later checks would find the old
        // one.
        program.WaitUntil(() => !program.Shows(told));

        // Refused once more, but REFUSAL_TOLD is still stored from the first time, so the page
        // keeps silent.
        AppEntryContext.Current.IsLoginRefused = true;
        program.Open(new OnBoardingPageArgs());
        program.Rest(1);

        Assert.False(program.Shows(told));

        // He has logged in since, and out again.
        Preferences.Current.Delete(UserAccountManager.REFUSAL_TOLD);
        // The flag is not set again here. Silence now shows that the former opening used it up,
        // although it told nothing.
        program.Open(new OnBoardingPageArgs());
        program.Rest(1);

        Assert.False(program.Shows(told));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_tapped_card_chooses_its_template(int card)
    {
        using var program = new OpenedProgram(HasTwoTemplates);
        var list = OpenTemplates(program);

        // Calls the handler of the card directly, without a finger, so this covers the choice and
        // not the hit area. Card 0 stands for the template with Id 1.
        list.ContextData!.Models[card].OnItemClicked!();
        program.Rest(0.5f);

        Assert.Equal(card + 1, list.SelectedTemplateInfo.Id);
    }

    [Fact]
    public void A_tapped_dot_leads_to_its_template()
    {
        using var program = new OpenedProgram(HasTwoTemplates);
        var list = OpenTemplates(program);
        var start = list.GetComponent<RecyclingScroller>()!.ScrollPosition;
        // The dots are taken by their order among the images below the indicator, so another image
        // in front of them would shift the index. The second dot belongs to the template with Id
        // 2.
        var dots = list.Transform.Parent!.SceneObject.GetComponentInChildren<ListPositionIndicator>()!.GetComponentsInChildren<Image>();

        new Finger(World.Current).Tap(dots[1].SceneObject);
        program.Rest(0.5f);

        Assert.Equal(2, list.SelectedTemplateInfo.Id);
        Assert.True(list.GetComponent<RecyclingScroller>()!.ScrollPosition > start);
    }

    [Fact]
    public void Sign_up_can_be_tried_again_after_a_lost_connection_and_tells_when_it_is_closed()
    {
        using var program = new OpenedProgram();
        // Nothing is expected to listen on this port, so the question for the marker fails as it
        // would without a connection.
        BackendLauncher.Current.Settings.RegistrationBucket = "http://127.0.0.1:1/";
        program.WaitForPage(PageId.OnBoardingPage);
        program.Tap("Sign up");
        program.WaitForText("We can't reach Kavomi right now. Try again in a moment.");

        // The registration is closed by the mere presence of this file, which stays empty. The
        // path below the data folder has to match what the program asks for in the bucket.
        var marker = Path.Combine(World.Current.Settings.DataFolder, "Registration", "Production", "block_registration");
        Directory.CreateDirectory(Path.GetDirectoryName(marker)!);
        File.WriteAllText(marker, "");
        BackendLauncher.Current.Settings.RegistrationBucket = $"file://{World.Current.Settings.DataFolder}/";
        // The second tap works only if the failed attempt has given the button free again.
        program.Tap("Sign up");

        program.WaitForText("We're full for now");
        program.Rest(10);
        program.GoBack();
        program.Tap("Log in");
        program.WaitForText("Welcome back");
    }

    [Fact]
    public void Who_logs_in_while_the_sign_up_keeps_him_waiting_gets_no_new_account()
    {
        // Port 0 lets the system pick a free one. The listener takes the connection but sends
        // nothing, which keeps the sign-up waiting until LetSignUp.
        using var storage = new TcpListener(IPAddress.Loopback, 0);
        using var program = OpenWith(storage);
        program.Tap("Sign up");
        program.Tap("Log in");
        program.WaitForText("Welcome back");

        LetSignUp(storage);
        var buttons = World.Current.Scenes.FindComponent<OnBoardingPage>()!.GetComponentsInChildren<Button>();
        // Waits for the end of the sign-up; checking earlier would pass even if the account were
        // made a moment later.
        program.WaitUntil(() => !buttons.Any(button => button.IsWorking));
        program.Rest(0.5f);

        Assert.DoesNotContain(nameof(IRavura.RegisterTemporaryAccount), program.Backend.Calls);
    }

    [Fact]
    public void Hasty_taps_make_one_account()
    {
        using var storage = new TcpListener(IPAddress.Loopback, 0);
        using var program = OpenWith(storage);
        // This task never ends, so the program stays at "Creating account" while the further taps
        // arrive.
        program.Backend.On(nameof(IRavura.RegisterTemporaryAccount), _ => new TaskCompletionSource<Result>().Task);
        program.Tap("Sign up");
        LetSignUp(storage);
        program.WaitForText("Creating account");
        program.Rest(0.5f);

        program.Tap("Sign up");
        program.Tap("Log in");
        program.Rest(0.5f);

        // One call in spite of two taps on "Sign up", and the tap on "Log in" opened nothing
        // either.
        Assert.Single(program.Backend.Calls, nameof(IRavura.RegisterTemporaryAccount));
        Assert.False(program.Shows("Welcome back"));
    }

    [Fact]
    public void Testers_choose_the_environment_with_two_fingers_and_a_password()
    {
        using var program = new OpenedProgram();
        QMEnvironment? chosen = null;
        // Two environments are offered and only Stage is marked true. The test picks none by hand,
        // so Stage has to be chosen by the program itself.
        program.Backend
            .On(nameof(IRavura.GetEnvironmentsCompatibilityData), _ => Task.FromResult(new ArrayResult<EnvironmentCompatibilityResult>(
            [
                new EnvironmentCompatibilityResult(QMEnvironment.Production, false, null),
                new EnvironmentCompatibilityResult(QMEnvironment.Stage, true, null),
            ])))
            .On(nameof(IRavura.ChangeEnvironment), args =>
            {
                chosen = (QMEnvironment)args[0]!;
                return null;
            });
        BackendLauncher.Current.Settings.EnvironmentSelectionPassword = "secret";
        program.WaitForPage(PageId.OnBoardingPage);

        // Different numbers make these two separate fingers. They go down together and move in six
        // steps of 100, from 900 to 1500, in turns, so that both are under way at the same time.
        var (left, right) = (new Finger(World.Current, 1), new Finger(World.Current, 2));
        left.Press(new Vector2(300, 900));
        right.Press(new Vector2(700, 900));
        for (var way = 100; way <= 600; way += 100)
        {
            left.MoveTo(new Vector2(300, 900 + way));
            right.MoveTo(new Vector2(700, 900 + way));
        }

        left.Release(new Vector2(300, 1500));
        right.Release(new Vector2(700, 1500));
        program.Rest(0.5f);
        program.Select<UIManaging.PopupSystem.Popups.PasswordPopup>();
        program.Type("secret");
        program.Tap("OK");

        program.WaitForText("Stage");
        Assert.Equal(QMEnvironment.Stage, chosen);
    }

    /// <summary>
    /// Opens the program with its registration bucket at the given listener, whose owner remains
    /// the caller. The listener has to be started first, as its real port is not known before.
    /// </summary>
    private static OpenedProgram OpenWith(TcpListener storage)
    {
        storage.Start();
        var program = new OpenedProgram();
        program.Backend.OnGet(nameof(IRavura.IsCacheEmpty), () => false);
        BackendLauncher.Current.Settings.RegistrationBucket = $"http://{storage.LocalEndpoint}/";
        program.WaitForPage(PageId.OnBoardingPage);
        return program;
    }

    /// <summary>Answers that there is no marker which closes the registration.</summary>
    private static void LetSignUp(TcpListener storage)
    {
        // Blocks the test until a connection is there, so "Sign up" must have been tapped before;
        // otherwise it would wait forever.
        using var client = storage.AcceptTcpClient();
        using var request = new StreamReader(client.GetStream());
        // Reads up to the blank line that ends the headers, or to the end of the stream, before
        // answering.
        while (!string.IsNullOrEmpty(request.ReadLine())) { }
        client.GetStream().Write("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8);
    }

    /// <summary>
    /// Handed to OpenedProgram as its setup, so the answer is in place before the program asks for
    /// templates.
    /// </summary>
    private static void HasTwoTemplates(StandIn<IRavura> backend) => backend.On(nameof(IRavura.GetOnBoardingEventTemplates), _ =>
        Task.FromResult(new ArrayResult<TemplateInfo>([new TemplateInfo { Id = 1, Title = "one" }, new TemplateInfo { Id = 2, Title = "two" }])));

    /// <summary>
    /// Needs a program opened with HasTwoTemplates. It waits until the list is initialized and lets
    /// it settle, so a scroll position read afterwards is a resting one.
    /// </summary>
    private static CarouselTemplateList OpenTemplates(OpenedProgram program)
    {
        program.WaitForPage(PageId.OnBoardingPage);
        program.Open(new OnboardingTemplateSelectionArgs());
        var list = World.Current.Scenes.FindComponent<CarouselTemplateList>()!;
        program.WaitUntil(() => list.IsInitialized);
        program.Rest(0.5f);
        return list;
    }
}
