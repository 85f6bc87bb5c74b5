using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Plays the music of the event while the user sets the stage and dresses up. Recording and the music page stay quiet.</summary>
public sealed class BackgroundMusicPlayer(
    MusicPlayerController musicPlayerController,
    MusicSelectionPageModel musicSelectionPageModel,
    LevelEditorPageModel levelEditorPageModel,
    ILevelEditor levelManager) : IStartable, IDisposable
{
    private bool _isPlaying;

    /// <summary>The step that was on the screen last is one before recording.</summary>
    private bool _wasPreparing;

    private bool IsSelectorOpen => levelEditorPageModel.EditorState
        is LevelEditorState.AssetSelection or LevelEditorState.PurchasableAssetSelection;

    private bool IsPreparing => levelEditorPageModel.EditorState is LevelEditorState.TemplateSetup or LevelEditorState.Dressing;

    public void Initialize()
    {
        levelEditorPageModel.StateChanged += OnStateChanged;
        levelEditorPageModel.StartOverRequested += OnStartOverRequested;
        musicSelectionPageModel.PageClosed += Refresh;
        levelManager.SongChanged += OnSongChanged;
        levelManager.AssetUpdateFailed += OnAssetUpdateFailed;
        levelManager.TemplateApplyingCompleted += OnSongChanged;
    }

    public void Dispose()
    {
        levelManager.TemplateApplyingCompleted -= OnSongChanged;
        levelManager.AssetUpdateFailed -= OnAssetUpdateFailed;
        levelManager.SongChanged -= OnSongChanged;
        musicSelectionPageModel.PageClosed -= Refresh;
        levelEditorPageModel.StartOverRequested -= OnStartOverRequested;
        levelEditorPageModel.StateChanged -= OnStateChanged;
        Stop();
    }

    private void OnStateChanged(LevelEditorState state)
    {
        // Not the model's state: the first step opens a selector while its own state is still being told.
        if (state is LevelEditorState.TemplateSetup or LevelEditorState.Dressing) _wasPreparing = true;
        else if (state == LevelEditorState.Default) _wasPreparing = false;
        Refresh();
    }

    /// <summary>The first song comes into the event only after the music page has closed.</summary>
    private void OnSongChanged()
    {
        Stop();
        Refresh();
    }

    private void OnAssetUpdateFailed(DbModelType type) => Refresh();

    private void OnStartOverRequested()
    {
        Stop();
        musicPlayerController.ClearCache();
    }

    /// <summary>
    /// A selector goes on as the step from which it was opened, also when a cart has lain over it. The former song stays quiet while
    /// another is on its way.
    /// </summary>
    private void Refresh()
    {
        var isWanted = IsPreparing || IsSelectorOpen && _wasPreparing;
        if (isWanted && !musicSelectionPageModel.IsOpened && !levelManager.IsChangingSong) Play();
        else Stop();
    }

    private void Play()
    {
        if (_isPlaying || levelManager.TargetEvent is not { } ev || ev.GetMusic() is not { } music) return;

        _isPlaying = true;
        musicPlayerController.PrepareMusicForPlaying(music);
        musicPlayerController.PlayMusic(music, ev.GetMusicController()!.ActivationCue.ToSeconds(), loop: true);
    }

    private void Stop()
    {
        if (!_isPlaying) return;

        _isPlaying = false;
        musicPlayerController.Stop();
    }
}
