using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks whether to remix a video as it is, or shuffled.</summary>
public sealed class RemixOptionsPopup : ConfigurableBasePopup<RemixOptionsPopupConfiguration>
{
    public void ChooseSimple() => Answer(Config!.OnSimpleRemixChosen);

    public void ChooseShuffled() => Answer(Config!.OnShuffledRemixChosen);

    public void Cancel() => Answer(Config!.OnCancelled);

    protected override void OnConfigure(RemixOptionsPopupConfiguration configuration) { }
}
