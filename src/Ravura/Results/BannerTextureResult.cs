using Engine;

namespace Ravura.Results;

/// <summary>Answers with the banner of an advertised song.</summary>
public sealed class BannerTextureResult : Result
{
    public BannerTextureResult(Texture banner) : base(false) => Banner = banner;

    public BannerTextureResult(string? error) : base(error)
    {
    }

    public Texture Banner { get; } = null!;
}
