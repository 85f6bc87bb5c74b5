using System.Diagnostics;
using System.Globalization;
using AppStart;
using Engine.Documents;
using Engine.Windowing;
using Modules.AccountVerification;
using Modules.AssetsStoraging.Core;
using Modules.InputHandling;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;

namespace Kavomi.Walk;

/// <summary>Uses the real program, with its server and without a display: reads labels, taps them and types.</summary>
internal sealed class User : IDisposable
{
    private const int CODE_LENGTH = 6;

    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(40);

    private static int _pictureCount;

    private readonly string _dataFolder;
    private readonly GameApp _app;
    private readonly Hand _hand;
    private readonly string _pictures;
    private readonly List<string> _errors = [];
    private string[] _expectedErrors = [];

    public User(string dataFolder, string pictures)
    {
        _dataFolder = dataFolder;
        _pictures = Directory.CreateDirectory(pictures).FullName;
        DocumentClasses.Register(typeof(AppEntryPoint).Assembly);
        _app = new GameApp(WorldSettings.ForUser() with { DataFolder = dataFolder }, new GameWindow("Kavomi", offscreen: true));
        _app.World.Logged += entry =>
        {
            if (entry.Kind is LogKind.Error or LogKind.Exception or LogKind.Assert) _errors.Add(entry.Text);
        };
        _hand = new Hand(_app.World);
        Phone.PhoneLayer.Install();
        _app.World.Scenes.Load("app/scenes/entry");
    }

    private Container Services => _app.World.Scenes.FindComponent<PageManager>()!.SceneObject.Scene.Container!;

    private PageManager? Pages => _app.World.Scenes.FindComponent<PageManager>();

    public void WaitForPage(PageId page) => WaitUntil(() => Pages is { IsChangingPage: false } pages && pages.IsCurrentPage(page), $"the page {page}");

    public void WaitForText(string text) => WaitUntil(() => _hand.Find(text) is not null, $"the text \"{text}\"");

    public void WaitUntil(Func<bool> condition, string what)
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            if (waited.Elapsed > PATIENCE)
            {
                TakePicture("stuck");
                throw new TimeoutException($"{what} did not come up.");
            }

            Rest(0.02);
        }

        Console.WriteLine($"{what}: after {waited.Elapsed.TotalSeconds:F1} s");
    }

    public void Tap(string text)
    {
        WaitForText(text);
        Rest(0.3);
        _hand.Tap(text);
        Rest(0.1);
    }

    public void Tap<T>() where T : Component
    {
        Rest(0.3);
        _hand.Tap<T>();
        Rest(0.1);
    }

    public void GoBack() => Tap<NavigationBackButton>();

    public void SwipeUp()
    {
        _hand.SwipeUp();
        Rest(0.5);
    }

    public void Type(string text) => _hand.Type(text);

    public void PressEnter()
    {
        _hand.PressEnter();
        Rest(0.1);
    }

    public void Erase(int letters) => _hand.Erase(letters);

    /// <summary>Gives the signed-in user a login by e-mail, which the program's pages can't do yet.</summary>
    public void AddEmail(string address)
    {
        var verification = Services.Resolve<AccountVerificationService>();
        Await(verification.SendVerificationCodeAsync(VerifiableCredentialType.Email, address, isNew: true));
        Await(verification.AddVerificationMethodAsync(new VerificationMethod(CredentialType.Email) { Input = address, VerificationCode = ReadCode(address) }));
    }

    /// <summary>Reads the newest code in the messages that the server has sent.</summary>
    public string ReadCode(string address) =>
        File.ReadLines(Path.Combine(_dataFolder, "server", "outbox.txt")).Last(line => line.Contains(address))[^CODE_LENGTH..];

    public void WaitForData()
    {
        var fetcher = Services.Resolve<IDataFetcher>();
        WaitUntil(() => fetcher is { IsCriticalDataLoaded: true, IsFetched: true, IsStartPackFetched: true }, "all data");
    }

    /// <summary>Says which lines the log may hold because the walk has broken something.</summary>
    public void ExpectErrors(params string[] beginnings) => _expectedErrors = beginnings;

    /// <summary>Kills the server that the program has started.</summary>
    public static void StopServer()
    {
        using var search = Process.Start(new ProcessStartInfo("pgrep", ["-P", $"{Environment.ProcessId}", "-f", "LocalServer"]) { RedirectStandardOutput = true })!;
        using var server = Process.GetProcessById(int.Parse(search.StandardOutput.ReadToEnd(), CultureInfo.InvariantCulture));
        server.Kill();
        server.WaitForExit();
    }

    /// <summary>Lets the program run, as while someone looks at it.</summary>
    public void Rest(double seconds)
    {
        var rested = Stopwatch.StartNew();
        do _app.Step();
        while (rested.Elapsed.TotalSeconds < seconds);
    }

    /// <summary>Keeps what is to be seen once all motion has come to rest.</summary>
    public void TakePicture(string name)
    {
        Rest(0.5);
        _app.SaveScreenshot(Path.Combine(_pictures, $"{++_pictureCount:00}-{name}.png"));
    }

    /// <summary>Ends the program, and fails when anything went wrong on the way.</summary>
    public void Dispose()
    {
        _app.Dispose();
        var errors = _errors.Where(error => !_expectedErrors.Any(error.StartsWith)).ToArray();
        if (errors.Length > 0) throw new InvalidOperationException("The log holds errors:\n" + string.Join('\n', errors));
    }

    private void Await(Task<VerificationResult> task)
    {
        WaitUntil(() => task.IsCompleted, "the server's answer");
        if (task.Result.IsError) throw new InvalidOperationException(task.Result.ErrorMessage);
    }
}
