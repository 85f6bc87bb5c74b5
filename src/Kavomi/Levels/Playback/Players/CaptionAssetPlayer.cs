using Extensions;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal sealed class CaptionAssetPlayer : AssetPlayerBase<ICaptionAsset>
{
    protected override void OnSimulate(float time) => OnPlay();

    protected override void OnPlay()
    {
        var (caption, view) = (Target.RepresentedModel, Target.CaptionView);
        view.Text = caption.Text;
        view.SetNormalizedPosition(caption.GetNormalizedPosition());
        view.SetColor(caption.GetTextColor());
        view.SetAlignment(caption.TextAlignment);
        view.SetActive(true);
        view.ForceRefresh();
    }

    protected override void OnPause() => Target.CaptionView.SetActive(false);

    protected override void OnResume() => OnPlay();

    protected override void OnStop() => OnPause();
}
