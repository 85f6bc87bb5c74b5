/*
 * Offers what fits the content: copying when there is a text or link, saving when there are files.
 * AskAsync keeps the content, because the buttons' methods Copy and Save need it later; each of
 * them does its work, shows a short message and answers the question.
 */
using Engine.Device;

namespace Kavomi.Phone;

/// <summary>Copies a text or link, or saves files among the user's own.</summary>
public sealed class SharePanel : PhonePanel<ShareResult>
{
    private const string ALBUM = "Kavomi";

    [Expected] private Label _content = null!;
    [Expected] private Button _copyButton = null!;
    [Expected] private Button _saveButton = null!;

    private ShareContent _shared = new("", "", []);

    protected override ShareResult NoChoice => ShareResult.NotShared;

    /// <summary>
    /// Text and link on a line each; if one is empty, the other stands alone without a line break.
    /// </summary>
    private string Text => string.Join('\n', new[] { _shared.Text, _shared.Link }.Where(part => part.Length > 0));

    public Task<ShareResult> AskAsync(ShareContent shared)
    {
        _shared = shared;
        // Files without a text are shown by their names.
        _content.Text = Text.Length > 0 ? Text : string.Join('\n', shared.Files.Select(Path.GetFileName));
        _copyButton.SceneObject.SetActive(Text.Length > 0);
        _saveButton.SceneObject.SetActive(shared.Files.Count > 0);
        return OpenAsync();
    }

    public void Copy()
    {
        PhoneLayer.Copy(Text);
        Answer(ShareResult.Shared);
    }

    public void Save()
    {
        var savedFiles = 0;
        foreach (var file in _shared.Files)
            MediaGallery.Current.Save(file, ALBUM, Path.GetFileName(file), (isSaved, _) => savedFiles += isSaved ? 1 : 0);
        // Only a full count is a success: with 2 of 3 files saved the answer is NotShared, though
        // the two stay saved.
        var isSaved = savedFiles == _shared.Files.Count;
        PhoneLayer.TellSaved(isSaved);
        Answer(isSaved ? ShareResult.Shared : ShareResult.NotShared);
    }
}
