namespace UIManaging.Pages.Feed.Core;

/// <summary>Opens the comments of a video and shows how many there are.</summary>
public sealed class CommentsButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private Label _count = null!;

    public UIEvent OnClick { get => _button.OnClick; set => _button.OnClick = value; }

    public void RefreshCount(long count) => _count.Text = count.ToString();
}
