/*
 * Stands in for a comment field: a tap raises CommentRequested, which FeedBottomPanel passes on,
 * or explains in a snack bar that comments are off. Toggle picks between the two.
 */
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Invites to comment on the video on screen.</summary>
public sealed class FeedAddCommentPanel : Component
{
    [Expected] private Button _button = null!;
    [Expected] private Label _placeholder = null!;
    [Expected] private CanvasGroup _contentGroup = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CommentsLocalization _localization = null!;

    private bool _areCommentsEnabled = true;

    public event Action? CommentRequested;

    public void Toggle(bool isOn)
    {
        // Kept because the button still reacts at half opacity: a tap on the dimmed panel has to
        // be answered.
        _areCommentsEnabled = isOn;
        _contentGroup.Alpha = isOn ? 1f : 0.5f;
        _placeholder.Text = isOn ? _localization.DefaultInputPlaceholder : _localization.CommentsDisabled;
    }

    protected override void OnCreated()
    {
        Toggle(isOn: true);
        _button.OnClick += OnClicked;
    }

    private void OnClicked()
    {
        if (_areCommentsEnabled) CommentRequested?.Invoke();
        else _snackBarHelper.ShowInformationDarkSnackBar(_localization.CommentsDisabled);
    }
}
