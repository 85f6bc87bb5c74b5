using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Shows a user's photo or a background of the catalogue on the set location's media wall.</summary>
internal sealed class TextureAssetPlayer<TModel> : AssetPlayerBase<ITextureAsset<TModel>> where TModel : class, IEntity
{
    /// <summary>Null too once its set location has been unloaded.</summary>
    public UserPhotoVideoPlayer? MediaWall { get => field != null ? field : null; set; }

    protected override void OnSimulate(float time) => OnPlay();

    protected override void OnPlay()
    {
        if (Target.Texture is { } texture) MediaWall?.ShowTexture(texture);
    }
}

internal sealed class TextureBaseAssetPlayerSetup<TModel>(EventAssetsProvider eventAssets) : GenericSetup<TextureAssetPlayer<TModel>>
    where TModel : class, IEntity
{
    protected override void SetupPlayer(TextureAssetPlayer<TModel> player, Event ev) =>
        player.MediaWall = eventAssets.GetSetLocation(ev)?.MediaPlayer;
}
