/*
 * Shows one crew as a row of a list and opens its page. OnInitialized fills the row from
 * ContextData at once, except for the language name, which CrewService supplies later. CrewsPanel
 * calls ShowMembersCount again when the count in the model has changed.
 */
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Crews;

public sealed class CrewItemView : BaseContextDataView<CrewShortInfo>
{
    [Expected] private ThumbnailLoader _crewPhoto = null!;
    [Expected] private SceneObject _privacyIcon = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private Label _descriptionText = null!;
    [Expected] private Label _membersCountText = null!;
    [Expected] private Label _scoreText = null!;
    [Expected] private Label _languageText = null!;
    [Expected] private FollowerMembersView _followerMembersView = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    /// <summary>
    /// For a user without a crew the right side is null, which equals no id, so he gets the info
    /// page for any crew.
    /// </summary>
    public void Open() => _pageManager.MoveNext(
        ContextData!.Id == _localUser.UserProfile?.CrewProfile?.Id ? new CrewPageArgs() : new CrewInfoPageArgs(ContextData));

    public void ShowMembersCount()
    {
        // A row that holds no crew at the moment is passed over, since the panel calls this on its
        // rows without looking.
        if (ContextData is { } crew) _membersCountText.Text = $"{crew.MembersCount}/{crew.TotalMembersCount}";
    }

    protected override async void OnInitialized()
    {
        var crew = ContextData!;
        _privacyIcon.SetActive(!crew.IsPublic);
        _nameText.Text = crew.Name;
        _descriptionText.ShowIfAny(crew.Description);
        ShowMembersCount();
        _scoreText.Text = crew.TrophyScore.ToString();
        _crewPhoto.Initialize(crew);
        _followerMembersView.Initialize(FollowerMembersModel.Of(crew));
        // Rows are used again for other crews, so the old language goes before the wait, and the
        // new one is set only if the row still shows the crew it was asked for.
        _languageText.Text = "";
        var name = await _crewService.GetLanguageName(crew.LanguageId);
        if (IsShowing(crew)) _languageText.Text = name ?? "";
    }
}
