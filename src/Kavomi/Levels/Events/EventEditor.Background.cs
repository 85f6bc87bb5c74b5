/*
 * Passes a photo, a background record or a video clip to backgroundChanger, and calls onApplied
 * only when Show returns true; the video clip and the reset take no callback.
 */
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    public async void ApplySetLocationBackground(PhotoFullInfo photo, Action? onApplied = null)
    {
        if (await backgroundChanger.Show(photo)) onApplied?.Invoke();
    }

    public async void ApplySetLocationBackground(SetLocationBackground background, Action? onApplied = null)
    {
        if (await backgroundChanger.Show(background)) onApplied?.Invoke();
    }

    public void ApplySetLocationBackground(VideoClipFullInfo videoClip) => backgroundChanger.Show(videoClip);

    public void ResetSetLocationBackground() => backgroundChanger.Reset();
}
