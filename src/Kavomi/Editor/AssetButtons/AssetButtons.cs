/*
 * Opens asset selectors from buttons in an editor page. A click reaches the subclass's
 * OnClickHandler, which hands a page model method and an event name to the shared Open; that runs
 * the method and then logs the name. The voice button also follows the target event while it is
 * enabled, and greys itself out when the event has music.
 */
using Extensions;
using Modules.Amplitude;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.AssetButtons;

/// <summary>A button at the side of an editor that asks the page for the selector of one kind of asset.</summary>
public abstract class BaseAssetButton : BaseButton
{
    [Inject] protected BaseEditorPageModel PageModel = null!;
    [Inject] protected AmplitudeManager AmplitudeManager = null!;

    /// <summary>
    /// Passes straight through to Button and keeps no copy, so the two cannot disagree.
    /// </summary>
    public bool Interactable { get => Button.Interactable; set => Button.Interactable = value; }

    protected void Open(Action openSelector, string analyticsEvent)
    {
        // Logging comes second, so a selector that throws on opening leaves no event.
        openSelector();
        AmplitudeManager.LogEvent(analyticsEvent);
    }
}

/// <summary>
/// Left unsealed for CharacterAnimationButton, which focuses its character before it calls this
/// handler.
/// </summary>
public class BodyAnimationAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnBodyAnimationsButtonClicked, "body_animation_button_clicked");
}

public sealed class CameraAnimationAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnCameraButtonClicked, "camera_button_clicked");
}

public sealed class CameraFilterAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnFilterClicked, "camera_filter_button_clicked");
}

public sealed class MemberAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnSwitchCharacterButtonClicked, "character_button_clicked");
}

public sealed class OutfitAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnOutfitButtonPressed, "outfit_button_clicked");
}

public sealed class SetLocationAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnSetLocationsButtonClicked, "set_location_button_clicked");
}

public sealed class VfxAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnVfxButtonClicked, "vfx_button_clicked");
}

/// <summary>A take with music has no voice to filter.</summary>
public sealed class VoiceAssetButton : BaseAssetButton
{
    [Expected] private Icon _icon = null!;

    [Inject] private ILevelManager _levelManager = null!;

    public void UpdateActiveStatus()
    {
        // With no target event the comparison is null != true, so the button stays usable; a
        // HasMusic of true is the one case that disables it.
        Interactable = _levelManager.TargetEvent?.HasMusic() != true;
        _icon.Color = _icon.Color with { A = Interactable ? 1 : 0.5f };
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _levelManager.EventLoadingCompleted += UpdateActiveStatus;
        PageModel.SongSelectionClosed += UpdateActiveStatus;
        // Music may have changed while the button was disabled and not listening, so the state is
        // read once more.
        UpdateActiveStatus();
    }

    protected override void OnDisabled()
    {
        _levelManager.EventLoadingCompleted -= UpdateActiveStatus;
        PageModel.SongSelectionClosed -= UpdateActiveStatus;
        base.OnDisabled();
    }

    protected override void OnClickHandler() => Open(PageModel.OnVoiceButtonClicked, "voice_filter_button_clicked");
}
