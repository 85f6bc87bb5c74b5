/*
 * Loads, saves and deletes levels and replaces files of single events. SaveLevel leaves the upload
 * to SendModel, for which CollectFiles gathers files from the level and MoveUploadedFilesToCache
 * stores files under the records of the answer, matched by Pair. Thumbnails and camera animations
 * share UpdateEventFiles, which uploads, posts and then keeps the files in the way its caller
 * chose.
 */
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Level;

internal sealed partial class LevelService(
    string host, IRequestHelper requestHelper, ISerializer serializer, ModelsFileUploader filesUploader, AssetsCache assetsCache)
    : FilesUploadingServiceBase<LevelFullData, LevelFullInfo>(host, requestHelper, serializer, filesUploader, assetsCache), ILevelService
{
    /// <summary>
    /// SendModel gets this path bare, while UrlOf puts the host before it.
    /// </summary>
    private const string LevelEndPoint = "Level";

    public Task<ArrayResult<LevelShortInfo>> GetLevelDrafts(int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<LevelShortInfo>(UrlOf($"drafts?skip={skip}&take={take}"), token);

    public Task<Result<LevelShortInfo>> GetLevelThumbnailInfo(long levelId, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelShortInfo>(UrlOf($"{levelId}/info"), token);

    public Task<Result<LevelFullData>> GetLevel(long levelId, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelFullData>(UrlOf($"{levelId}"), token);

    public Task<Result<LevelFullData>> GetLevelTemplateForVideoMessage(CancellationToken token = default) =>
        SendRequestForSingleModel<LevelFullData>(UrlOf("video-message"), token);

    /// <summary>
    /// Only a level with neither an id nor a draft key is surely new. With id 0 and a key it may
    /// already be saved as a draft whose id never arrived, so isNew is false then, as it is for id
    /// 5 without a key.
    /// </summary>
    public Task<Result<LevelFullData>> SaveLevel(LevelFullInfo level, string? draftKey = null) =>
        SendModel(level, LevelEndPoint, isNew: draftKey is null && level.Id == 0, Name(draftKey));

    public Task<Result> UpdateLevelDescription(long levelId, string description) =>
        SendPostRequest(UrlOf("description"), new { Id = levelId, Description = description });

    /// <summary>
    /// There is no saved event object to store the files under, only its id, so the type is given
    /// along with it.
    /// </summary>
    public Task<UpdateFilesResult> UpdateEventThumbnails(IDictionary<long, List<FileInfo>> eventThumbnailData) =>
        UpdateEventFiles("events/thumbnails", eventThumbnailData, (id, file) => SaveFileAsync(id, typeof(EventFullInfo), file));

    /// <summary>The answer names the events, not their camera animations, so the cache would not find these files again.</summary>
    public Task<UpdateFilesResult> UpdateEventCameraAnimations(IDictionary<long, List<FileInfo>> eventCameraAnimations) =>
        UpdateEventFiles("events/camera-animations", eventCameraAnimations, (_, file) =>
        {
            file.TagAsSyncedWithServer();
            file.ReleaseAssetRawDataFromRAM();
            return Task.CompletedTask;
        });

    /// <summary>
    /// The id is part of the address even when the key decides, so some number has to be passed.
    /// </summary>
    public Task<Result> DeleteLevel(long levelId, string? draftKey = null) =>
        SendDeleteRequest(UrlOf($"{levelId}/mark-deleted"), Name(draftKey));

    protected override ICollection<FileInfo> CollectFiles(LevelFullInfo level)
    {
        // Turned into an array because it is read twice below, for voices and for faces.
        var faceVoices = level.Event.SelectMany(e => e.CharacterController).Select(controller => controller.FaceVoice).ToArray();
        IEnumerable<IFilesAttachedEntity?> owners =
        [
            .. level.Event,
            .. level.Event.Select(e => e.CameraController.CameraAnimation),
            .. faceVoices.Select(faceVoice => faceVoice.VoiceTrack),
            .. faceVoices.Select(faceVoice => faceVoice.FaceAnimation),
            .. level.Event.Select(e => e.SetLocationController.Photo),
            .. level.Event.Select(e => e.SetLocationController.VideoClip),
        ];
        // An owner that is null or has no file list adds nothing, so a character without a voice
        // track is fine. The controllers on the way to the owners must be set.
        return [.. owners.SelectMany(owner => owner?.Files ?? [])];
    }

    /// <summary>
    /// Files are stored under the saved records because only these have the server's ids. Events
    /// are paired first and then the characters within each pair.
    /// </summary>
    protected override async Task MoveUploadedFilesToCache(LevelFullInfo sendModel, LevelFullData response)
    {
        foreach (var (sent, saved) in Pair(sendModel.Event, response.Level.Event, e => e.LevelSequence))
        {
            await SaveFilesAsync(saved, sent.Files);
            await SaveFilesAsync(saved.CameraController.CameraAnimation, sent.CameraController.CameraAnimation.Files);
            if (sent.MusicController?.UserSound is { } sound) await SaveFilesAsync(saved.MusicController.UserSound, sound.Files);

            foreach (var (actor, savedActor) in Pair(sent.CharacterController, saved.CharacterController, c => c.ControllerSequenceNumber))
            {
                if (actor.FaceVoice.FaceAnimation is { } face) await SaveFilesAsync(savedActor.FaceVoice.FaceAnimation, face.Files);
                if (actor.FaceVoice.VoiceTrack is { } voice) await SaveFilesAsync(savedActor.FaceVoice.VoiceTrack, voice.Files);
            }
        }
    }

    /// <summary>
    /// Without a key there are no extra headers at all, rather than an empty one.
    /// </summary>
    private static Dictionary<string, string>? Name(string? draftKey) =>
        draftKey is null ? null : new() { [ILevelService.DRAFT_KEY_HEADER] = draftKey };

    /// <summary>New records have no ids yet, so what was sent and what was saved find each other by their order.</summary>
    private static IEnumerable<(T Sent, T Saved)> Pair<T>(ICollection<T> sent, ICollection<T>? saved, Func<T, int> order) =>
        sent.Count <= saved?.Count
            ? sent.OrderBy(order).Zip(saved.OrderBy(order))
            : throw new InvalidDataException("The saved level lacks parts of the one that was sent");

    private async Task<UpdateFilesResult> UpdateEventFiles(
        string endPoint, IDictionary<long, List<FileInfo>> eventToFiles, Func<long, FileInfo, Task> keep)
    {
        // The upload comes first, and if it fails the events are not posted, so they never refer
        // to files that did not arrive.
        var upload = await UploadFiles([.. eventToFiles.Values.SelectMany(files => files)]);
        if (!upload.IsSuccess) return new UpdateFilesResult(upload.ErrorMessage, upload.HttpStatusCode);

        var answer = await SendAsync(HttpMethod.Post, UrlOf(endPoint), eventToFiles);
        if (!answer.IsSuccess) return new UpdateFilesResult(answer.DataAsText, answer.StatusCode);

        var saved = DeserializeJson<Dictionary<long, List<FileInfo>>>(answer.DataAsText)!;
        // Flattens the answer into one pair per file: event 7 with files a and b gives (7, a) and
        // (7, b).
        foreach (var (eventId, savedFile) in saved.SelectMany(next => next.Value.Select(file => (next.Key, file))))
        {
            // The answer may name only events that were sent; another id throws a
            // KeyNotFoundException. The version is copied to the caller's own FileInfo before keep
            // runs, so the file is kept under the version that the server gave.
            var file = FindCounterpart(eventToFiles[eventId], savedFile);
            file.Version = savedFile.Version;
            await keep(eventId, file);
        }
        return new UpdateFilesResult(saved);
    }

    private string UrlOf(string path) => ConcatUrl(Host, $"{LevelEndPoint}/{path}");
}
