/*
 * Shows a caption while its event plays and hides it on pause or stop; starting, resuming and
 * simulating all refresh the caption before its view is switched on.
 */
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal sealed class CaptionAssetPlayer : AssetPlayerBase<ICaptionAsset>
{
    protected override void OnSimulate(float time) => OnPlay();

    protected override void OnPlay()
    {
        Target.ForceRefresh();
        Target.CaptionView.SetActive(true);
    }

    protected override void OnPause() => Target.CaptionView.SetActive(false);

    protected override void OnResume() => OnPlay();

    protected override void OnStop() => OnPause();
}
