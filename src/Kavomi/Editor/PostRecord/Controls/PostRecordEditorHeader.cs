/*
 * Sets the header to a title that fits the panel just opened, and back to the default when the
 * asset selection closes. It does so by subscribing one small handler per page model event when it
 * is created.
 */
using UIManaging.Localization;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Names what is being edited.</summary>
public sealed class PostRecordEditorHeader : Component
{
    private static string DefaultTitle => Terms.Current.Get("POST_RECORD_TITLE_CLIPS");

    [Expected] private Label _headerText = null!;

    [Inject] private PostRecordEditorPageModel _editorPageModel = null!;

    protected override void OnCreated()
    {
        _headerText.Text = DefaultTitle;
        // Show runs here, once, and returns the handler; the term is looked up now, and the
        // handler keeps that string for later events.
        _editorPageModel.OutfitPanelOpened += Show(Terms.Current.Get("POST_RECORD_TITLE_LOOK"));
        _editorPageModel.BodyAnimationsButtonClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_ANIMATION"));
        _editorPageModel.VfxButtonClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_EFFECTS"));
        _editorPageModel.SetLocationsButtonClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_SCENERY"));
        _editorPageModel.CameraButtonClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_CAMERA"));
        _editorPageModel.VoiceButtonClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_VOICE"));
        _editorPageModel.CameraFilterClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_FILTERS"));
        _editorPageModel.SwitchCharacterButtonClicked += Show(Terms.Current.Get("POST_RECORD_TITLE_MEMBERS"));
        _editorPageModel.AssetSelectionViewClosed += Show(DefaultTitle);
    }

    /// <summary>
    /// Builds a handler rather than setting the text, so each subscription carries its own title.
    /// </summary>
    private Action Show(string title) => () => _headerText.Text = title;
}
