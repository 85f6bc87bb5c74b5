/*
 * Starts the main scene for a test and offers the means to look at it and to act on it. The
 * constructor gives the backend its default answers, lets the test add its own, puts the entry
 * context into the world and loads the scene at the end. After that a test moves the program on by
 * resting or waiting, which step the AppWorld, and acts through a Hand that finds things by their
 * text or type. Services come from the container of the scene that holds the PageManager.
 */
using Common.ApplicationCore;
using Engine.Files;
using Modules.AssetsStoraging.Core;
using Modules.Notifications;
using Navigation.Args;
using Navigation.Core;
using Ravura.Authorization;
using Ravura.ClientServer.Localization;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using System.Globalization;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Tests;

/// <summary>The program's own scenes without a window, over a backend that answers what a test says.</summary>
public sealed class OpenedProgram : IDisposable
{
    private readonly AppWorld _app = new();
    /// <summary>
    /// Built on World.Current as it stands once the AppWorld has been made. Field initialisers run
    /// from top to bottom, so the order of these two matters.
    /// </summary>
    private readonly Hand _hand = new(World.Current);

    public OpenedProgram(Action<StandIn<IRavura>> prepare) : this(EntryState.NotLoggedIn, prepare) { }

    public OpenedProgram(EntryState state = EntryState.NotLoggedIn, Action<StandIn<IRavura>>? prepare = null)
    {
        // Default answers for a start without a user. They are registered before prepare runs, so
        // that a test can give another answer for the same member.
        Backend.OnGet(nameof(IRavura.IsLoggedIn), () => false)
            .OnGet(nameof(IRavura.Environment), () => QMEnvironment.Production)
            .OnGet(nameof(IRavura.Profile), () => null)
            .On(nameof(IRavura.GetCountryInfoAsync), _ => Task.FromResult(Result<Ravura.Models.ClientServer.CountryInfo>.Error("")))
            .On(nameof(IRavura.GetLocalizationData), _ => Task.FromResult(LocalizationDataResult.Cancelled()))
            .On(nameof(IRavura.GetImageAsync), _ => Task.FromResult(Result<Texture>.Error("")))
            .On(nameof(IRavura.GetEnvironmentCompatibilityData),
            _ => Task.FromResult(new EnvironmentCompatibilityResult(QMEnvironment.Production, true, null)));
        prepare?.Invoke(Backend);
        var backend = Backend.Object;
        World.Current.Set(new AppEntryContext
        {
            Ravura = backend,
            UserProfileFetcher = new UserProfileFetcher(backend),
            CriticalDataFetcher = new CriticalDataFetcher(backend),
            LocalizationSetup = new LocalizationSetup(backend),
            State = state,
        });
        // The permission handler finds the present time under its key when the scene starts. The
        // invariant culture keeps the text the same whatever the language of the machine.
        Preferences.Current.Set(NotificationsPermissionHandler.PREF_KEY, DateTime.UtcNow.ToString(CultureInfo.InvariantCulture));
        World.Current.Scenes.Load("app/scenes/main");
    }

    public StandIn<IRavura> Backend { get; } = StandIn<IRavura>.Create();

    /// <summary>
    /// Searched for at each access, so it needs the main scene to be loaded.
    /// </summary>
    public PageManager Pages => World.Current.Scenes.FindComponent<PageManager>()!;

    /// <summary>A service of the main scene.</summary>
    public T Get<T>() where T : class => Pages.SceneObject.Scene.Container!.Resolve<T>();

    public bool Shows(string text) => _hand.Find(text) is not null;

    /// <summary>
    /// Being the current page is not enough: the change of page has to be over as well.
    /// </summary>
    public void WaitForPage(PageId page) => _app.StepUntil(() => !Pages.IsChangingPage && Pages.IsCurrentPage(page));

    /// <summary>Lets the server hand out this catalogue, to a user who owns nothing.</summary>
    public void LoadCatalogue(MetadataStartPack catalogue)
    {
        // These answers have to be in place before LoadCriticalData asks for them. The user's own
        // assets and the wardrobe categories are empty successes, so loading can finish with
        // nothing but the catalogue.
        Backend.On(nameof(IRavura.GetMetadataStartPackAsync), _ => Task.FromResult(StartPackResult<MetadataStartPack>.Success(catalogue)))
            .On(nameof(IRavura.GetUserStartupAssetsDataAsync),
                _ => Task.FromResult(StartPackResult<DefaultUserAssets>.Success(new DefaultUserAssets())))
            .On(nameof(IRavura.GetWardrobeCategoriesPerGender), _ => Task.FromResult(ArrayResult<WardrobeCategoriesForGender>.Success([])));
        WaitForPage(PageId.OnBoardingPage);
        var data = Get<IDataFetcher>();
        data.LoadCriticalData();
        WaitUntil(() => data.IsCriticalDataLoaded);
    }

    /// <summary>Leads to a page and lets it settle.</summary>
    public void Open(PageArgs args)
    {
        // Right after the start there is no page to leave yet, so the first call waits for the
        // onboarding page. Later calls go on from the page that is open.
        if (Pages.CurrentPage == null) WaitForPage(PageId.OnBoardingPage);
        Pages.MoveNext(args);
        WaitForPage(args.TargetPage);
        Rest(0.5f);
    }

    public void WaitForText(string text) => _app.StepUntil(() => Shows(text));

    public void WaitUntil(Func<bool> isDone) => _app.StepUntil(isDone);

    /// <summary>
    /// Turns seconds into steps at 30 a second and rounds up, so that a short rest still makes a
    /// step: 0.5 gives 15 steps, 0.01 gives 1.
    /// </summary>
    public void Rest(float seconds) => _app.Step((int)MathF.Ceiling(seconds * 30));

    public void Tap(string text, int times = 1) => _hand.Tap(text, times);

    public void Tap<T>() where T : Component => _hand.Tap<T>();

    public void GoBack() => _hand.GoBack();

    /// <summary>Begins to type in the first field of a popup or page.</summary>
    public void Select<T>() where T : Component => World.Current.Scenes.FindComponent<T>()!.GetComponentInChildren<InputField>()!.Select();

    /// <summary>Types into the field that is in use, and presses Enter.</summary>
    public void Enter(string text)
    {
        // Type rests for 0.1 seconds itself, so the field has had three steps to take the text
        // before Enter comes.
        Type(text);
        _hand.PressEnter();
        Rest(0.1f);
    }

    public void Type(string text)
    {
        _hand.Type(text);
        Rest(0.1f);
    }

    public void Erase(int letters)
    {
        _hand.Erase(letters);
        Rest(0.1f);
    }

    public void Dispose() => _app.Dispose();
}
