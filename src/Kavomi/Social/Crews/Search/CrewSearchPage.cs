/*
 * Lets the user look for a crew or go on to create his own. The panel does the searching, and each
 * query is written back to the page arguments, so that coming back shows the same text. The create
 * button waits for a refreshed profile, and goes away again when CrewService reports a crew.
 */
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.Crews;

public sealed class CrewSearchPage : GenericPage<CrewSearchPageArgs>
{
    [Expected] private CrewsPanel _crewsPanel = null!;
    [Expected] private SceneObject _createCrewButton = null!;
    [Expected] private SceneObject _createCrewLockIcon = null!;

    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private CrewService _crewService = null!;

    public override PageId Id => PageId.CrewSearch;

    /// <summary>
    /// Missing leveling data counts as no.
    /// </summary>
    private bool MayCreate => _userData.LevelingProgress?.AllowCrewCreation == true;

    public void GoBack() => Manager.MoveBack();

    public void OnCreateCrewButton()
    {
        if (MayCreate) Manager.MoveNext(new CrewCreatePageArgs());
        else _popupManager.PushPopupToQueue(new AlertPopupConfiguration { PopupType = PopupType.CrewCreationLocked });
    }

    /// <summary>
    /// OpenPageArgs is read when the event comes, not here, so the query lands in the arguments
    /// that are open at that time.
    /// </summary>
    protected override void OnInit(PageManager pageManager) => _crewsPanel.QueryChanged += query => OpenPageArgs.SearchQuery = query;

    protected override void OnEnabled() => _crewService.CrewModelUpdated += OnJoined;

    protected override void OnDisabled() => _crewService.CrewModelUpdated -= OnJoined;

    protected override void OnDisplayStart(CrewSearchPageArgs args)
    {
        base.OnDisplayStart(args);
        _crewsPanel.Show(args.SearchQuery, args.Backed);
        if (!args.Backed) _crewsPanel.Select();
        // Stays hidden until OfferCreation has the profile, or the button could show for a moment
        // to somebody who has a crew.
        _createCrewButton.SetActive(false);
        OfferCreation(args);
    }

    private async void OfferCreation(CrewSearchPageArgs args)
    {
        await _userData.DownloadProfile(refreshUserInfo: true);
        if (!IsShowing(args)) return;

        // The pattern needs a profile whose crew is null, so a missing profile hides the button
        // too.
        _createCrewButton.SetActive(_userData.UserProfile is { CrewProfile: null });
        _createCrewLockIcon.SetActive(!MayCreate);
    }

    /// <summary>The user came back here before the answer to his request.</summary>
    private void OnJoined(CrewModel crew) => _createCrewButton.SetActive(false);
}
