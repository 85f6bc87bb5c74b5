/*
 * Drives the program from a single thread: whatever takes time is started, and WaitUntil then
 * steps frames until it is done. The constructor logs in, loads the first scene, waits for the
 * data and moves to the settings page, and only then sets up levels and cameras. Render and
 * TakePictures build on that state, and each opens its level anew through the program's own
 * services.
 */
using System.Diagnostics;
using Common.Backend;
using Common.ModelsMapping;
using Engine.Documents;
using Engine.Windowing;
using Kavomi;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Navigation.Args;
using Navigation.Core;
using Ravura.Authorization;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem.Configurations;

namespace FilmRenderer;

/// <summary>
/// The real program without a display, on a page that shows and plays nothing, where levels can be rendered one after the other.
/// </summary>
internal sealed class FilmStudio : IDisposable
{
    /// <summary>Has the premium pass, without which some templates stay closed.</summary>
    private static readonly UsernameAndPasswordCredentials SAMPLE_USER = new() { Username = "robin", Password = "sunny-side-up" };
    /// <summary>
    /// Holds for each wait by itself, in real time, even while the world's clock runs on fixed
    /// steps.
    /// </summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromMinutes(20);

    /// <summary>Previews show the beginning of the first event.</summary>
    private const int PREVIEW_MILLISECONDS = 3000;

    private const double SECONDS_BETWEEN_PICTURES = 0.33;

    /// <summary>
    /// Serves as the world's data folder, so that nothing is written among a user's own data.
    /// Dispose deletes it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("films-").FullName;
    private readonly AppHost _host;

    public FilmStudio()
    {
        Environment.SetEnvironmentVariable("KAVOMI_SampleUsers__Active", "false");
        var options = StartOptions.Parse(["--offscreen", "--size", "90x160"])!;
        _host = new AppHost(options, new WorldSettings(WorldSettings.FindContent(), _folder, new RealTimeSource()));
        DocumentClasses.Register(typeof(IRavura).Assembly);
        LogIn();
        _host.LoadFirstScene();
        // As long as there is no PageManager the pattern does not match, and the wait goes on.
        // From here on Get can be used.
        WaitUntil(() => Pages is { IsChangingPage: false } pages && pages.IsCurrentPage(PageId.Feed), "the feed");
        WaitUntil(() => Get<IDataFetcher>() is { IsCriticalDataLoaded: true, IsFetched: true, IsStartPackFetched: true }, "all data");
        Pages!.MoveNext(new AppSettingsPageArgs());
        WaitUntil(() => Pages is { IsChangingPage: false } pages && pages.IsCurrentPage(PageId.AppSettings), "the quiet page");

        var pack = Get<IMetadataProvider>().MetadataStartPack!;
        // At least one camera template must exist, since the first one is also passed by its id.
        var moves = pack.CameraCategories.SelectMany(category => category.CameraAnimationTemplates).ToArray();
        Levels.Initialize(pack);
        Get<ICameraTemplatesManager>().SetupCameraAnimationTemplates(moves, moves[0].Id);
        Get<ICameraSystem>().Initialize();
    }

    private PageManager? Pages => _host.App.World.Scenes.FindComponent<PageManager>();

    private ILevelManager Levels => Get<ILevelManager>();

    /// <summary>Renders as publishing does, and answers the file.</summary>
    public string Render(long level, FilmKind kind)
    {
        // The level must be current before it is shortened, as Shorten changes the very object
        // that the level manager hands out.
        Levels.CurrentLevel = Open(level);
        if (kind == FilmKind.Preview) Shorten(Levels.GetRequiredLevel());
        var rendering = Get<IPublishVideoController>();
        var state = rendering.CurrentVideoRenderingState;
        Get<IPublishVideoPopupManager>().ShowVideoRenderingPopup(state, isTaskVideo: false, PublishingType.Post, rendering.Cancel);
        rendering.RenderVideo(saveToGallery: false, isLandscapeMode: false, isUltraHD: false, onCompleted: null);
        // Cancelling ends the wait too; a missing path then becomes an exception.
        WaitUntil(() => state.IsFinished || state.IsCanceled, $"the film of level {level}");
        Get<IPublishVideoPopupManager>().HideLoadingOverlay();
        return rendering.PortraitVideoFilePath ?? throw new InvalidOperationException($"The rendering of level {level} broke off.");
    }

    /// <summary>Plays a level in long steps, and keeps small pictures of it.</summary>
    public void TakePictures(long level, string folder)
    {
        var screen = new RenderTexture(270, 480);
        var source = _host.App.World.Clock.Source;
        // The former source is put back after the last picture, so that later renderings go by the
        // usual time again.
        _host.App.World.Clock.Source = new FixedTimeSource(SECONDS_BETWEEN_PICTURES);
        var (isOver, count) = (false, 0);
        Levels.CurrentLevel = Open(level);
        var control = Get<ILevelPlayControl>();
        // Listens before the preview starts, so that no early tick is missed, and stops before the
        // screen that Take reads is destroyed.
        control.Tick += Take;
        Get<IPreviewManager>().PlayLevelPreview(
            Levels.GetRequiredLevel(), 0, MemoryConsumingMode.UseFullMemory, PreviewCleanMode.ReleaseAll, screen, null, () => isOver = true);
        WaitUntil(() => isOver, $"the pictures of level {level}");
        control.Tick -= Take;
        _host.App.World.Clock.Source = source;
        screen.Destroy();

        // Level 7 gives 7-00.png, 7-01.png and so on; after 99 the number grows to three digits.
        // The folder must exist.
        void Take(float seconds) => File.WriteAllBytes(Path.Combine(folder, $"{level}-{count++:00}.png"), screen.EncodePng());
    }

    public void Dispose()
    {
        // The host ends first, as its world keeps its data in the folder.
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Resolves from the container of the scene that holds the PageManager, and so fails before
    /// that scene is loaded. LogIn runs earlier and therefore asks BackendLauncher.
    /// </summary>
    private T Get<T>() where T : class => Pages!.SceneObject.Scene.Container!.Resolve<T>();

    private void LogIn()
    {
        // Runs on the thread pool, so that its continuations do not depend on this thread, which
        // steps frames meanwhile.
        var login = Task.Run(async () =>
        {
            var backend = await BackendLauncher.Current.OpenAsync();
            return await backend.LogInAsync(SAMPLE_USER, savePassword: true);
        });
        // A failed task counts as completed too; reading its result below then throws.
        WaitUntil(() => login.IsCompleted, "the login");
        if (!login.Result.IsSuccess) throw new InvalidOperationException($"The sample user cannot log in: {login.Result.ErrorMessage}");
    }

    private Level Open(long id)
    {
        var answer = Get<IRavura>().GetLevel(id);
        // Stepping frames instead of blocking lets continuations that are posted to the main
        // thread run.
        WaitUntil(() => answer.IsCompleted, $"level {id}");
        return answer.Result.Model is { } level
            ? Get<IMapper>().Map(level)
            : throw new IOException($"Level {id}: {answer.Result.ErrorMessage}");
    }

    /// <summary>
    /// Keeps only the event with the lowest sequence number and caps its length: 5000 becomes 3000,
    /// 2000 stays. The level needs at least one event.
    /// </summary>
    private static void Shorten(Level level)
    {
        level.Event = [level.Event.MinBy(ev => ev.LevelSequence)!];
        level.Event.First().Length = Math.Min(level.Event.First().Length, PREVIEW_MILLISECONDS);
    }

    /// <summary>
    /// Checks before the first step, so what is already done costs no frame. The time limit is
    /// looked at only between frames.
    /// </summary>
    private void WaitUntil(Func<bool> isDone, string what)
    {
        var waited = Stopwatch.StartNew();
        while (!isDone())
        {
            if (waited.Elapsed > PATIENCE) throw new TimeoutException($"Waited in vain for {what}.");
            _host.App.Step();
        }
    }
}
