using Engine.Rendering;
using Ravura.Models.ClientServer.Level.Full;

namespace Modules.LevelManaging.Assets;

/// <summary>A user's text over the picture of an event.</summary>
public interface ICaptionAsset : IAsset<CaptionFullInfo>, IAttachableAsset
{
    bool IsViewActive { get; }

    CaptionView CaptionView { get; }

    /// <summary>The camera over whose picture it is drawn; without one it is not seen.</summary>
    void SetCamera(Camera? camera);

    /// <summary>Shows all that the record says.</summary>
    void ForceRefresh();

    /// <summary>Takes a newer record of the same caption, which shows with the next <see cref="ForceRefresh"/>.</summary>
    void RefreshModel(CaptionFullInfo model);
}
