/*
 * Takes the sheet of sounds through two visits as the same user. The first one browses, cues a
 * song at eight seconds, records and saves it, goes on with uploads and the licence limit, and at
 * last renders the saved level to measure where the song starts. The second visit looks for the
 * same song under saved sounds and favourites, where the first has bookmarked it, so the order of
 * the visits matters. Begin renews the user and the editor for either visit, while the song is
 * loaded in the first and reused in the second.
 */
using System.Numerics;
using Engine.Files;
using Engine;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.Sound;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>The sheet of sounds in the recording editor, from browsing to the rendered video, and the pages of sounds around it.</summary>
internal sealed class MusicWalk : Walk
{
    private const long SONG_ID = 13;
    private const long TRACK_ID = 9001;
    /// <summary>
    /// In milliseconds, as cues are kept in the event. It must agree with the label "Starts at
    /// 00:08" that SearchAndCue drags to, and FindSongInVideo divides it by 1000 to get seconds.
    /// </summary>
    private const int CUE_MS = 8000;
    private const string UPLOAD_FAILED = "Your file could not be uploaded. Please try with another";

    private User _user = null!;
    private EditorUser _editor = null!;
    private SongInfo _song = null!;

    /// <summary>
    /// Looked up anew at every use, so that it follows the user whom Begin has set and does not
    /// keep a source of the visit before.
    /// </summary>
    private AudioSource Preview => _user.Get<AudioSourceManager>().SongPreviewAudioSource;

    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            Begin(user);
            _song = user.Await(user.Get<IRavura>().GetSongAsync(SONG_ID)).Model;
            _editor.Open();
            OpenSheet();
            Browse();
            SearchAndCue();
            _editor.RecordTake();
            // Saved before UploadAndUse puts another sound into the editor. This level, with the
            // cued song in it, is what FindSongInVideo renders at the end.
            var level = SaveLevel();
            // The last event is the take just recorded. Its volume counts to 100, unlike that of
            // the preview, which counts to 1: half is about 50 here and about 0.5 in SearchAndCue.
            var volume = level.Event.Last().GetMusicController()!.LevelSoundVolume;
            Expect(volume is > 40 and < 60, $"the take with the music at half its volume, not at {volume}");
            UploadAndUse();
            RunIntoLicenceLimit();
            _editor.Leave();
            FindSongInVideo(level);
        });
        VisitAs("sunny", user =>
        {
            Begin(user);
            FollowSongLine();
            UseSavedSound();
            ReplaceAfterRecording();
            ListenWithoutServer();
        });
    }

    /// <summary>
    /// Matches by the id of the sound and by the kind of row, since one sound can stand in several
    /// lists: song 13 is tapped as a SongItem in the search and as a FavoriteSoundItem among the
    /// favourites.
    /// </summary>
    private static Target Row<T>(long id) where T : Component =>
        Target.Of<SoundSelectionLook>(look => look.ContextData?.Id == id && look.GetComponent<T>() != null);

    /// <summary>
    /// Has to come first in a visit, because the other methods work with the two fields set here.
    /// The wait keeps them from opening the sheet before the music services are ready.
    /// </summary>
    private void Begin(User user)
    {
        (_user, _editor) = (user, new EditorUser(user));
        user.WaitUntil(() => user.Get<MusicServicesInitializationManager>().IsInitialized, "the songs");
    }

    private void Browse()
    {
        _user.WaitFor<PromotedSongCarouselItem>();
        _user.TakePicture("gallery");
        _user.Drag(Target.Of<PromotedSongCarouselItem>().At(0), new Vector2(0, 700));
        _user.Watch(1);
        _user.TakePicture("gallery-scrolled");
        _user.Tap("Moods");
        _user.WaitFor<SongItem>();
        _user.TakePicture("moods");
        _user.Tap(Target.Of<MusicTile>(tile => tile.ContextData?.Name == "Chill"));
        _user.WaitFor<FullPlaylistView>();
        // Two levels were entered, the mood and the playlist in it, so it takes two escapes to get
        // back to "All sounds".
        _user.PressEscape();
        _user.PressEscape();
        _user.Tap("All sounds");
        _user.TakePicture("licences");
        _user.Tap("Commercial sounds");
        _user.WaitFor<CommercialMusicGalleryView>();
        _user.WaitUntilGone(Target.Of<MusicLicenseTypePanel>());
        // Returns from the commercial sounds to all of them, so that the search that follows is
        // not narrowed by the licence.
        _user.Tap(Target.Named("Licenses"));
        _user.Tap("All sounds");
    }

    private void SearchAndCue()
    {
        _user.Tap(Target.Named("MusicSearch"));
        _user.Type(_song.Name);
        // The first tab has no result for this name; the song itself turns up in the second tab,
        // which is tapped further down.
        _user.WaitFor("Nothing found");
        _user.Erase(_song.Name.Length);
        _user.WaitUntilGone("Nothing found");
        // Changing the tab and coming back would show a result kept from the erased text. The
        // short watch gives a late one time to appear before the check.
        _user.Tap(Target.Of<TabView>().At(1));
        _user.Tap(Target.Of<TabView>().At(0));
        _user.Watch(1);
        Expect(!_user.Sees("Nothing found"), "no results of a text that is gone");
        _user.Tap(Target.Named("MusicSearch"));
        _user.Type(_song.Name);
        _user.WaitFor("Nothing found");
        _user.Tap(Target.Of<TabView>().At(1));
        _user.Tap(Row<SongItem>(SONG_ID));
        _user.WaitUntil(() => Preview.IsPlaying, "the preview");

        var strip = _user.Locate(Target.Named("Waveform")) + new Vector2(300, 0);
        // Drags the strip to the left in steps of 10 until the label shows the cue, for 900 at
        // most. The finger goes down in the first step, 300 to the right of the located point; if
        // the label fits at 120, it is let go 180 to the right of it. The release belongs to the
        // same step, because the loop ends as soon as the label is seen.
        for (var at = 0f; !_user.Sees("Starts at 00:08") && at < 900; at += 10)
        {
            if (at == 0) _user.Finger.Press(strip);
            _user.Finger.MoveTo(strip - new Vector2(at, 0));
            if (_user.Sees("Starts at 00:08")) _user.Finger.Release(strip - new Vector2(at, 0));
        }

        // The position is counted from the start of the song, not from the cue: beyond 9 means
        // that the preview has played on for more than a second after the cue at 8.
        _user.WaitUntil(() => Preview.Position is > 9 and < 23, "the preview from the cue");
        _user.TakePictureNow("cue");
        _user.Tap(Target.Named("Favorite").Inside(Target.Of<MusicCueScreen>()));
        _user.Tap("OK");
        // Two toggles show the same bookmark, one in the row and one in the cue screen. Just the
        // latter was tapped, so a count of 2 proves that the row has followed.
        _user.WaitUntil(
            () => Target.All<FavoriteSoundToggle>().Count(toggle => toggle.IsFavorite && toggle.ContextData?.Sound.Id == SONG_ID) == 2,
            "the bookmark in the row as in the cue screen");
        _user.Tap(Target.Named("Mixer"));
        _user.Tap(Target.Named("MusicVolume"));
        _user.TakePicture("mixer");
        Expect(Preview.Volume is > 0.4f and < 0.6f, $"the preview at half its volume, not at {Preview.Volume}");
        _user.PressEscape();
        _user.Tap(Target.Named("Mixer"));
        _user.Tap("Done");
        // The chosen volume belongs to the clip. Once the mixer is closed with "Done", the preview
        // source must be back at exactly 1, or other sounds would be heard too quietly.
        Expect(Preview.Volume == 1, $"other previews at full volume, not at {Preview.Volume}");
        UseSound(() => _editor.Event.GetSong()?.Id == SONG_ID && _editor.Event.GetMusicController()!.ActivationCue == CUE_MS);
    }

    /// <summary>
    /// Turns the two callbacks of the level manager into a task the walk can wait for. A failure
    /// becomes an IOException with the message received. The editor's level is passed as a clone,
    /// and the result is the level that the success callback delivers.
    /// </summary>
    private Models.Level SaveLevel()
    {
        var saving = new TaskCompletionSource<Models.Level>();
        _editor.Levels.SaveLevel(
            _editor.Levels.GetRequiredLevel().Clone(), saving.SetResult,
            failure => saving.SetException(new IOException(failure.ErrorMessage)));
        return _user.Await(saving.Task);
    }

    private void UploadAndUse()
    {
        OpenSheet();
        _user.Tap("Uploads");
        var damaged = Path.Combine(DataFolder, "damaged.mp4");
        File.WriteAllBytes(damaged, new byte[400_000]);
        Upload(damaged, UPLOAD_FAILED);
        // The next upload waits for the same text. Were the old message still on the screen, it
        // would pass for the new answer.
        _user.WaitUntilGone(UPLOAD_FAILED);
        var silent = Path.Combine(DataFolder, "silent.mp4");
        // Makes a valid picture track of one second, filled with noise and without any sound
        // track, so the refusal has to come from the missing sound and not from a broken file.
        FFmpegProcess.Run(["-f", "lavfi", "-i", "color=size=320x240:duration=1,noise=alls=80:allf=t", "-qp", "10", silent]);
        Upload(silent, UPLOAD_FAILED);
        var protectedFile = Path.Combine(DataFolder, "protected.mp3");
        File.WriteAllText(protectedFile, string.Concat(Enumerable.Repeat("This music belongs to somebody else.", 10_000)));
        Upload(protectedFile, Target.Containing("It belongs to someone"));
        _user.PressEscape();
        Upload(ContentFolder.PathOf("files/Song/1/MainFile.ogg"), "Your sound is uploaded!");

        // Relies on the newest upload being the first in the list. The id is kept because the name
        // changes in the next step.
        var sound = _user.WaitFor<UserSoundsList>().ContextData!.Items[0];
        _user.Tap(Target.Named("Rename").Inside(Row<UserSoundItem>(sound.Id)));
        _user.Type("My jingle");
        _user.Tap("Save");
        _user.WaitUntilGone(Target.Of<SoundSettingsView>());
        _user.Tap("My jingle");
        _user.TakePicture("uploads");
        UseSound(() => _editor.Event.GetUserSound()?.Id == sound.Id);
    }

    private void Upload(string file, Target answer)
    {
        // The answer must be ready before the tap, as the tap is what opens the picker.
        _user.AnswerNextPicker(file);
        _user.Tap("Upload new sound");
        _user.WaitFor(answer);
    }

    private void RunIntoLicenceLimit()
    {
        OpenSheet();
        // The sheet opens again at the uploads, where UploadAndUse left it, and the search field
        // is reached after stepping out of them.
        _user.WaitFor<UploadsCategoryView>();
        _user.PressEscape();
        _user.Tap(Target.Named("MusicSearch"));
        _user.Type("Marzipan");
        _user.PressEnter();
        _user.Tap(Row<TrackItem>(TRACK_ID).Inside(Target.Of<MusicSearchView>()));
        UseSound(() => _editor.Event.GetExternalTrackId() == TRACK_ID);
        _editor.RecordTake();
        Expect(!AudioCueManager.HasRunOut(SaveLevel().Event.Last()), "that the song can go on when the video is opened as a draft");

        // A level is hardly longer than a licence lasts; this spares the recording of it.
        var music = _editor.Levels.GetRequiredLevel().Event.Last().GetMusicController()!;
        // Pretends that 14,600 ms of the song have been used. With a cue of 0 the end lies at
        // 14,600, which leaves 400 ms of the 15 s named in the message, too little to use the
        // sound again.
        music.EndCue = music.ActivationCue + 14_600;
        OpenSheet();
        _user.Tap("Use sound");
        _user.WaitFor("Sorry, you are only allowed to record up to 15s per song");
        _user.TakePicture("limit");
        _user.WaitUntilGone("Sorry, you are only allowed to record up to 15s per song");
        // The refused sound leaves the sheet open, so it is closed by hand before the editor can
        // become ready.
        _user.Tap(Target.Named("CloseMusic"));
        _editor.WaitUntilReady();
    }

    private void FindSongInVideo(Models.Level level)
    {
        var studio = new LevelStudio(_user);
        var video = studio.Render(level);
        var found = Movie.FindSoundOf(video, ContentFolder.PathOf($"files/Song/{SONG_ID}/MainFile.ogg"));
        // The song is searched for in the sound of the video, and the place found must lie within
        // a tenth of a second of the cue, between 7.9 and 8.1 s.
        Expect(Math.Abs(found - CUE_MS / 1000.0) < 0.1, $"the song from its cue in the video, not from {found} s");
    }

    private void FollowSongLine()
    {
        _user.Tap(Target.Named("SongLine"));
        // A video with several sounds may show a list first, another leads straight to the page of
        // its sound. Either is accepted, and an item is tapped just when there is a list.
        _user.WaitUntil(() => _user.Sees(Target.Of<UsedSoundItem>()) || _user.Sees("Use this sound"), "the sounds of the video");
        if (_user.Sees(Target.Of<UsedSoundItem>())) _user.Tap<UsedSoundItem>();
        _user.WaitForPage(PageId.VideosBasedOnSound);
        _user.Tap(Target.Named("Play"));
        _user.WaitUntil(() => Preview.IsPlaying, "the preview");
        _user.TakePicture("videos-of-sound");
        _user.Tap(Target.Of<Button>().Inside(Target.Of<VideoGrid>()).At(0));
        _user.WaitForPage(PageId.Feed);
        Expect(!Preview.IsPlaying, "no preview beside the feed");
        _user.GoBack();
        _user.WaitForPage(PageId.VideosBasedOnSound);
        _user.GoBack();
        _user.WaitForPage(PageId.Feed);
    }

    private void UseSavedSound()
    {
        _user.Tap<NavBarProfileButton>();
        _user.Tap(Target.Named("Saved sounds"));
        _user.WaitFor(_song.Name);
        _user.TakePicture("saved-sounds");
        _user.Tap(_song.Name);
        _user.Tap("Use this sound");
        _user.Tap("Use");
        // This way into the editor starts at the profile and not with the editor's own Open, so
        // the places shown on arrival are closed here.
        _editor.ClosePlaces();
        _user.WaitFor(Target.Named("StepTick").Inside(Target.Named("StageSound")));
        _user.Watch(1);
        _user.TakePictureNow("stage-with-sound");
        _editor.WaitUntilReady();
        _user.WaitUntil(() => _editor.Event.GetSong()?.Id == SONG_ID, "the saved song in the editor");
    }

    private void ReplaceAfterRecording()
    {
        var postRecord = new PostRecordUser(_user);
        for (var take = 0; take < 2; take++) _editor.RecordTake();
        postRecord.OpenFromRecording();
        postRecord.Select(1);
        UsePublicSound();
        // Read before the next clip is selected, since the event follows the selection. Both clips
        // get the same sound, so if the first ends at 5000, the second has to begin at 5000.
        var end = postRecord.Event.GetMusicController()!.EndCue;
        postRecord.Select(2);
        UsePublicSound();
        Expect(postRecord.Event.GetMusicController()!.ActivationCue == end, "the sound to go on where it stopped in the clip before");

        // Does the work of UseSound for the clip selected after recording; UseSound itself looks
        // at the event of the recording editor.
        void UsePublicSound()
        {
            OpenSheet();
            _user.Tap("Uploads");
            _user.Tap("Public sounds");
            var sound = _user.WaitFor<TrendingUserSoundItem>().ContextData!;
            _user.Tap(Row<TrendingUserSoundItem>(sound.Id));
            _user.TakePicture("public-sounds");
            _user.Tap("Use sound");
            _user.WaitUntil(() => postRecord.Event.GetUserSound()?.Id == sound.Id, "another user's sound in the clip");
            _user.WaitUntilGone(Target.Of<MusicSelectionPage>());
            postRecord.WaitUntilReady();
        }
    }

    /// <summary>
    /// Comes last in its visit because it stops the server.
    /// </summary>
    private void ListenWithoutServer()
    {
        OpenSheet();
        _user.WaitFor<UploadsCategoryView>();
        _user.PressEscape();
        _user.Tap("Favorites");
        _user.Tap(Row<FavoriteSoundItem>(SONG_ID));
        _user.WaitUntil(() => Preview.IsPlaying, "the favourite");
        Expect(!_user.Get<AudioSourceManager>().SongAudioSource.IsPlaying, "that the clip's own sound is silent meanwhile");
        _user.TakePicture("favourites");
        // The row is located while the server still runs, and the finger later taps that spot
        // directly. The errors are announced before the stop, so that those it causes are
        // expected.
        var track = _user.Locate(Row<FavoriteSoundItem>(9003));
        _user.ExpectErrors("Failed to get", "Fail to");
        _user.StopServer();
        _user.Finger.Tap(track);
        // Two endings are right: the message that the sound can't be played, or the track playing
        // after all because the server has come back.
        _user.WaitUntil(
            () => _user.Sees("This sound can't be played right now") || _user.Get<SongSelectionController>().PlayedMusic?.Id == 9003,
            "a message, or the server's return");
        _user.TakePicture("without-server");
    }

    private void OpenSheet()
    {
        _user.Tap(Target.Of<SongSelectedPreviewManager>());
        _user.WaitFor<MusicSelectionPage>();
    }

    /// <summary>
    /// The condition is asked again until it holds, so it must read the event afresh rather than a
    /// value taken before. The sound counts as used once its assets are loaded, the sheet is gone
    /// and the preview is silent.
    /// </summary>
    private void UseSound(Func<bool> isApplied)
    {
        _user.Tap("Use sound");
        _user.WaitUntil(() => isApplied() && !_editor.Levels.IsLoadingAssets(), "the sound in the event");
        _user.WaitUntilGone(Target.Of<MusicSelectionPage>());
        Expect(!Preview.IsPlaying, "no preview beside the editor");
        _editor.WaitUntilReady();
    }
}
