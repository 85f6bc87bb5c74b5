using UIManaging.Common;
using UIManaging.Pages.LevelEditor.AssetButtons;

namespace UIManaging.Pages.PostRecordEditor.AssetButtons;

/// <summary>Unlike the recording editor's, it can be tapped while the take has music.</summary>
public sealed class PostRecordVoiceAssetButton : BaseAssetButton
{
    protected override void OnClickHandler() => Open(PageModel.OnVoiceButtonClicked, "voice_filter_button_clicked");
}

public sealed class CaptionAssetButton : BaseButton
{
    [Inject] private PostRecordEditorPageModel _pageModel = null!;

    protected override void OnClickHandler() => _pageModel.TryToOpenNewCaptionAddingPanel();
}
