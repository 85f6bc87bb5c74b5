using System.Collections.Concurrent;
using System.Diagnostics;
using AppStart;
using Common.Backend;
using Engine;
using Engine.Documents;
using Engine.UI;
using Kavomi;
using Kavomi.Walk;
using Navigation.Args;
using Navigation.Core;
using Ravura;
using Ravura.Authorization;
using UIManaging.Pages.Common.UsersManagement;

namespace LocalServer.Tests;

/// <summary>
/// Starts the whole program, without a window, as a user who is signed in. Whatever happens to one of his files, or to one request, he
/// is in the feed with all that is his, at the latest at the next start.
/// </summary>
[Collection("Program starts")]
public sealed class ProgramStartTests : IAsyncLifetime
{
    private static readonly Dictionary<string, Func<string, IDisposable?>> FAULTS = new()
    {
        ["held"] = file => File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None),
        ["unreadable"] = file =>
        {
            SetMode(file, UnixFileMode.None);
            return null;
        },
        ["damaged"] = file =>
        {
            File.WriteAllText(file, "{ damaged");
            return null;
        },
        ["missing"] = file =>
        {
            File.Delete(file);
            return null;
        },
    };

    private static readonly PageId[] ENDS = [PageId.Feed, PageId.OnBoardingPage, PageId.NoConnectionPage];

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("program-start");
    private TestServer _server = null!;
    private string _content = "";

    public static TheoryData<string> Faults => [.. FAULTS.Keys];

    private string Data => Path.Combine(_folder.FullName, "data");

    public async Task InitializeAsync()
    {
        DocumentClasses.Register(typeof(LocalUserDataHolder).Assembly);
        DocumentClasses.Register(typeof(IServiceBinder).Assembly);
        DocumentClasses.Register(typeof(IRavura).Assembly);
        _server = await TestServer.StartAsync();
        _content = ContentCopy.NameServer(_server.Root, Path.Combine(_folder.FullName, "content"));
        LogIn();
        Assert.Equal(PageId.Feed, Start());
    }

    public async Task DisposeAsync()
    {
        await _server.DisposeAsync();
        _folder.Delete(recursive: true);
    }

    [Theory]
    [MemberData(nameof(Faults))]
    public void One_file_costs_nobody_anything(string fault)
    {
        foreach (var file in Directory.GetFiles(Data, "*", SearchOption.AllDirectories).DistinctBy(KindOf).Where(File.Exists))
        {
            using (FAULTS[fault](file)) Start();
            if (File.Exists(file)) SetMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);

            Assert.True(Start() == PageId.Feed, $"{fault}: {Path.GetRelativePath(Data, file)}");
        }
    }

    [Fact]
    public void One_refused_request_costs_nobody_anything()
    {
        var refused = new ConcurrentDictionary<string, bool>();
        var line = new PoorLine(new Uri(_server.Root).Port)
        {
            Decide = request => refused.TryAdd(request.Split('?')[0], true) ? Fate.Refused : Fate.Answered,
        };

        int before;
        do
        {
            before = refused.Count;
            Start();
        }
        while (refused.Count > before);
        line.Decide = null;

        Assert.Equal(PageId.Feed, Start());
    }

    /// <summary>Files of a cache differ only in the numbers of their records.</summary>
    private static string KindOf(string file) => string.Concat(file.Where(letter => !char.IsDigit(letter)));

    private static void SetMode(string file, UnixFileMode mode)
    {
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(file, mode);
    }

    private void LogIn()
    {
        using var world = Open();
        var login = Task.Run(async () =>
        {
            var ravura = await BackendLauncher.Current.OpenAsync();
            return await ravura.LogInAsync(
                new UsernameAndPasswordCredentials { Username = _server.Settings.SampleUser.Name, Password = _server.Settings.SampleUser.Password }, true);
        });
        while (!login.Wait(millisecondsTimeout: 5)) world.Step();
        Assert.True(login.Result.IsSuccess, login.Result.ErrorMessage);
    }

    private Engine.World Open()
    {
        var world = new Engine.World(new WorldSettings(_content, Data, new FixedTimeSource(1.0 / 30)));
        world.Set(new BackendLauncher());
        return world;
    }

    /// <summary>The button that comes up when a start takes long says nothing yet.</summary>
    private static bool SaysThatItFailed(Button button) => button.IsActiveAndEnabled && button.GetComponentInParent<SlowStartNotice>() is null;

    /// <summary>Answers with the page on which the start ends; null when the program says that it can't start now.</summary>
    private PageId? Start()
    {
        using var world = Open();
        var waited = Stopwatch.StartNew();
        world.Scenes.Load("app/scenes/entry");
        while (true)
        {
            world.Step();
            Thread.Sleep(1);
            if (world.Scenes.FindComponent<PageManager>() is { IsChangingPage: false, CurrentPage: { } page } && ENDS.Contains(page.Id)) return page.Id;
            if (world.Scenes.FindComponent<AppEntryPoint>()?.GetComponentsInChildren<Button>().Any(SaysThatItFailed) == true) return null;
            Assert.True(waited.Elapsed.TotalMinutes < 2, "the start does not end");
        }
    }
}
