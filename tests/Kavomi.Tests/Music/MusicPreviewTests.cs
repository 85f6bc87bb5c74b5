/*
 * Checks which song is heard when downloads and changes of song overlap. Two tests build a
 * MusicPlayerController from the services of an OpenedProgram and let GetAssetAsync return tasks
 * that stay open, so that the test decides when an answer comes, if it comes at all. The last test
 * needs no player and works on the SongSelectionController that the main scene provides.
 */
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.MusicSelection;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Music;

public class MusicPreviewTests
{
    private const float CUE = 1;

    [Fact]
    public void A_song_that_comes_late_does_not_drown_the_one_that_was_tapped_after_it()
    {
        // Open downloads by asset id. An entry comes into being when the backend is asked, so
        // Finish works for an id after Tap has led to a request for it.
        var downloads = new Dictionary<long, TaskCompletionSource<GetAssetResult>>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetAssetAsync), args =>
            (downloads[((IFilesAttachedEntity)args[0]!).Id] = new TaskCompletionSource<GetAssetResult>()).Task));
        using var player = CreatePlayer(program);
        var source = program.Get<AudioSourceManager>().SongPreviewAudioSource;

        Tap(1);
        Tap(2);
        // The answers come in the reverse order of the taps: song 2 first, then song 1. Each rest
        // of 0.1 seconds gives the program three steps to take up the answer before the clip is
        // looked at.
        var wanted = Finish(2);
        program.Rest(0.1f);
        Finish(1);
        program.Rest(0.1f);

        Assert.Same(wanted, source.Clip);

        void Tap(long id)
        {
            var song = new SongInfo { Id = id };
            player.PrepareMusicForPlaying(song);
            player.PlayMusic(song, CUE);
        }

        AudioClip Finish(long id)
        {
            var clip = new AudioClip($"{id}", 44_100 * 3, 1, 44_100);
            downloads[id].SetResult(new GetAssetResult(clip, null, null, null));
            return clip;
        }
    }

    [Fact]
    public void The_former_song_stays_quiet_while_the_chosen_one_loads()
    {
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetAssetAsync), _ =>
            new TaskCompletionSource<GetAssetResult>().Task));
        using var player = CreatePlayer(program);
        var (former, chosen, isChanging, changed) = (new SongInfo { Id = 1 }, new SongInfo { Id = 2 }, false, (Action?)null);
        var music = new MusicController { Song = former };
        var levels = StandIn<ILevelManager>.Create()
            .OnGet(nameof(ILevelEditor.TargetEvent), () => new Event { MusicController = [music] })
            .OnGet(nameof(ILevelEditor.IsChangingSong), () => isChanging)
            .OnAdd(nameof(ILevelEditor.SongChanged), args => changed = (Action?)args[0])
            .OnAdd(nameof(ILevelEditor.AssetUpdateFailed), _ => null)
            .OnAdd(nameof(ILevelEditor.TemplateApplyingCompleted), _ => null);
        var editor = new LevelEditorPageModel(
            levels.Object, StandIn<IOutfitFeatureControl>.Create().Object, StandIn<ITemplateProvider>.Create().Object);
        var page = new MusicSelectionPageModel();
        new BackgroundMusicPlayer(player, page, editor, levels.Object).Initialize();
        editor.ChangeState(LevelEditorState.TemplateSetup);
        Assert.Same(former, player.PlayedMusic);

        player.Stop();
        page.OnPageOpened();
        editor.ChangeState(LevelEditorState.TemplateSetup);
        // The page closes while the level is still changing its song. Playing at this moment would
        // bring back the former song, as music still holds it.
        isChanging = true;
        page.OnPageClosed();
        Assert.Null(player.PlayedMusic);

        (music.Song, isChanging) = (chosen, false);
        // The new song is set and the flag cleared before the handler is called by hand, so that
        // whoever listens finds the level in its finished state.
        changed!();
        Assert.Same(chosen, player.PlayedMusic);
    }

    [Fact]
    public void What_was_mixed_for_one_song_does_not_hold_for_the_next()
    {
        using var program = new OpenedProgram();
        var songs = program.Get<SongSelectionController>();
        songs.SelectedSong = new SongInfo { Id = 1 };
        songs.Mix = new SoundMix(Voice: 1, Music: 0);
        // Another object with the same id counts as the same song, so the mix has to outlast this
        // assignment.
        songs.SelectedSong = new SongInfo { Id = 1 };
        Assert.NotNull(songs.Mix);

        songs.SelectedSong = new SongInfo { Id = 2 };

        Assert.Null(songs.Mix);
    }

    private static MusicPlayerController CreatePlayer(OpenedProgram program) => new(
        program.Get<SongPlayer>(), program.Get<SongSelectionController>(), program.Get<MusicDownloadHelper>(),
        program.Get<SnackBarHelper>(), program.Get<MusicGalleryLocalization>());
}
