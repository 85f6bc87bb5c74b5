using Common;
using Common.Backend;
using Engine.Documents;
using Engine.Files;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Results;
using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>
/// One way through the real program with its real server, in a data folder of its own. The class SignUpWalk is the walk "sign-up".
/// </summary>
internal abstract partial class Walk
{
    public const string SAMPLE_PASSWORD = "sunny-side-up";

    private const int MOST_ATTEMPTS_TO_DELETE = 25;

    /// <summary>Has any walk run over a line that loses this share of the answers, such as "0.1".</summary>
    public const string LOST_ANSWERS = "LOST_ANSWERS";

    private static readonly Type[] ALL = [.. typeof(Walk).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Walk)))];

    public static string[] Names => [.. ALL.Select(NameOf).Order()];

    /// <summary>Lasts from start to start of the program. Files in its folder "Gallery" are the user's own pictures and films.</summary>
    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("kavomi-walk-").FullName;

    /// <summary>What the program reads its scenes and settings from.</summary>
    protected string Content { get; set; } = WorldSettings.FindContent();

    public static Walk Named(string name) => (Walk)Activator.CreateInstance(ALL.Single(type => NameOf(type) == name))!;

    /// <summary>Those of another language don't take the place of the English ones.</summary>
    public static string PicturesOf(string name) =>
        Path.Combine("artifacts", "walk", Translation.Choice is { } language ? $"{name}-{language}" : name);

    /// <summary>Whether it looks for faults, for as long as that takes.</summary>
    public static bool IsSearch(string name) => name.StartsWith("faults-", StringComparison.Ordinal);

    public static void Expect(bool isTrue, string what)
    {
        if (!isTrue) throw new InvalidOperationException($"Expected {what}.");
    }

    public bool TryRun()
    {
        try
        {
            Run();
            return true;
        }
        catch (Exception exception)
        {
            Console.Error.WriteLine(exception);
            return false;
        }
        finally
        {
            DeleteData();
        }
    }

    /// <summary>Holds from the server's next start on, for example "SampleUsers:Active".</summary>
    protected static void SetServerSetting(string name, string value) =>
        Environment.SetEnvironmentVariable("KAVOMI_" + name.Replace(":", "__"), value);

    protected abstract void Run();

    /// <summary>Starts the program, uses it and ends it. Fails when its log holds an error that was not expected.</summary>
    protected void Visit(Action<User> visit, params string[] commandLine)
    {
        using var user = new User(Content, DataFolder, PicturesOf(NameOf(GetType())), commandLine);
        if (Environment.GetEnvironmentVariable(LOST_ANSWERS) is not null) user.ExpectErrors("An error occurred while sending the request");
        try
        {
            visit(user);
        }
        catch
        {
            user.TakeLastPicture();
            throw;
        }

        user.Leave();
    }

    /// <summary>A visit that begins in the feed, by the stored login of a sample account: "sunny" or "robin".</summary>
    protected void VisitAs(string name, Action<User> visit, params string[] commandLine)
    {
        StoreLogin(name);
        Visit(user =>
        {
            user.WaitForPage(PageId.Feed);
            user.WaitForData();
            visit(user);
        }, commandLine);
    }

    /// <summary>A second device on the same server, with which "sunny" or "robin" does something meanwhile.</summary>
    public static IRavura OpenOtherDevice(User user, string name)
    {
        var device = user.Await(BackendLauncher.Current.OpenAsync());
        var credentials = new UsernameAndPasswordCredentials { Username = name, Password = SAMPLE_PASSWORD };
        var login = user.Await(Persistently.Ask(() => device.LogInAsync(credentials, savePassword: false)));
        Expect(login.IsSuccess, $"that {name} can log in elsewhere: {login.ErrorMessage}");
        return device;
    }

    protected void StoreLogin(string name)
    {
        DocumentClasses.Register(typeof(IRavura).Assembly);
        using var world = new World(new WorldSettings(Content, DataFolder, new RealTimeSource()));
        var login = Task.Run(async () =>
        {
            var backend = await BackendLauncher.Current.OpenAsync();
            var credentials = new UsernameAndPasswordCredentials { Username = name, Password = SAMPLE_PASSWORD };
            var answer = await Persistently.Ask(() => backend.LogInAsync(credentials, savePassword: true));
            if (answer.IsSuccess && name == "sunny") await Guise.PutOnAsync(backend);
            return (Answer: answer, User: backend.Profile?.GroupId);
        });
        while (!login.Wait(millisecondsTimeout: 10)) world.Step();

        // The news that comes with the first visit of the create page would cover what the walk wants to tap there.
        Preferences.Current.Set($"{Constants.Features.VIDEO_TO_FEED_UNLOCKED_POPUP_DISPLAYED}.{login.Result.User}", 1);
        Expect(login.Result.Answer.IsSuccess, $"that {name} can log in: {login.Result.Answer.ErrorMessage}");
    }

    /// <summary>A download that was under way when the program ended can still write a file while its folder is being deleted.</summary>
    protected void DeleteData()
    {
        for (var attempt = 1; Directory.Exists(DataFolder); attempt++)
        {
            try
            {
                Directory.Delete(DataFolder, recursive: true);
            }
            catch (IOException) when (attempt < MOST_ATTEMPTS_TO_DELETE)
            {
                Thread.Sleep(millisecondsTimeout: 200);
            }
        }
    }

    private static string NameOf(Type walk) => WordStart().Replace(walk.Name[..^nameof(Walk).Length], "-").ToLowerInvariant();

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordStart();
}
