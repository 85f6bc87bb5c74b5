namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Names what is being edited.</summary>
public sealed class PostRecordEditorHeader : Component
{
    private const string DEFAULT_TITLE = "Edit Clips";

    [Expected] private Label _headerText = null!;

    [Inject] private PostRecordEditorPageModel _editorPageModel = null!;

    protected override void OnCreated()
    {
        _headerText.Text = DEFAULT_TITLE;
        _editorPageModel.OutfitPanelOpened += Show("Change Look");
        _editorPageModel.BodyAnimationsButtonClicked += Show("Add Animation");
        _editorPageModel.VfxButtonClicked += Show("Add Effects");
        _editorPageModel.SetLocationsButtonClicked += Show("Change Scenery");
        _editorPageModel.CameraButtonClicked += Show("Camera");
        _editorPageModel.VoiceButtonClicked += Show("Use voice effects");
        _editorPageModel.CameraFilterClicked += Show("Add Filters");
        _editorPageModel.SwitchCharacterButtonClicked += Show("Change video members");
        _editorPageModel.AssetSelectionViewClosed += Show(DEFAULT_TITLE);
    }

    private Action Show(string title) => () => _headerText.Text = title;
}
