/*
 * Shows the name of a profile's crew and opens that crew on a tap. Show stores the crew;
 * OpenCrewPage leads to the user's own crew page or, for another crew, loads its data first and
 * then opens the info page.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using Ravura.Services.Crews;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews;

/// <summary>The crew on a profile; without one there is no button.</summary>
public sealed class ProfileCrewButton : Component
{
    [Expected] private Label _label = null!;
    [Expected] private Button _button = null!;

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SnackBarHelper _snackBars = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private CrewProfile? _crew;

    public void Show(Profile profile)
    {
        _button.ForgetWork();
        _crew = profile.CrewProfile;
        _label.Text = _crew?.Name ?? "";
        SceneObject.SetActive(_crew is not null);
    }

    public void OpenCrewPage()
    {
        if (_crew is not { } crew) return;

        // A user without a crew has a null id here, which equals no crew's id, so the info page
        // opens.
        if (crew.Id == _localUser.UserProfile?.CrewProfile?.Id) _pageManager.MoveNext(new CrewPageArgs());
        else _button.Run(() => OpenInfoPage(crew));
    }

    private async Task OpenInfoPage(CrewProfile crew)
    {
        var result = await _ravura.GetCrew(crew.Id);
        // During the request the button may have been hidden, given another profile, or overtaken
        // by a page change. The answer is then dropped, failure message included, so nobody is
        // pulled to a page they no longer expect.
        if (IsDestroyed || !IsActiveAndEnabled || _crew != crew || _pageManager.IsChangingPage) return;

        _snackBars.ShowIfFailed(result, "Failed to open a crew: ", _texts.RequestFailedSnackbarMessage);
        if (result.IsSuccess) _pageManager.MoveNext(new CrewInfoPageArgs(result.Model.ToCrewShortInfo()));
    }
}
