/*
 * Offers the buttons below a thread and passes their clicks on as events; the counts come from the
 * CommentRepliesModel, whose Changed event redraws them.
 */
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Comments;

/// <summary>Shows more replies of a thread, or hides them. A comment without replies has nothing here.</summary>
public sealed class LoadRepliesButton : BaseContextDataView<CommentRepliesModel>
{
    [Expected] private Button _loadNextButton = null!;
    [Expected] private Label _buttonText = null!;
    [Expected] private Button _hideButton = null!;

    [Inject] private CommentsLocalization _localization = null!;

    public event Action? LoadRequested;

    public event Action? HideRequested;

    protected override void OnCreated()
    {
        _loadNextButton.OnClick += () => LoadRequested?.Invoke();
        _hideButton.OnClick += () => HideRequested?.Invoke();
    }

    protected override void OnInitialized()
    {
        // The view can be given another thread later, so BeforeCleanup must end this subscription,
        // or the former thread would go on redrawing it.
        ContextData!.Changed += Refresh;
        Refresh();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is { } model) model.Changed -= Refresh;
    }

    private void Refresh()
    {
        var (full, loaded) = (ContextData!.FullCount, ContextData.LoadedCount);
        _loadNextButton.Interactable = _hideButton.Interactable = !ContextData.IsLoading;
        // With 8 replies, none loaded shows only this button; 3 loaded shows both and the number
        // 5; all 8 loaded leaves only the hiding one.
        _loadNextButton.SceneObject.SetActive(full > loaded);
        _hideButton.SceneObject.SetActive(loaded > 0);
        _buttonText.Text = string.Format(loaded == 0 ? _localization.ShowRepliesFormat : _localization.ShowMoreFormat, full - loaded);
    }
}
