using Ravura.Models.ClientServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Crews;

/// <summary>Without a group it stands for a member whom blocking hides.</summary>
public sealed record CrewMemberRowModel(GroupShortInfo? Group, string Detail, Action? OnTap = null)
{
    public int? Place { get; init; }
    public int? Trophies { get; init; }
    public bool IsOnline { get; init; }
    public bool IsHighlighted { get; init; }
    public bool HasOptions { get; init; }
}

/// <summary>A member in any list of a crew. All that it shows comes from its model, so it can be used again for another.</summary>
public sealed class CrewMemberRow : BaseContextDataView<CrewMemberRowModel>
{
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private Label _nickname = null!;
    [Expected] private Label _detail = null!;
    [Expected] private Label _place = null!;
    [Expected] private Label _score = null!;
    [Expected] private SceneObject _trophies = null!;
    [Expected] private SceneObject _onlineDot = null!;
    [Expected] private SceneObject _highlight = null!;
    [Expected] private SceneObject _optionsIcon = null!;

    public void Tap() => ContextData?.OnTap?.Invoke();

    protected override void OnInitialized()
    {
        var model = ContextData!;
        _portrait.CleanUp();
        _portrait.InitializeFromGroupInfo(model.Group);
        _nickname.ShowIfAny(model.Group?.Nickname);
        _detail.ShowIfAny(model.Detail);
        _place.ShowIfAny(model.Place?.ToString());
        _score.Text = $"{model.Trophies}";
        _trophies.SetActive(model.Trophies is not null);
        _onlineDot.SetActive(model.IsOnline);
        _highlight.SetActive(model.IsHighlighted);
        _optionsIcon.SetActive(model.HasOptions);
        GetComponent<Button>()!.Enabled = model.OnTap is not null;
    }
}
