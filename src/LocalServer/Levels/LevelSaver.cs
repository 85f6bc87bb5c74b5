using LocalServer.Files;
using LocalServer.Safety;
using LocalServer.Sound;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace LocalServer.Levels;

/// <summary>
/// Keeps the levels that callers send: gives every new part an id and its files, and settles what the client leaves open.
/// </summary>
public class LevelSaver(
    LevelStore levels, LevelAccess access, RecordFiles files, SoundCheck sounds, WorldTables tables, Session session, Caller caller,
    WorkQueue work)
{
    /// <summary>The editor may be open for long after a draft was saved, and go back to what it had before.</summary>
    private static readonly TimeSpan FILES_SPARED_FOR = TimeSpan.FromDays(1);

    private HashSet<long> _formerIds = [];

    /// <param name="draftKey">Whatever comes with it becomes the same draft.</param>
    public long Save(LevelFullInfo level, string? draftKey)
    {
        if (level.Event is not { Count: > 0 } events) throw Refusal.Invalid("EmptyLevel", "There is nothing to save yet.");

        TextLength.Require(level.Description, TextLength.DESCRIPTION);
        if (!events.TrueForAll(IsWhole)) throw Refusal.Invalid("InvalidBody", "A part of this video is missing.");
        level.Id = FindDraft(level, draftKey);
        _formerIds = [.. session.Values<long>($"select j.value from levels l, json_tree(l.data, '$.Event') j where l.id = {level.Id} and j.key = 'Id'")];
        access.RequireCast(level);
        sounds.RequireAvailable(events);

        level.Id = level.Id > 0 ? level.Id : session.NewId();
        foreach (var e in events) Settle(e);
        SpareFiles(level.Id);
        levels.SaveDraft(level, caller.Id, draftKey);
        return level.Id;
    }

    public void Describe(long id, string? description)
    {
        RequireOwn(id);
        TextLength.Require(description, TextLength.DESCRIPTION);
        var level = levels.Get(id);
        level.Description = description;
        levels.Save(level, caller.Id, isDraft: true);
    }

    /// <summary>Gives events of the caller new pictures, or new camera movements.</summary>
    public Dictionary<long, List<FileInfo>> ReplaceFiles(Dictionary<long, List<FileInfo>> sent, bool ofCameras)
    {
        var saved = new Dictionary<long, List<FileInfo>>();
        foreach (var (eventId, newFiles) in sent)
        {
            var level = levels.FindByEvent(eventId, caller.Id) ?? throw Refusal.NotFound("This part of your video");
            var changed = level.Event.First(e => e.Id == eventId);
            var camera = changed.CameraController.CameraAnimation;
            if (ofCameras) saved[eventId] = camera.Files = files.Save(AssetKind.Named("CameraAnimation"), camera.Id, newFiles);
            else saved[eventId] = changed.Files = files.Save(AssetKind.Named("Event"), eventId, newFiles);
            levels.Save(level, caller.Id, isDraft: true);
        }
        return saved;
    }

    /// <summary>Scenes of the sample world belong to everybody, so the caller gets a copy.</summary>
    public void CopyToDrafts(long id)
    {
        var level = tables.AttachFiles(levels.Get(id));
        level.Id = session.NewId();
        foreach (var e in level.Event) Settle(e);
        levels.SaveDraft(level, caller.Id, draftKey: null);
    }

    /// <summary>Another device may still list a draft that has become a video since. That keeps its scene.</summary>
    /// <param name="draftKey">Of an editor whose work is given up: what another one has saved since stays.</param>
    public void Delete(long id, string? draftKey)
    {
        var meant = draftKey is null ? id : levels.FindDraft(draftKey, caller.Id);
        id = meant ?? id;
        RequireOwn(id);
        if (levels.IsFormerDraft(id, caller.Id)) throw Refusal.NotFound("This draft");
        if (meant is null) throw new Refusal(StatusCodes.Status409Conflict, "SavedSince", "This draft was saved on another device.");

        SpareFiles(id);
        levels.Delete(id);
    }

    private static bool IsWhole(EventFullInfo e) =>
        e is { CameraController.CameraAnimation: not null, SetLocationController: not null, CharacterController: { } actors }
        && actors.All(actor => actor is { BodyAnimation: not null, FaceVoice: not null });

    private void SpareFiles(long id)
    {
        var versions = session.Values<string>(
            $"select j.value from levels l, json_tree(l.data) j where l.id = {id} and j.key = 'Version' and j.type = 'text'");
        if (versions.Count > 0) work.Add(new SparedFiles(versions), FILES_SPARED_FOR);
    }

    /// <summary>
    /// The draft that a save brings up to date; 0 when it becomes one of its own. So nothing is there twice when an answer got lost, and
    /// an old copy never takes the place of newer work.
    /// </summary>
    private long FindDraft(LevelFullInfo level, string? draftKey)
    {
        if (draftKey is not null && levels.FindDraft(draftKey, caller.Id) is { } latest) return latest;
        if (level.Id <= 0 || levels.IsFormerDraft(level.Id, caller.Id)) return 0; // published or deleted on another device

        RequireOwn(level.Id);
        var isOld = level.ModifiedTime != default && level.ModifiedTime != levels.Get(level.Id).ModifiedTime;
        return isOld ? 0 : level.Id;
    }

    private void RequireOwn(long id)
    {
        if (levels.OwnerOf(id) != caller.Id) throw Refusal.NotFound("This video's scene");
    }

    private void Settle(EventFullInfo e)
    {
        e.Id = IdFor(e.Id);
        e.Files = files.Save(AssetKind.Named("Event"), e.Id, e.Files);
        foreach (var caption in e.Caption ?? []) caption.Id = IdFor(caption.Id);
        foreach (var actor in e.CharacterController) Settle(actor);
        Settle(e.CameraController);
        Settle(e.SetLocationController);
        if (e.MusicController is { } music) Settle(music);
        if (e.VfxController is { } effect)
        {
            effect.Id = IdFor(effect.Id);
            RequireAsset<VfxFullInfo>(WorldTable.EFFECTS, effect.VfxId);
        }
        if (e.CameraFilterController is { } look)
        {
            look.Id = IdFor(look.Id);
            // The client names the variant alone, but can't read a level without the filter.
            look.CameraFilterId = tables.All<CameraFilterInfo>(WorldTable.FILTERS)
                .FirstOrDefault(filter => filter.CameraFilterVariants.Exists(variant => variant.Id == look.CameraFilterVariantId))?.Id
                ?? throw LevelReader.Inaccessible();
        }
    }

    private void Settle(CharacterControllerFullInfo actor)
    {
        actor.Id = IdFor(actor.Id);
        actor.BodyAnimation.Id = IdFor(actor.BodyAnimation.Id);
        RequireAsset<BodyAnimationFullInfo>(WorldTable.MOVES, actor.BodyAnimation.BodyAnimationId);
        actor.FaceVoice.Id = IdFor(actor.FaceVoice.Id);
        if (actor.FaceVoice.VoiceTrack is { } voice) SaveFiles("VoiceTrack", voice);
        if (actor.FaceVoice.FaceAnimation is { } face) SaveFiles("FaceAnimation", face);
    }

    private void Settle(CameraControllerFullInfo camera)
    {
        camera.Id = IdFor(camera.Id);
        SaveFiles("CameraAnimation", camera.CameraAnimation);
    }

    private void Settle(SetLocationControllerFullInfo place)
    {
        place.Id = IdFor(place.Id);
        RequireAsset<SetLocationFullInfo>(WorldTable.PLACES, place.SetLocationId);
        if (place.Photo is { } photo) SaveFiles("Photo", photo);
        if (place.VideoClip is { } clip) SaveFiles("VideoClip", clip);
    }

    private void Settle(MusicControllerFullInfo music)
    {
        music.Id = IdFor(music.Id);
        // The sound is a record of its own: its name may change, and its files are not the level's.
        if (music.UserSound is { } sound) music.UserSound = new UserSoundFullInfo { Id = sound.Id };
    }

    private void SaveFiles(string kind, IFilesAttachedEntity record)
    {
        record.Id = IdFor(record.Id);
        record.Files = files.Save(AssetKind.Named(kind), record.Id, record.Files);
    }

    private void RequireAsset<T>(string table, long id) where T : class, IEntity
    {
        if (tables.Find<T>(table, id) is null) throw LevelReader.Inaccessible();
    }

    /// <summary>A part keeps the id that it had in this level; an id from anywhere else is no id.</summary>
    private long IdFor(long id) => _formerIds.Remove(id) ? id : session.NewId();
}
