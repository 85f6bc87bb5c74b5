/*
 * Forwards work on media to five services: conversion, generated pictures, moderation, create page
 * content and selfie avatars. Most methods pass their service and a lambda to Ask; the selfie
 * upload uses AskForUser because it needs the user's group id, and the cache cleanup calls the
 * transcoder itself. BuildMediaServices creates the services in an order that matters, because the
 * transcoder is given the moderation service.
 */
using Engine;
using Ravura.Authorization;
using Ravura.ClientServer.CreatePage;
using Ravura.ClientServer.ImageGeneration;
using Ravura.ClientServer.Moderation;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.CreatePage;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.SelfieAvatar;
using Ravura.Transcoding;

namespace Ravura;

/// <summary>Conversion and moderation of media, generated pictures, selfies, and ideas for new videos.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// This field and the four below are filled by BuildMediaServices and are null before its first
    /// run.
    /// </summary>
    private ITranscodingService? _transcoder;
    private IImageGenerationService? _imageGenerationService;
    private IContentModerationService? _contentModerationService;
    private ICreatePageService? _createPageService;
    private SelfieToAvatar? _selfieToAvatar;

    public Task<ExtractingAudioResult> ExtractAudioAsync(byte[] videoBytes, int durationSec) =>
        Ask(_transcoder, service => service.ExtractAudioAsync(videoBytes, durationSec));

    public Task<ConvertingResult> ConvertAsync(Stream fileStream, string filePath, string fileExtension) =>
        Ask(_transcoder, service => service.ConvertAsync(fileStream, filePath, fileExtension));

    /// <summary>
    /// Goes without Ask and does nothing if there is no transcoder yet. A failed deletion is no
    /// reason to fail the caller, so a file that is in use, for example, only leads to a warning.
    /// </summary>
    public async Task CleanCacheFromConvertedFilesAsync()
    {
        try
        {
            if (_transcoder is not null) await _transcoder.CleanCacheFromConvertedFilesAsync();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("Some converted files cannot be deleted: " + e.Message);
        }
    }

    /// <summary>
    /// AskForUser passes the signed-in user along with the service, and the photo is sent under
    /// that user's GroupId. Callers therefore cannot choose the group.
    /// </summary>
    public Task<SelfieAvatarResult> GetSelfieJsonAsync(
        byte[] byteImage, string gender, float distance, CancellationToken token = default) =>
        AskForUser(
            _selfieToAvatar, (service, user) => service.UploadUserPhotoForProcessing(byteImage, gender, distance, user.GroupId, token), token);

    public Task<Result<StabilityCreateImageResponse>> GenerateImage(CreateImageRequest req) =>
        Ask(_imageGenerationService, service => service.GenerateImage(req));

    /// <summary>
    /// The request type picks the overload. A ReplicateRequest can be cancelled and gives a
    /// ReplicateResultResponse, while a CreateImageRequest takes no token and gives a
    /// StabilityCreateImageResponse.
    /// </summary>
    public Task<Result<ReplicateResultResponse>> GenerateImage(ReplicateRequest req, CancellationToken token = default) =>
        Ask(_imageGenerationService, service => service.GenerateImage(req, token), token);

    public Task<ModeratedContentResult> ModerateTextContent(string text) =>
        Ask(_contentModerationService, service => service.ModerateTextContent(text));

    /// <summary>
    /// Takes the id of an upload and not the bytes, so the file has to be uploaded before this is
    /// called.
    /// </summary>
    public Task<ModeratedContentResult> ModerateMediaContent(string uploadId, string fileExtension) =>
        Ask(_contentModerationService, service => service.ModerateMediaContent(uploadId, fileExtension));

    public Task<Result<CreatePageContentResponse>> GetCreatePageContent(string testGroup, CancellationToken token = default) =>
        Ask(_createPageService, service => service.GetCreatePageContent(testGroup, token), token);

    /// <summary>
    /// The four row methods share one shape and differ in the kind of item returned. The target id
    /// may be null and is passed on as null; rowId comes first, and swapping two non-null ids would
    /// still compile.
    /// </summary>
    public Task<ArrayResult<Video>> GetCreatePageRowVideo(
        long rowId, long? targetVideoId, int takeNext, CancellationToken token = default) =>
        Ask(_createPageService, service => service.GetCreatePageRowVideo(rowId, targetVideoId, takeNext, token), token);

    public Task<ArrayResult<HashtagInfo>> GetCreatePageRowHashtags(
        long rowId, long? targetHashtagId, int takeNext, CancellationToken token = default) =>
        Ask(_createPageService, service => service.GetCreatePageRowHashtags(rowId, targetHashtagId, takeNext, token), token);

    public Task<ArrayResult<TemplateInfo>> GetCreatePageRowTemplates(
        long rowId, long? targetTemplateId, int takeNext, CancellationToken token = default) =>
        Ask(_createPageService, service => service.GetCreatePageRowTemplates(rowId, targetTemplateId, takeNext, token), token);

    public Task<ArrayResult<ExternalSongInfo>> GetCreatePageRowExternalSongs(
        long rowId, long? targetSongId, int takeNext, CancellationToken token = default) =>
        Ask(_createPageService, service => service.GetCreatePageRowExternalSongs(rowId, targetSongId, takeNext, token), token);

    /// <summary>
    /// Needs _assetService to be set already, as the null-forgiving mark below does not check it.
    /// </summary>
    private void BuildMediaServices(IHostProvider hosts)
    {
        // Created before the transcoder, which receives this very field. In the other order it
        // would get null, or the service of the former login with its old request helper.
        _contentModerationService = new ContentModerationService(hosts.ClientServerHost, _requestHelper, _serializer);
        _transcoder = new TranscodingService(
            hosts.VideoServerHost, _assetService!, _requestHelper, _contentModerationService, _serializer, _options.DataFolder,
            _options.Clock);
        _imageGenerationService = new ImageGenerationService(
            hosts.ClientServerHost, _requestHelper, _serializer, _tempFileCache, _options.Clock);
        _createPageService = new CreatePageService(hosts.VideoServerHost, _requestHelper, _serializer);
        // Gets its address from the options and not from hosts. Environment is handed over as it
        // is now, so a later change does not reach this service until it is built again.
        _selfieToAvatar = new SelfieToAvatar(_options.Backend.SelfieService, _requestHelper, _serializer, Environment);
    }
}
