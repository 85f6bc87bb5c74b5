using Modules.Amplitude;

namespace UIManaging.Pages.PostRecordEditor.AssetButtons;

/// <summary>A button of the post-record editor that opens the selector of one kind of asset.</summary>
public abstract class BaseAssetButton : Component
{
    [Inject] protected PostRecordEditorPageModel EditorPageModel = null!;
    [Inject] protected AmplitudeManager AmplitudeManager = null!;

    [Expected] protected Button Button { get; private set; } = null!;

    protected override void OnEnabled() => Button.OnClick += OnClicked;

    protected override void OnDisabled() => Button.OnClick -= OnClicked;

    protected abstract void OnClicked();

    protected void SetColor(Color color) => Button.TargetGraphic?.Color = color;

    protected void Open(Action openSelector, string analyticsEvent)
    {
        openSelector();
        AmplitudeManager.LogEvent(analyticsEvent);
    }
}

public sealed class PostRecordBodyAnimationAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnBodyAnimationsButtonClicked, "body_animation_button_clicked");
}

public sealed class PostRecordCameraAnimationAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnCameraButtonClicked, "camera_button_clicked");
}

public sealed class PostRecordCameraFilterAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnFilterClicked, "camera_filter_button_clicked");
}

public sealed class CaptionAssetButton : BaseAssetButton
{
    protected override void OnClicked() => EditorPageModel.TryToOpenNewCaptionAddingPanel();
}

public sealed class PostRecordMemberAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnSwitchCharacterButtonClicked, "character_button_clicked");
}

public sealed class PostRecordOutfitAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnOutfitButtonPressed, "outfit_button_clicked");
}

public sealed class PostRecordSetLocationAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnSetLocationsButtonClicked, "set_location_button_clicked");
}

public sealed class PostRecordVfxAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnVfxButtonClicked, "vfx_button_clicked");
}

public sealed class PostRecordVoiceAssetButton : BaseAssetButton
{
    protected override void OnClicked() => Open(EditorPageModel.OnVoiceButtonClicked, "voice_filter_button_clicked");
}
