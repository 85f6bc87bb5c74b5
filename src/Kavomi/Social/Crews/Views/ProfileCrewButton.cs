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

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SnackBarHelper _snackBars = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private CrewProfile? _crew;

    public void Show(Profile profile)
    {
        _crew = profile.CrewProfile;
        _label.Text = _crew?.Name ?? "";
        SceneObject.SetActive(_crew is not null);
    }

    public async void OpenCrewPage()
    {
        if (_crew is null) return;

        if (_crew.Id == _localUser.UserProfile?.CrewProfile?.Id)
        {
            _pageManager.MoveNext(new CrewPageArgs());
            return;
        }

        var result = await _ravura.GetCrew(_crew.Id);
        _snackBars.ShowIfFailed(result, "Failed to open a crew: ", _texts.RequestFailedSnackbarMessage);
        if (result.IsSuccess && !IsDestroyed && SceneObject.IsActiveInHierarchy)
            _pageManager.MoveNext(new CrewInfoPageArgs(result.Model.ToCrewShortInfo()));
    }
}
