using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The body animations of the catalogue that characters play in the editor's room.</summary>
public sealed class RoomAnimations(IBodyAnimationService ravura, IAssetManager assetManager)
{
    public const long IDLE_ID = 171;
    public const long WAVE_ID = 173;

    public async Task<BodyAnimationInfo> GetBodyAnimation(long id)
    {
        var result = await ravura.GetBodyAnimationListAsync(id, takeNext: 0, takePrevious: 0, raceId: 0);
        return result is { IsSuccess: true, Models: [var animation, ..] }
            ? animation
            : throw new InvalidOperationException("Failed to load body animation. Reason: " + result.ErrorMessage);
    }

    /// <summary>The clip takes the slot when it has been loaded; until then, and without it, the room's own plays.</summary>
    public void Override(AnimatorOverrideController controller, string clipName, BodyAnimationInfo animation, Action? onLoaded = null) =>
        assetManager.Load(animation, asset =>
        {
            controller[clipName] = ((IBodyAnimationAsset)asset).BodyAnimation;
            onLoaded?.Invoke();
        });
}
