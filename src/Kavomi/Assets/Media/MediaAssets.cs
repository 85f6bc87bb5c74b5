/*
 * Holds the loaded form of photos, set location backgrounds and video clips. A loader creates an
 * asset and calls Init, which stores the model through BasicInit together with the texture or the
 * file path. Pictures hold an engine texture that must be released, while a video holds just a
 * path.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Assets;

public interface ITextureAsset<out TEntity> : IAsset<TEntity>
{
    /// <summary>Null once it is unloaded.</summary>
    Texture? Texture { get; }
}

public interface IPhotoAsset : ITextureAsset<PhotoFullInfo>;

public interface ISetLocationBackgroundAsset : ITextureAsset<SetLocationBackground>;

public interface IVideoClipAsset : IAsset<VideoClipFullInfo>
{
    string FilePath { get; }
}

/// <summary>A picture for a set location's wall or background.</summary>
public abstract class TextureBaseAsset<T> : RepresentationAsset<T>, ITextureAsset<T> where T : class, IEntity
{
    public Texture? Texture { get; private set; }

    public void Init(T model, Texture texture)
    {
        BasicInit(model);
        Texture = texture;
    }

    /// <summary>
    /// Destroys the texture, so nothing else may still use it. The null makes a second call
    /// harmless. A background's unloader does not come here, because its texture goes back to the
    /// cache.
    /// </summary>
    public override void CleanUp()
    {
        Texture?.Destroy();
        Texture = null;
    }
}

public sealed class PhotoAsset : TextureBaseAsset<PhotoFullInfo>, IPhotoAsset
{
    public override DbModelType AssetType => DbModelType.UserPhoto;
}

public sealed class SetLocationBackgroundAsset : TextureBaseAsset<SetLocationBackground>, ISetLocationBackgroundAsset
{
    public override DbModelType AssetType => DbModelType.SetLocationBackground;
}

/// <summary>A user's video, which is played from its file on this device.</summary>
public sealed class VideoClipAsset : RepresentationAsset<VideoClipFullInfo>, IVideoClipAsset
{
    public override DbModelType AssetType => DbModelType.VideoClip;

    /// <summary>
    /// Stays empty until Init has run.
    /// </summary>
    public string FilePath { get; private set; } = "";

    public void Init(VideoClipFullInfo representation, string filePath)
    {
        BasicInit(representation);
        FilePath = filePath;
    }
}
