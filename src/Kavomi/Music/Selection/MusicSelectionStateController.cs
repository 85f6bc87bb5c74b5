/*
 * Keeps track of which category of the music page is open and opens or closes views as commands
 * arrive. Categories are states of a Stateless machine, with their views shown on entry and put
 * away on exit. Playlists, genres and sound settings are internal transitions: their views open
 * and close while the state stays the same. Initialize has to run before any command is fired.
 * Firing is synchronous, but setting up a view may go on after the call has returned.
 */
using Modules.UserScenarios.Common;
using Stateless;
using UIManaging.Common;
using static UIManaging.Pages.MusicSelection.MusicNavigationCommand;

namespace UIManaging.Pages.MusicSelection;

public enum SongMenuState
{
    Moods = 0,
    Upload = 1,
    Music = 2,
    Favorites = 3,
}

public enum MusicNavigationCommand
{
    MoveBack = 1,
    OpenMusic = 2,
    OpenMoods = 3,
    OpenUploads = 4,
    OpenPlaylist = 5,
    ClosePlaylist = 6,
    OpenPlaylists = 7,
    ClosePlaylists = 8,
    OpenGenres = 9,
    CloseGenres = 10,
    OpenSoundsSettings = 11,
    CloseSoundSettings = 12,
    OpenFavorites = 13,
}

/// <summary>Moves between the categories of the music page and the views above them. Its state outlives a closing.</summary>
public sealed class MusicSelectionStateController : Component
{
    [Expected] private MoodsCategoryView _moodsCategoryView = null!;
    [Expected] private UploadsCategoryView _uploadsCategoryView = null!;
    [Expected] private FavoritesCategoryView _favoritesCategoryView = null!;
    [Expected] private FullPlaylistView _fullPlaylistView = null!;
    [Expected] private PlaylistsView _playlistsView = null!;
    [Expected] private GenresView _genresView = null!;
    [Expected] private SoundSettingsView _soundSettingsView = null!;

    private readonly StateMachine<SongMenuState, MusicNavigationCommand> _machine = new(SongMenuState.Music);

    public SongMenuState State => _machine.State;

    public void Initialize()
    {
        // Music is the hub: other categories are reached only from here and lead only back here.
        // Going from Moods to Upload therefore takes MoveBack and then OpenUploads.
        _machine.Configure(SongMenuState.Music)
            .PermitReentry(OpenMusic)
            .Permit(OpenMoods, SongMenuState.Moods)
            .Permit(OpenUploads, SongMenuState.Upload)
            .Permit(OpenFavorites, SongMenuState.Favorites);
        AddCategory(SongMenuState.Moods, _moodsCategoryView, _moodsCategoryView.HideContent);
        AddCategory(SongMenuState.Upload, _uploadsCategoryView, _uploadsCategoryView.HideContent);
        // Close also cleans the view up, whereas moods and uploads are merely hidden when left.
        AddCategory(SongMenuState.Favorites, _favoritesCategoryView, _favoritesCategoryView.Close);

        AddSubView(_fullPlaylistView, OpenPlaylist, ClosePlaylist, SongMenuState.Music, SongMenuState.Moods);
        AddSubView(_playlistsView, OpenPlaylists, ClosePlaylists, SongMenuState.Music, SongMenuState.Moods);
        AddSubView(_genresView, OpenGenres, CloseGenres, SongMenuState.Music, SongMenuState.Moods);
        // Sound settings can be opened from Upload alone; in any other state the command is
        // unknown.
        AddSubView(_soundSettingsView, OpenSoundsSettings, CloseSoundSettings, SongMenuState.Upload);
    }

    /// <summary>Throws when the present category does not know the command.</summary>
    public void Fire(MusicNavigationCommand command) => _machine.Fire(command);

    /// <summary>Does nothing when the present category does not know the command.</summary>
    public void FireAsync(MusicNavigationCommand command)
    {
        if (_machine.CanFire(command)) _machine.Fire(command);
    }

    public void FireAsync<T>(MusicNavigationCommand command, T parameter) where T : MusicViewModel
    {
        // Only these four commands are registered with a model. Any other is refused with an
        // exception, even where the present state would permit it.
        if (command is not (OpenPlaylist or OpenPlaylists or OpenGenres or OpenSoundsSettings))
            throw new ArgumentOutOfRangeException(nameof(command));

        // Stateless lets the parameters of a trigger be registered only once, which AddSubView has
        // done, so this object just carries the command. The model still has to fit the type
        // registered there.
        var trigger = new StateMachine<SongMenuState, MusicNavigationCommand>.TriggerWithParameters<T>(command);
        if (_machine.CanFire(command)) _machine.Fire(trigger, parameter);
    }

    public void ChangeToPreviousState() => FireAsync(MoveBack);

    private static async void OpenSubView<T>(MusicViewBase<T> view, T model) where T : MusicViewModel
    {
        // The view may still be open with another model, so it is hidden and cleaned up before it
        // is set up anew.
        view.Close();
        await view.InitializeAsync(model);
        view.ShowContent();
    }

    private void AddCategory(SongMenuState state, MusicViewBase<MusicViewModel> view, Action onExit) =>
        _machine.Configure(state).Permit(MoveBack, SongMenuState.Music).OnEntry(() => OpenCategory(view)).OnExit(onExit);

    private void AddSubView<T>(
        MusicViewBase<T> view, MusicNavigationCommand open, MusicNavigationCommand close, params SongMenuState[] states)
        where T : MusicViewModel
    {
        // A second registration of the same command throws, so Initialize may run only once for
        // each controller.
        var trigger = _machine.SetTriggerParameters<T>(open);
        foreach (var state in states)
        {
            // Configure adds to what a state already has, so the transitions set up earlier for
            // Music or Moods are kept. An internal transition runs no entry or exit action, and
            // the category below stays as it is.
            _machine.Configure(state)
                .InternalTransition(trigger, (model, _) => OpenSubView(view, model))
                .InternalTransition(close, view.Close);
        }
    }

    private async void OpenCategory(MusicViewBase<MusicViewModel> view)
    {
        // A category that is still set up from an earlier visit is shown again without being
        // filled anew.
        if (!view.IsInitialized) await view.InitializeAsync(new MusicViewModel());

        // A view that could not be set up has no back button to leave its state by.
        if (view.IsInitialized) view.ShowContent();
        else ChangeToPreviousState();
    }
}

/// <summary>Opens the moods, the uploads or the favourites.</summary>
public sealed class OpenMusicCategoryButton : BaseButton
{
    [Optional] private MusicNavigationCommand _command = OpenMoods;

    [Inject] private MusicSelectionStateController _stateController = null!;

    /// <summary>
    /// Categories open only from Music, so in any other state a click on such a button does
    /// nothing.
    /// </summary>
    protected override void OnClickHandler() => _stateController.FireAsync(_command);
}
