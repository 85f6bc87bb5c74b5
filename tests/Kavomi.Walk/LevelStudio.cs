/*
 * Builds, records, saves and renders a level by calling the level manager directly, and turns its
 * callbacks, events and tasks into waits. The constructor makes an empty level and sets up the
 * cameras. SetStage comes next, because RaceId, and with it GetFriends and MoveTo, reads the first
 * character of the target event. Then StartTake and FinishTake, or Record for both, add takes, and
 * each ends with the scene live again for the next. Rendering comes last, as StartRendering
 * unloads the scene and stops showing it in the studio's picture.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Navigation.Args;
using Ravura.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Walk;

/// <summary>Makes a level through the level manager alone, as the editing pages do, over a page that shows and plays nothing.</summary>
internal sealed class LevelStudio
{
    private static readonly TimeSpan RENDERING_PATIENCE = TimeSpan.FromMinutes(10);

    private readonly User _user;
    /// <summary>
    /// Where the scene's camera draws while a level is edited; ShowScene connects the two.
    /// </summary>
    private readonly RenderTexture _picture;

    public LevelStudio(User user, int width = 360, int height = 640)
    {
        _user = user;
        user.Pages!.MoveNext(new AppSettingsPageArgs());
        user.WaitForPage(PageId.AppSettings);

        // Each frame counts the same, however long this machine takes for it.
        user.World.Clock.Source = new FixedTimeSource(1.0 / 30);
        _picture = new RenderTexture(width, height);
        Levels = user.Get<ILevelManager>();
        Levels.Initialize(Metadata.MetadataStartPack!);
        Levels.CurrentLevel = Levels.CreateLevelInstance();
        Levels.GetRequiredLevel().LevelTypeId = ServerConstants.LevelType.STANDARD;
        Levels.EventLoadingCompleted += ShowScene;

        // The templates of all categories in one list. The first is the chosen one, so there must
        // be at least one.
        var moves = Metadata.MetadataStartPack!.CameraCategories.SelectMany(category => category.CameraAnimationTemplates).ToArray();
        user.Get<ICameraTemplatesManager>().SetupCameraAnimationTemplates(moves, moves[0].Id);
        user.Get<ICameraSystem>().Initialize();
    }

    public ILevelManager Levels { get; }

    public IRavura Backend => _user.Get<IRavura>();

    public IMetadataProvider Metadata => _user.Get<IMetadataProvider>();

    public long RaceId => Metadata.MetadataStartPack!.GetRaceByGenderId(Levels.GetRequiredTargetEvent().GetCharacters()[0].GenderId)!.Id;

    /// <summary>The user's character in the default template, and as many others as are asked for.</summary>
    public void SetStage(int characters = 1)
    {
        var own = _user.Await(_user.Get<CharacterManager>().GetRequiredSelectedCharacter());
        Levels.SetupCameraFocusAnimationCurve(own.GenderId);
        // The handler is attached before the work starts, so an early end isn't missed. It stays
        // attached, but later calls only set a flag that nobody reads any more.
        Do("the template", done =>
        {
            Levels.TemplateApplyingCompleted += done;
            Levels.CreateFreshEventBasedOnTemplate(new TemplateInfo { Id = Metadata.DefaultTemplateId }, [own]);
        });
        Levels.UnlinkEventFromTemplate();
        var camera = Levels.GetRequiredTargetEvent().GetCameraController()!;
        (camera.LookAtIndex, camera.FollowAll) = (1, true);
        _user.Get<ICameraSystem>().SetLookAt(true);
        _user.Get<ICameraSystem>().SetFollow(true);
        GoLive();

        // The user's own character counts: 3 asks for two friends. They are spawned one after the
        // other, each waiting for the one before.
        foreach (var other in GetFriends(characters - 1))
            Do("another character", done => Levels.SpawnCharacter(other, _ => done()));
        Levels.SetVoiceVolume(100);
    }

    public CharacterFullInfo[] GetFriends(int count)
    {
        // Without this, a stage for one would still ask the server twice. Otherwise the first
        // answer gives the ids and the second the full characters; fewer come back if there are
        // fewer friends.
        if (count == 0) return [];

        var universe = Metadata.MetadataStartPack!.GetUniverseByRaceId(RaceId)!;
        var friends = _user.Await(Backend.GetFriendsMainCharacters(null, count, 0, universe.Id)).Models!;
        return _user.Await(Backend.GetCharacters([.. friends.Take(count).Select(friend => friend.Id)])).Models!;
    }

    public void GoLive() => Do("the live scene", done => Levels.PlayEvent(PlayMode.PreRecording, onStartPlay: done));

    public SongInfo ChooseSong(int activationCue)
    {
        var song = _user.Await(Backend.GetSongsAsync(1, 0)).Models![0];
        Do("the song", done => Levels.ChangeSong(song, activationCue, _ => done()));
        return song;
    }

    public void MoveToAnotherPlace() => MoveTo(place => place.Id != Levels.GetRequiredTargetEvent().GetSetLocationId());

    public void MoveTo(Func<SetLocationFullInfo, bool> isWanted)
    {
        // Looks through the first ten places that suit the race, and throws if none of them is
        // wanted.
        var place = _user.Await(Backend.GetSetLocationListAsync(null, 10, 0, RaceId)).Models!.First(isWanted);
        Do("another place", done => Levels.ChangeSetLocation(place, (_, _) => done()));
        // The new place may bring another camera, so the picture is connected again. A frame then
        // runs before the camera's state is saved as the start of the camera moves.
        ShowScene();
        _user.Step();
        _user.Get<ICameraTemplatesManager>().SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    public void StartTake() => Do("the start of a take", done =>
    {
        Levels.RecordingStarted += done;
        Levels.StartRecordingEvent();
    });

    public Event FinishTake()
    {
        // Fetched before the recording stops, so that the recorded event is returned, whatever the
        // target is after going live.
        var take = Levels.GetRequiredTargetEvent();
        var stopping = Levels.StopRecordingEventAsync();
        _user.WaitUntil(() => stopping.IsCompleted, "the end of a take");
        // The task has ended by now, so this doesn't block the frames; it only rethrows what went
        // wrong while stopping.
        stopping.GetAwaiter().GetResult();
        Levels.SaveRecordedEvent();
        Levels.StopCurrentPlayMode();
        // The next take's camera move starts where this one ended. Without a last frame, the
        // former start stays.
        if (Levels.GetPreviousEventCameraAnimationLastFrame() is { } frame)
            _user.Get<ICameraTemplatesManager>().SetStartFrameForTemplates(frame);
        GoLive();
        return take;
    }

    public Event Record(double seconds)
    {
        StartTake();
        _user.Watch(seconds);
        return FinishTake();
    }

    /// <summary>Saves a copy, as the editors do; throws with the reason when that fails.</summary>
    public Level Save()
    {
        // Joins the two callbacks into one task, so a failure is thrown here in the caller's wait
        // and not inside the level manager.
        var saving = new TaskCompletionSource<Level>();
        Levels.SaveLevel(
            Levels.GetRequiredLevel().Clone(), saving.SetResult, failure => saving.SetException(new IOException(failure.ErrorMessage)));
        return _user.Await(saving.Task);
    }

    /// <summary>Renders behind the overlay of the publish page, and returns the file.</summary>
    public string Render(Level level)
    {
        var state = StartRendering(level);
        // A cancelled rendering ends the wait as well. The overlay is hidden in both cases, and a
        // missing path then becomes the exception.
        _user.WaitUntil(() => state.IsFinished || state.IsCanceled, "the rendered video", RENDERING_PATIENCE);
        _user.Get<IPublishVideoPopupManager>().HideLoadingOverlay();
        return _user.Get<IPublishVideoController>(
            ).PortraitVideoFilePath ?? throw new InvalidOperationException("The rendering broke off.");
    }

    public IVideoRenderingState StartRendering(Level level)
    {
        // Must come first: events loaded for the rendering would otherwise have their camera
        // turned to the studio's small picture.
        Levels.EventLoadingCompleted -= ShowScene;
        Levels.StopCurrentPlayMode();
        Levels.CleanUp();
        Levels.UnloadAllAssets();
        Levels.CurrentLevel = level;

        var controller = _user.Get<IPublishVideoController>();
        // The popup and the caller share this state. The method returns without waiting, so the
        // caller has to step frames until the state is finished or cancelled.
        var state = controller.CurrentVideoRenderingState;
        _user.Get<IPublishVideoPopupManager>().ShowVideoRenderingPopup(
            state, isTaskVideo: false, PublishingType.Post, controller.Cancel);
        controller.RenderVideo(saveToGallery: false, isLandscapeMode: false, isUltraHD: false, onCompleted: null);
        return state;
    }

    /// <summary>Starts something that reports its end through a callback, and waits for that.</summary>
    public void Do(string what, Action<Action> start)
    {
        var isDone = false;
        // The callback may come at once or in a later frame; WaitUntil finds the flag set either
        // way.
        start(() => isDone = true);
        _user.WaitUntil(() => isDone, what);
    }

    private void ShowScene()
    {
        // Without an active camera there is nothing to connect yet, and the next loaded event
        // tries again.
        if (Levels.GetActiveCamera() is not null) Levels.ApplyRenderTextureToSetLocationCamera(_picture);
    }
}
