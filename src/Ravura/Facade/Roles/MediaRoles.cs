using Ravura.ClientServer.ImageGeneration;
using Ravura.ClientServer.Moderation;
using Ravura.Services.SelfieAvatar;
using Ravura.Transcoding;

namespace Ravura;

/// <summary>Media files that the server converts, and pictures that it makes.</summary>
public interface IConverterRavura : ITranscodingService, IImageGenerationService;

/// <summary>From a selfie to the measures of a character.</summary>
public interface IS2ARavura
{
    Task<SelfieAvatarResult> GetSelfieJsonAsync(byte[] byteImage, string gender, float distance, CancellationToken token = default);
}

public interface IContentModerationRavura : IContentModerationService;
