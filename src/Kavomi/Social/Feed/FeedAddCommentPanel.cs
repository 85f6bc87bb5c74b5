using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Invites to comment on the video on screen, where no navigation bar takes its place.</summary>
public sealed class FeedAddCommentPanel : Component
{
    [Expected] private FeedManagerView _feedManagerView = null!;
    [Expected] private Button _button = null!;
    [Expected] private Label _placeholder = null!;
    [Expected] private CanvasGroup _contentGroup = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CommentsLocalization _localization = null!;

    private bool _areCommentsEnabled = true;

    protected override void OnCreated()
    {
        Toggle(isOn: true);
        _feedManagerView.OnVideoStartedPlaying += model => Toggle(model.Video.AllowComment);
        _button.OnClick += OnClicked;
    }

    private void Toggle(bool isOn)
    {
        _areCommentsEnabled = isOn;
        _contentGroup.Alpha = isOn ? 1f : 0.5f;
        _placeholder.Text = isOn ? _localization.DefaultInputPlaceholder : _localization.CommentsDisabled;
    }

    private void OnClicked()
    {
        if (_areCommentsEnabled) _feedManagerView.OpenCommentsWithKeyboard();
        else _snackBarHelper.ShowInformationDarkSnackBar(_localization.CommentsDisabled);
    }
}
