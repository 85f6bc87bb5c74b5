using Common.ApplicationCore;
using Common.Backend;
using Engine.Documents;
using Modules.AssetsStoraging.Core;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Implementation.Onboarding;
using Ravura.Authorization;
using System.Collections;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;

namespace AppStart;

/// <summary>
/// Greets the user while it opens the backend, tries the stored login and loads the main scene, which then takes over.
/// </summary>
public sealed class AppEntryPoint : Component
{
    private const string ENTRY_SCENE = "app/scenes/entry";
    private const string LOADING_PAGE = "app/scenes/start";
    private const string FEED = "app/scenes/feed";
    private const float SIMULATED_LOADING_SECONDS = 1.5f;
    private const float VIDEO_FADE_SECONDS = 0.5f;
    private const double LOGIN_PATIENCE_SECONDS = 5;

    private static readonly TimeSpan LOGIN_PAUSE = TimeSpan.FromSeconds(1);

    [Expected] private string _startupScene = "";
    [Expected] private AnimationSequencer _animation = null!;
    [Expected] private SceneObject _failureNotice = null!;
    [Expected] private Label _failureReason = null!;
    [Expected] private Button _retryButton = null!;
    [Expected] private LoadingProgressView _loadingProgressViewTemplate = null!;

    private AppEntryContext _context = null!;
    private Routine? _entering;
    private LoadingProgressView? _loadingProgressView;
    private SceneLoad? _main;
    private string? _failure;

    /// <summary>Begins again from the greeting, as after a start of the program.</summary>
    public static void Restart()
    {
        var former = AppEntryContext.Current;
        former.Close();
        former.OnLoadingDone?.Invoke();
        former.VideoPlayerCanvas?.SceneObject.Destroy();
        World.Current.Set(new AppEntryContext());
        foreach (var scene in World.Current.Scenes.All.Reverse().ToArray()) World.Current.Scenes.Unload(scene);
        World.Current.Scenes.Load(ENTRY_SCENE);
    }

    /// <summary>Called by the greeting once nothing of it moves any more: the building of the scene would be seen as a halt.</summary>
    public void LoadMainScene()
    {
        _main = World.Current.Scenes.LoadInBackground(_startupScene);
        _main.AllowActivation = false;
    }

    protected override void OnStarted()
    {
        _context = AppEntryContext.Current;
        World.Current.Get<DocumentStore>().Prepare(_startupScene, LOADING_PAGE, FEED);
        _entering = World.Current.Routines.Start(Enter());
    }

    /// <summary>Who has begun anew meanwhile wants nothing more of this start.</summary>
    protected override void OnDestroyed()
    {
        _entering?.Stop();
        if (_main is { IsOver: false } main) World.Current.Scenes.Unload(main.Scene);
    }

    private IEnumerator Enter()
    {
        _context.OnLoadingStarted = OnLoadingStarted;
        yield return null;

        var attempt = OpenBackendAndLogIn();
        _animation.PlayForwards();
        yield return _animation.PlayingSequence;

        yield return Wait.While(() => !attempt.IsCompleted);

        var main = _main!;
        if (_failure is not null)
        {
            World.Current.Scenes.Unload(main.Scene);
            ShowFailure(_failure);
            yield break;
        }

        if (_context.State == EntryState.NotLoggedIn) ShowVideo();
        if (_context.State == EntryState.LoggedIn) ShowLoadingProgressView();
        var entry = SceneObject.Scene;
        main.AllowActivation = true;
        yield return main;

        if (main.Completion.IsFaulted)
        {
            DestroyEntryViews();
            ShowFailure(main.Completion.Exception!.InnerException!.Message);
            yield break;
        }

        World.Current.Scenes.Unload(entry);
    }

    /// <summary>Writes down how far it has come, which counts also when an error ends it.</summary>
    private async Task OpenBackendAndLogIn()
    {
        _context.State = EntryState.NoInternetConnection;
        try
        {
            var ravura = await Task.Run(BackendLauncher.Current.OpenAsync);
            _context.UseBackend(ravura);
            ravura.LoginRefused += Restart; // as a start would find it: nothing of the user is left but what he has not finished
            _ = _context.LocalizationSetup.FetchLocalization(autoApply: false);
            await CheckVersion(ravura);
            if (_context.State == EntryState.NotLoggedIn) await LogIn(ravura);
        }
        catch (Exception exception) when (_context.Ravura is null)
        {
            _failure = exception.Message;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }

        if (_context.State == EntryState.NotLoggedIn && !IsDestroyed) PrepareVideo();
    }

    private async Task CheckVersion(IRavura ravura)
    {
        var compatibility = await ravura.GetEnvironmentCompatibilityData(ravura.LastLoggedEnvironment ?? QMEnvironment.Production);
        if (compatibility.IsSuccess)
            _context.State = compatibility.IsCompatibleWithRavura ? EntryState.NotLoggedIn : EntryState.OutdatedApp;
    }

    /// <summary>Whoever has not finished signing up goes on with that.</summary>
    private async Task LogIn(IRavura ravura)
    {
        var login = await TryStoredLogin(ravura);
        _context.IsLoginRefused = login.IsRefused;
        if (MayWorkLater(ravura, login))
        {
            Log.Warning("The stored login could not be renewed: " + login.ErrorMessage);
            (_context.State, _context.IsLoginStuck) = (EntryState.NoInternetConnection, true);
            return;
        }

        var hasSignedUp = !new OnboardingProgress(ravura, new TempFileManager()).Exists;
        if (!login.IsSuccess || !hasSignedUp || IsDestroyed) return;

        _context.CriticalDataFetcher.Fetch();
        _context.UserProfileFetcher.Fetch();
        SpawnLoadingProgressView();
        _context.State = EntryState.LoggedIn;
    }

    /// <summary>The server has just told its version, so one lost answer doesn't mean that the user is offline.</summary>
    private static async Task<LoginResult> TryStoredLogin(IRavura ravura)
    {
        var latest = Time.UnscaledNow + LOGIN_PATIENCE_SECONDS;
        var login = await ravura.LoginToLastSavedUserAsync();
        while (MayWorkLater(ravura, login) && Time.UnscaledNow < latest)
        {
            await Task.Delay(LOGIN_PAUSE);
            login = await ravura.LoginToLastSavedUserAsync();
        }

        return login;
    }

    private static bool MayWorkLater(IRavura ravura, LoginResult login) =>
        login.IsError && !login.IsRefused && ravura.RememberLastUser;

    /// <summary>Without backend and services there are no pages; nearly always the data folder is full, locked or damaged.</summary>
    private void ShowFailure(string reason)
    {
        Log.Warning($"The program could not start: {reason}");
        _failureReason.Text = $"{World.Current.Settings.DataFolder}\n{reason}";
        _retryButton.OnClick += Restart;
        _failureNotice.SetActive(true);
    }

    /// <summary>Its template holds a large picture, which nobody who is signed in needs to wait for.</summary>
    private void PrepareVideo()
    {
        var canvas = World.Current.Get<DocumentStore>().GetTemplate(nameof(VideoPlayerCanvas)).Copy().GetComponent<VideoPlayerCanvas>()!;
        canvas.Prepare();
        canvas.SetTransparency(0f);
        _context.VideoPlayerCanvas = canvas;
    }

    private void ShowVideo()
    {
        var canvas = _context.VideoPlayerCanvas!;
        canvas.Play();
        canvas.Pause();
        if (canvas.IsVideoReady)
        {
            canvas.SetTransparency(0.5f);
            canvas.SetTransparency(1f, VIDEO_FADE_SECONDS);
            canvas.ShowLoadingIndicator();
        }
        else canvas.VideoReady += () => canvas.SetTransparency(1f);
    }

    private void OnLoadingStarted()
    {
        if (_loadingProgressView == null) SpawnLoadingProgressView();
        if (!_loadingProgressView!.IsActiveAndEnabled) ShowLoadingProgressView();
    }

    private void SpawnLoadingProgressView()
    {
        _loadingProgressView = _loadingProgressViewTemplate.SceneObject.Copy().GetComponent<LoadingProgressView>()!;
        _loadingProgressView.SceneObject.SetActive(false);
    }

    private void ShowLoadingProgressView()
    {
        _loadingProgressView!.SceneObject.SetActive(true);
        _loadingProgressView.PlayFakeProgress(SIMULATED_LOADING_SECONDS);
        _context.OnLoadingDone = DestroyEntryViews;
    }

    /// <summary>At once: at the end of the frame they would have been drawn over the next page, which may take a while to build.</summary>
    private void DestroyEntryViews()
    {
        _loadingProgressView?.SceneObject.DestroyNow();
        _loadingProgressView = null;
        _context.VideoPlayerCanvas?.SceneObject.DestroyNow();
        _context.VideoPlayerCanvas = null;
    }
}
